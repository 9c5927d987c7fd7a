/*
 * Turns the words of a photographed bill into a BillReading. readBill checks the image, takes the
 * next words from the queue for the way of reading, and has parseBill take them apart. Lines with
 * a bar form the table, which tableOf turns into CSV; the other lines are searched for the head
 * and the supplier's details. What isn't found is null and, if it belongs to the head or is a
 * needed column, also listed in missing.
 */
import { buildCsv, type ColumnMapping } from '@/devices/imports/columnMapping';
import type { BillReading } from '@/features/purchasing/billPhoto/billReading';
import { autoMapInvoice, type InvoiceColumn } from '@/features/purchasing/invoiceImport/supplierInvoice';
import { isIsoDate } from '@/format/dates';
import { isGstin } from '@/format/gstin';

import { countAiCall } from '../platform/pharmacy';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { User } from '../staff/user';

/** Reads the photo of a supplier's bill, as plain text recognition or an AI provider would. */
export function readBill(
  service: Service,
  { organizationId }: User,
  branch: Branch,
  body: unknown,
  readBy: BillReading['readBy'],
): BillReading {
  const { content } = (body ?? {}) as { content?: unknown };
  imageOf({ image: content }, 'label.image_invalid');
  // Counted once the image has passed, whether or not a table is found afterwards.
  if (readBy === 'ai') countAiCall(service, organizationId, 'purchasing.invoice_photo');
  const { bill, billPhoto } = service.readings;
  const words = (readBy === 'ai' ? billPhoto : bill).shift() ?? '';
  return { ...(parseBill(words, branch) ?? refuse('import.photo_no_table')), readBy };
}

/** The columns of a bill's table as the app knows them, and where an invoice's own have their values. */
const COLUMNS: Record<string, InvoiceColumn> = {
  product: 'product_name',
  pack: 'pack',
  hsn: 'hsn_code',
  batch: 'batch',
  expiry: 'expiry',
  qty: 'quantity',
  free: 'free_quantity',
  mrp: 'mrp',
  rate: 'rate',
  'disc%': 'discount_percent',
  'gst%': 'gst_percent',
};

/** What every item of a bill has. */
const NEEDED = ['product', 'batch', 'expiry', 'qty', 'mrp', 'rate'];

/**
 * The global flag makes match return every GSTIN of a line, so one that names both parties yields
 * both.
 */
const GSTIN = /\b\d{2}[A-Z]{5}\d{4}[A-Z][1-9A-Z]Z[0-9A-Z]\b/g;
/**
 * The day comes before the month, and the year has two or four digits.
 */
const DATE = /\bdate\b\D*(\d{1,2})[/.-](\d{1,2})[/.-](\d{4}|\d{2})\b/i;
const NUMBER = /\b(?:invoice|bill|inv)\b\.?\s*(?:no|number)?\b[.:# ]*([A-Z0-9][A-Z0-9/-]*\d)/i;
const TOTAL = /\btotal\b[^\d]*([\d,]+(?:\.\d+)?)\s*$/i;
const PHONE = /\b(?:ph|phone|mob|mobile|tel)\b[.: ]*(\+?[\d -]{10,})/i;
const EMAIL = /[^\s@]+@[^\s@]+\.[a-z]+/i;
const LICENCE = /\b(?:d\.?l\.?|drug licence)\s*(?:no|nos)?\b[.: ]*(.+)$/i;
/**
 * "12 Market Yard, Gultekdi, Pune 411037" splits at the last comma before the town: address "12
 * Market Yard, Gultekdi", city "Pune", PIN code "411037".
 */
const TOWN = /^(?:(.*),\s*)?([^,\d]+?)\s*[-, ]\s*(\d{6})$/;

/** Finds in the words of a bill who sends it, its number, day and total, and its items; null without any. */
function parseBill(text: string, { gstin: ours }: Pick<Branch, 'gstin'>): BillReading | null {
  const lines = text.split('\n').map((line) => line.trim());
  const table = tableOf(lines);
  if (!table) return null;
  const words = lines.filter((line) => line && !line.includes('|'));
  // Gives the captured groups of the first line that matches, or an empty list, so that
  // destructuring leaves undefined.
  const find = (pattern: RegExp) => words.map((line) => pattern.exec(line)?.slice(1)).find(Boolean) ?? [];

  const [day = '', month = '', year = ''] = find(DATE);
  // "08/03/26" becomes 2026-03-08, as padStart puts "20" before a short year. Without a match this
  // is 2020-00-00, which is no date and ends as null below.
  const date = `${year.padStart(4, '20')}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  // The last total wins, so a grand total beats a subtotal above it.
  const [total] = words.flatMap((line) => TOTAL.exec(line)?.[1] ?? []).slice(-1);
  const [address, city, pinCode] = find(TOWN);
  const [phone] = find(PHONE);
  const [drugLicence] = find(LICENCE);
  // The keys of head double as the names listed in missing. The branch's own GSTIN is skipped,
  // since a bill names its buyer too.
  const head = {
    supplierName: words[0] ?? null,
    supplierGstin: words.flatMap((line) => line.match(GSTIN) ?? []).find((gstin) => gstin !== ours) ?? null,
    invoiceNumber: find(NUMBER)[0] ?? null,
    invoiceDate: isIsoDate(date) ? date : null,
    total: total ? Number(total.replaceAll(',', '')) : null,
  };
  return {
    ...head,
    csv: table.csv,
    supplier: {
      address: address ?? null,
      city: city ?? null,
      pinCode: pinCode ?? null,
      phone: phone?.trim() ?? null,
      email: EMAIL.exec(text)?.[0] ?? null,
      drugLicence: drugLicence ?? null,
    },
    missing: [
      ...Object.entries(head).flatMap(([name, value]) => (value === null ? name : [])),
      ...(head.supplierGstin && !isGstin(head.supplierGstin) ? ['supplierGstin'] : []),
      ...table.missing,
    ],
  };
}

/** The items under the line that names their columns. */
function tableOf(lines: string[]): { csv: string; missing: string[] } | null {
  // Lines are numbered before filtering, so an item keeps its place in the whole text. The first
  // line with a bar is the header.
  const [header, ...items] = lines
    .map((line, index) => ({ line: index + 1, fields: line.split('|').map((cell) => cell.trim()) }))
    .filter(({ fields }) => fields.length > 1);
  if (!header || items.length === 0) return null;
  const found = autoMapInvoice(header.fields);
  const mapping: ColumnMapping = Object.fromEntries(
    Object.entries(COLUMNS).map(([name, column]) => [name, found[column] ?? null]),
  );
  // One item with an empty cell is enough to report the whole column.
  const isMissing = (name: string) => {
    const source = mapping[name];
    return !source || !('from' in source) || items.some(({ fields }) => !fields[source.from]);
  };
  return { csv: buildCsv(items, Object.keys(COLUMNS), mapping).csv, missing: NEEDED.filter(isMissing) };
}
