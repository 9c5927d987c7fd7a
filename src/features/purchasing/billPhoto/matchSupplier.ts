import type { SupplierSummary } from '@/features/suppliers/supplier';
import { isGstin } from '@/format/gstin';
import { plainName, plainWords } from '@/format/names';

import type { BillReading } from './billReading';

const SHORTEST_NAME = 4;

/**
 * The supplier whose bill it is, when that is beyond doubt: by GSTIN, else by name. Another firm may have
 * nearly the same name, so a supplier with another GSTIN is out, unless the one on the bill was misread.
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
