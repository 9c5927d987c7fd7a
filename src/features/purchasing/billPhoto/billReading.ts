import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/devices/photos/useOcr';
import type { SupplierPrefill } from '@/features/suppliers/supplier';
import { isIsoDate, todayIst } from '@/format/dates';
import type { Rupees } from '@/format/money';

/** What the server could read on the photo of a supplier's bill. */
export interface BillReading {
  /** The table of items, one line each. */
  csv?: string | null;
  supplierName?: string | null;
  supplierGstin?: string | null;
  supplier?: Omit<SupplierPrefill, 'name' | 'gstin'> | null;
  invoiceNumber?: string | null;
  invoiceDate?: string | null;
  total?: Rupees | null;
  /** Absent when it was plain text recognition. */
  readBy?: 'ai' | 'ocr';
  /** What the server didn't find on the bill. */
  missing?: string[];
}

const READ_MS = 60_000;
const UNDERSTAND_MS = 120_000;

/**
 * Lets the server read a photographed bill. An AI provider is asked only when the plain reading found no
 * table or left something out.
 */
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

/** The day of a read bill; null for a day in the future, which was misread. */
export function billDate({ invoiceDate }: BillReading): string | null {
  return invoiceDate && isIsoDate(invoiceDate) && invoiceDate <= todayIst() ? invoiceDate : null;
}
