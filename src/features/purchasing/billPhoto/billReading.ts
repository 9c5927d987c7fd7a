import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { isPinCode, LONGEST_LINE } from '@/components/fields/address';
import type { CapturedImage } from '@/devices/photos/useOcr';
import type { SupplierInput, SupplierPrefill, SupplierSummary } from '@/features/suppliers/supplier';
import { isIsoDate, todayIst } from '@/format/dates';
import { isGstin, stateOfGstin } from '@/format/gstin';
import { plainName, plainWords } from '@/format/words';

import { missingIn, type MissingValue } from './linesFromBill';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

/** What the server could read on the photo of a supplier's bill. */
export interface BillReading {
  /** The table of items, one line each. */
  csv?: string | null;
  supplierName?: string | null;
  supplierGstin?: string | null;
  supplier?: Omit<SupplierPrefill, 'name' | 'gstin'> | null;
  invoiceNumber?: string | null;
  invoiceDate?: string | null;
  total?: number | null;
  /** Absent when it was plain text recognition. */
  readBy?: 'ai' | 'ocr';
  /** What it looked for in vain. */
  missing?: string[];
}

const READ_MS = 60_000;
const UNDERSTAND_MS = 120_000;

/** Has a photographed bill read; AI is asked only when the plain reading found no table or left something out. */
export async function readBill(
  api: ApiClient,
  { mediaType = 'image/jpeg', base64: content }: CapturedImage,
): Promise<BillReading> {
  const photo = { mediaType, content };
  let reading: BillReading | null = null;
  let withoutTable: ApiError | null = null;
  try {
    reading = await api.post<BillReading | null>('/api/v1/imports/invoice-photo', photo, {
      asks: true,
      timeoutMs: READ_MS,
    });
  } catch (error) {
    if (!(error instanceof ApiError) || error.code !== 'import.photo_no_table') throw error;
    withoutTable = error;
  }
  if (reading && !reading.missing?.length) return reading;

  try {
    return await api.post<BillReading>('/api/v1/purchasing/invoice-photo/understand', photo, {
      asks: true,
      timeoutMs: UNDERSTAND_MS,
    });
  } catch (error) {
    if (reading) return reading;
    throw withoutTable ?? error;
  }
}

/** The day of the bill; a day to come was misread. */
export function billDate({ invoiceDate }: BillReading): string | null {
  return invoiceDate && isIsoDate(invoiceDate) && invoiceDate <= todayIst() ? invoiceDate : null;
}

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

/** What the form took from a photo, for the user to compare with the bill. */
export interface BillReadSummary {
  /** Our own name for it, else the one on the bill. */
  supplier: string | null;
  /** It is one of our suppliers. */
  matched: boolean;
  invoiceNumber: string | null;
  invoiceDate: string | null;
  total: number | null;
  readBy: 'ai' | 'ocr';
  lines: BillSummaryLine[];
  /** How many medicines the catalogue lacks: one of them may have come in several batches. */
  newMedicines: number;
}

export interface BillSummaryLine extends Pick<ReceiptFormLine, 'expiry' | 'quantity' | 'mrp'> {
  name: string;
  /** Null when none was found. */
  product: string | null;
  /** Several products could be meant. */
  isUnclear: boolean;
  batch: string;
  missing: MissingValue[];
}

export function summaryOf(
  reading: BillReading,
  supplier: Pick<SupplierSummary, 'name'> | null,
  lines: readonly ReceiptFormLine[],
): BillReadSummary {
  const unknown = lines.filter(({ product, fromBill }) => !product && !fromBill?.isUnclear);
  return {
    supplier: supplier?.name ?? reading.supplierName ?? null,
    matched: supplier !== null,
    invoiceNumber: reading.invoiceNumber ?? null,
    invoiceDate: billDate(reading),
    total: reading.total ?? null,
    readBy: reading.readBy ?? 'ocr',
    lines: lines.map((line) => ({
      name: line.fromBill?.name ?? line.product?.name ?? '',
      product: line.product?.name ?? null,
      isUnclear: line.fromBill?.isUnclear ?? false,
      batch: line.batchNumber,
      expiry: line.expiry,
      quantity: line.quantity,
      mrp: line.mrp,
      missing: missingIn(line),
    })),
    newMedicines: new Set(unknown.map(({ fromBill }, index) => plainName(fromBill?.name) || index)).size,
  };
}
