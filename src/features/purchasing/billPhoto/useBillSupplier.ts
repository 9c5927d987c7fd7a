import { useState } from 'react';

import { isUnanswered } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { isPinCode, LONGEST_LINE } from '@/components/fields/address';
import { outcomeOf } from '@/data/outcomeOf';
import { useSavedOnce } from '@/data/useSavedOnce';
import {
  createSupplier,
  nameOfNew,
  type SupplierInput,
  type SupplierPrefill,
  type SupplierSummary,
} from '@/features/suppliers/supplier';
import { stateOfGstin } from '@/format/gstin';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import type { BillReading } from './billReading';
import { matchSupplier } from './matchSupplier';

export interface SupplierChoice extends Pick<ScreenProps<'ReceiptForm'>, 'navigation'> {
  suppliers: readonly SupplierSummary[];
  /** When they were loaded. */
  loadedAt: Date | null;
  supplierId: string;
  onChoose: (supplierId: string) => void;
  /** A supplier that was added from the bill. */
  onAdded: (supplier: SupplierSummary) => void;
}

/** Remembers the supplier on a bill who isn't in the books yet, and adds them. */
export function useBillSupplier({
  suppliers,
  loadedAt,
  supplierId,
  onChoose,
  onAdded,
  navigation,
}: SupplierChoice) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const [onBill, setOnBill] = useState<SupplierPrefill | null>(null);
  const missing = supplierId ? null : onBill;
  const adding = useSavedOnce(t('suppliers.form.maybeSaved'), missing ? nameOfNew(missing) : '', 'mistaken');

  /** The suppliers before one was added in a form of their own; null once the list has been loaded again. */
  const [before, setBefore] = useState<Pick<SupplierChoice, 'suppliers' | 'loadedAt'> | null>(null);

  const isBack = before !== null && before.loadedAt !== loadedAt;
  const isNew = ({ id }: SupplierSummary) => !before?.suppliers.some((known) => known.id === id);
  const added = (isBack && suppliers.find(isNew)) || (missing && supplierOf(suppliers, missing));
  if (isBack) setBefore(null);
  if (added) {
    setOnBill(null);
    onChoose(added.id);
  }

  const openForm = (prefill: SupplierPrefill) => {
    setBefore({ suppliers, loadedAt });
    navigation.navigate('SupplierForm', { prefill });
  };

  /** At once when the bill names their GSTIN, else in their own form. */
  const add = async () => {
    if (!missing) return;
    const input = inputOf(missing);
    if (!input) return openForm(missing);
    const supplier = await adding.run(async (key) => {
      const { result, failure } = await outcomeOf(() => createSupplier(api, input, key));
      if (!failure) return result;
      show(formMessage(failure) ?? failure.message, { tone: 'error' });
      if (!isUnanswered(failure)) openForm(missing);
      throw failure;
    });
    if (!supplier) return;
    onAdded(supplier);
    onChoose(supplier.id);
    setOnBill(null);
    show(t('purchasing.billPhoto.supplierAdded', { supplier: supplier.name }), { tone: 'success' });
  };

  /** Opens the form for the supplier of a typed bill; the name may be empty while there is no supplier at all. */
  const addNamed = (name: string) => openForm({ ...NOTHING_KNOWN, name });

  return {
    /** From whom the bill is, as long as that is no supplier of ours and none was chosen. */
    missing,
    setBill: (bill: BillReading | null) => setOnBill(bill && prefillOf(bill)),
    add: () => void add(),
    addNamed,
  };
}

/** What is known of a supplier who has only been named. */
const NOTHING_KNOWN: SupplierPrefill = {
  name: '',
  gstin: '',
  address: null,
  city: null,
  pinCode: null,
  phone: null,
  email: null,
  drugLicence: null,
};

/** The supplier on the bill, as soon as somebody has added them. */
function supplierOf(suppliers: readonly SupplierSummary[], { name, gstin }: SupplierPrefill) {
  return matchSupplier(suppliers, { supplierName: name, supplierGstin: gstin });
}

/** What a bill tells of its supplier; null without a name. */
function prefillOf({ supplierName, supplierGstin, supplier }: BillReading): SupplierPrefill | null {
  if (!supplierName) return null;
  return {
    name: supplierName,
    gstin: supplierGstin ?? null,
    address: supplier?.address ?? null,
    city: supplier?.city ?? null,
    pinCode: supplier?.pinCode ?? null,
    phone: supplier?.phone ?? null,
    email: supplier?.email ?? null,
    drugLicence: supplier?.drugLicence ?? null,
  };
}

/** Enough to add them; null without a GSTIN, which names the state. */
function inputOf(bill: SupplierPrefill): SupplierInput | null {
  const { name, gstin, address, city, pinCode, phone, email, drugLicence } = bill;
  if (!name || !gstin) return null;
  const stateCode = stateOfGstin(gstin);
  const hasAddress = address && city && pinCode && isPinCode(pinCode);
  return {
    name,
    gstin,
    stateCode: null,
    address: hasAddress
      ? { line1: address.slice(0, LONGEST_LINE), line2: null, city, district: null, stateCode, pinCode }
      : null,
    contactPerson: null,
    phone,
    email,
    drugLicenceNumbers: drugLicence,
    paymentTermsDays: 0,
    notes: null,
  };
}
