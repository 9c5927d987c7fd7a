import { readTable } from '@/devices/imports/readTable';

import { printedGst, type ReceiptFormLine } from '../receiptForm/receiptLine';

/** The columns of a bill's table as the server names them. */
const HEADERS = {
  name: 'product',
  pack: 'pack',
  hsn: 'hsn',
  batch: 'batch',
  expiry: 'expiry',
  quantity: 'qty',
  free: 'free',
  mrp: 'mrp',
  rate: 'rate',
  discount: 'disc%',
  gst: 'gst%',
};

/** One item as it is printed on a bill; what isn't there is empty. */
export type BillTableLine = Record<keyof typeof HEADERS, string>;

type LineValues = Pick<
  ReceiptFormLine,
  'batchNumber' | 'expiry' | 'quantity' | 'free' | 'mrp' | 'rate' | 'discount'
> &
  Partial<ReturnType<typeof printedGst>>;

/** The items of a bill; none when its table can't be read. */
export function billLines(csv: string | null | undefined): BillTableLine[] {
  const table = readTable(csv ?? '', '');
  if ('error' in table) return [];
  const headers = table.headers.map((header) => header.toLowerCase());
  const columns = Object.entries(HEADERS).map(([name, header]) => [name, headers.indexOf(header)] as const);
  return table.rows.map(
    ({ fields }) =>
      Object.fromEntries(columns.map(([name, at]) => [name, (fields[at] ?? '').trim()])) as BillTableLine,
  );
}

/** An item of a bill as the receipt form writes it: its discount in rupees, not in percent. */
export function lineValues(line: BillTableLine): LineValues {
  const [quantity, rate, gst] = [line.quantity, line.rate, line.gst].map(plainNumber);
  const percent = Number(plainNumber(line.discount));
  const discount =
    quantity && rate && percent > 0
      ? (Math.round(Number(quantity) * Number(rate) * percent) / 100).toFixed(2)
      : '';
  return {
    batchNumber: line.batch.replace(/\s/g, '').toUpperCase(),
    expiry: expiryText(line.expiry),
    quantity: quantity ?? '',
    free: Number(plainNumber(line.free)) > 0 ? plainNumber(line.free) : '',
    mrp: plainNumber(line.mrp),
    rate: rate ?? '',
    discount,
    ...(gst && printedGst(Number(gst))),
  };
}

/** "₹1,250.50" as "1250.5", "5%" as "5"; empty for what is no number. */
function plainNumber(text: string): string {
  const digits = text.replace(/[₹,%\s]/g, '');
  const value = digits ? Number(digits) : NaN;
  return Number.isFinite(value) ? String(value) : '';
}

const MONTH_AND_YEAR = /^(0?[1-9]|1[0-2])\s*[/.-]\s*(\d{4}|\d{2})$/;

/** An expiry as the form writes it, "03/2026"; one that can't be read stays as it is printed. */
export function expiryText(text: string | null | undefined): string {
  const printed = (text ?? '').trim();
  const [, month, year] = MONTH_AND_YEAR.exec(printed) ?? [];
  return month && year ? `${month.padStart(2, '0')}/${year.padStart(4, '20')}` : printed;
}
