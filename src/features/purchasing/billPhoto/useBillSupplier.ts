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
  supplierId: string;
  onChoose: (supplierId: string) => void;
  /** A supplier that was added from the bill. */
  onAdded: (supplier: SupplierSummary) => void;
}

/** Remembers the supplier on a bill who isn't in the books yet, and adds them. */
export function useBillSupplier({ suppliers, supplierId, onChoose, onAdded, navigation }: SupplierChoice) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const [onBill, setOnBill] = useState<SupplierPrefill | null>(null);
  const missing = supplierId ? null : onBill;
  const adding = useSavedOnce(t('suppliers.form.maybeSaved'), missing ? nameOfNew(missing) : '', 'mistaken');

  const added = missing && addedSupplier(suppliers, missing);
  if (added) {
    // Somebody has added them meanwhile, as a rule in the supplier's own form.
    setOnBill(null);
    onChoose(added.id);
  }

  /** At once when the bill names their GSTIN, else in their own form. */
  const add = async () => {
    if (!missing) return;
    const input = inputOf(missing);
    const openForm = () => navigation.navigate('SupplierForm', { prefill: missing });
    if (!input) return openForm();
    const supplier = await adding.run(async (key) => {
      const { result, failure } = await outcomeOf(() => createSupplier(api, input, key));
      if (!failure) return result;
      show(formMessage(failure) ?? failure.message, { tone: 'error' });
      if (!isUnanswered(failure)) openForm();
      throw failure;
    });
    if (!supplier) return;
    onAdded(supplier);
    onChoose(supplier.id);
    setOnBill(null);
    show(t('purchasing.billPhoto.supplierAdded', { supplier: supplier.name }), { tone: 'success' });
  };

  /** Opens the form for the supplier of a typed bill; the name may be empty while there is no supplier at all. */
  const addNamed = (name: string) => {
    const prefill = { ...NOTHING_KNOWN, name };
    setOnBill(prefill);
    navigation.navigate('SupplierForm', { prefill });
  };

  return {
    /** From whom the bill is, as long as that is no supplier of ours and none was chosen. */
    missing: missing?.name ? missing : null,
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

/** The missing supplier, once they are there; without a name it is the first one of all. */
function addedSupplier(suppliers: readonly SupplierSummary[], { name, gstin }: SupplierPrefill) {
  return name ? matchSupplier(suppliers, { supplierName: name, supplierGstin: gstin }) : suppliers[0];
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
