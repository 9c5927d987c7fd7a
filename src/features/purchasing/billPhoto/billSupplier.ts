import { isPinCode } from '@/components/fields/address';
import type { SupplierInput, SupplierPrefill, SupplierSummary } from '@/features/suppliers/supplier';
import { isGstin, stateOfGstin } from '@/format/gstin';
import { plainName, plainWords } from '@/format/words';

import type { BillReading } from './billReading';

const SHORTEST_NAME = 4;

/**
 * Whose bill it is, when that is beyond doubt: by GSTIN, else by name. Another firm may have nearly the same name,
 * so a supplier with another GSTIN is out, unless the one on the bill was misread.
 */
export function matchSupplier<Known extends Pick<SupplierSummary, 'id' | 'name' | 'gstin'>>(
  suppliers: readonly Known[],
  { supplierName, supplierGstin }: Pick<BillReading, 'supplierName' | 'supplierGstin'>,
): Known | null {
  const gstin = plainName(supplierGstin);
  const registered = gstin ? suppliers.filter((supplier) => plainName(supplier.gstin) === gstin) : [];
  if (registered.length === 1) return registered[0] ?? null;

  const name = plainName(supplierName);
  if (name.length < SHORTEST_NAME) return null;
  const beginning = firstWords(supplierName);
  const isSurelyAnother = (other: string) =>
    other !== gstin && [other, gstin].every((number) => isGstin(number.toUpperCase()));
  const alike = suppliers.filter((supplier) => {
    const known = plainName(supplier.name);
    const isAlike =
      known.includes(name) ||
      name.includes(known) ||
      (beginning !== null && beginning === firstWords(supplier.name));
    return known.length >= SHORTEST_NAME && isAlike && !isSurelyAnother(plainName(supplier.gstin));
  });
  return alike.length === 1 ? (alike[0] ?? null) : null;
}

/** The two words that a firm is known by, without "M/s". */
function firstWords(name: string | null | undefined): string | null {
  const [first, second] = plainWords(name).filter((word) => word.length > 1 && word !== 'ms');
  return first && second ? `${first} ${second}` : null;
}

/** Of a supplier who has only been named. */
export const NOTHING_KNOWN: SupplierPrefill = {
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
export function addedSupplier(suppliers: readonly SupplierSummary[], { name, gstin }: SupplierPrefill) {
  return name ? matchSupplier(suppliers, { supplierName: name, supplierGstin: gstin }) : suppliers[0];
}

/** What a bill tells of its supplier; null without a name. */
export function prefillOf({ supplierName, supplierGstin, supplier }: BillReading): SupplierPrefill | null {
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

const LONGEST_STREET = 200;

/** Enough to add them at once; null without a GSTIN, which names the state. */
export function inputOf(bill: SupplierPrefill): SupplierInput | null {
  const { name, gstin, address, city, pinCode, phone, email, drugLicence } = bill;
  if (!name || !gstin) return null;
  const stateCode = stateOfGstin(gstin);
  const hasAddress = address && city && pinCode && isPinCode(pinCode);
  return {
    name,
    gstin,
    stateCode: null,
    address: hasAddress
      ? { line1: address.slice(0, LONGEST_STREET), line2: null, city, district: null, stateCode, pinCode }
      : null,
    contactPerson: null,
    phone,
    email,
    drugLicenceNumbers: drugLicence,
    paymentTermsDays: 0,
    notes: null,
  };
}
