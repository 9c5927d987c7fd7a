import type { ApiClient } from '@/api/createApiClient';
import {
  autoMapColumns,
  buildCsv,
  hasSource,
  missingColumns,
  type BuiltCsv,
  type ColumnMapping,
} from '@/devices/imports/columnMapping';
import { readTable, type CsvTable, type Unreadable } from '@/devices/imports/csvTable';
import type { ImportProblem } from '@/devices/imports/importProblem';
import { isIsoDate } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { labelTable } from '@/i18n/labelTable';
import { message, type Message } from '@/i18n/message';
import { t } from '@/i18n/translate';

/** What an invoice says of each item, with what distributors call it, in compact form. */
const COLUMNS = {
  product_name: [
    'item',
    'itemname',
    'product',
    'productname',
    'description',
    'itemdescription',
    'medicine',
    'medicinename',
    'name',
  ],
  pack: ['pack', 'packing', 'packsize', 'packname', 'pck'],
  barcode: ['barcode', 'ean', 'ean13', 'gtin', 'upc', 'barcodeno'],
  batch: ['batch', 'batchno', 'batchnumber', 'bno', 'lot', 'lotno'],
  expiry: ['exp', 'expiry', 'expdate', 'expirydate'],
  quantity: ['qty', 'quantity', 'billedqty', 'qtypacks'],
  free_quantity: ['free', 'freeqty', 'freequantity', 'sch', 'scheme', 'bonus'],
  rate: ['rate', 'ptr', 'purchaserate', 'prate', 'rateperpack'],
  mrp: ['mrp', 'mrpperpack'],
  discount_percent: ['disc', 'discpercent', 'discount', 'discountpercent', 'cd'],
  gst_percent: ['gst', 'gstpercent', 'gstrate', 'tax', 'taxpercent', 'igst'],
  hsn_code: ['hsn', 'hsncode', 'hsnsac', 'hsnno', 'hsnsaccode'],
};

export type InvoiceColumn = keyof typeof COLUMNS;

export const INVOICE_COLUMNS = Object.keys(COLUMNS) as InvoiceColumn[];

/** The columns that an invoice needs, besides the product's name or its barcode. */
export const INVOICE_REQUIRED: readonly InvoiceColumn[] = ['batch', 'expiry', 'quantity', 'rate', 'mrp'];

/** Products get their GST from the tax master; the code on an invoice only helps to make new ones. */
const SENT_COLUMNS = INVOICE_COLUMNS.filter((column) => column !== 'hsn_code');

const LABELS = {
  product_name: 'productName',
  pack: 'pack',
  barcode: 'barcode',
  batch: 'batch',
  expiry: 'expiry',
  quantity: 'quantity',
  free_quantity: 'freeQuantity',
  rate: 'rate',
  mrp: 'mrp',
  discount_percent: 'discountPercent',
  gst_percent: 'gstPercent',
  hsn_code: 'hsnCode',
} as const satisfies Record<InvoiceColumn, string>;

export const INVOICE_COLUMN_LABELS = labelTable(
  INVOICE_COLUMNS,
  (column) => `purchasing.import.columns.${LABELS[column]}`,
);

export function autoMapInvoice(headers: readonly string[]): ColumnMapping {
  return autoMapColumns(headers, INVOICE_COLUMNS, COLUMNS);
}

export function readInvoice(text: string): CsvTable | Unreadable {
  return readTable(text, t('purchasing.import.needsHeader'));
}

export function buildInvoiceCsv({ rows }: CsvTable, mapping: ColumnMapping): BuiltCsv {
  return buildCsv(rows, SENT_COLUMNS, mapping);
}

/** The details of an invoice that its file doesn't have, as typed. */
export interface InvoiceHeadFields {
  supplierId: string;
  number: string;
  date: string;
  /** As printed, with GST. */
  total: string;
}

export function newInvoice(today: string): InvoiceHeadFields {
  return { supplierId: '', number: '', date: today, total: '' };
}

export interface ReceiptImportRequest {
  branchId: string;
  supplierId: string;
  supplierInvoiceNumber: string;
  invoiceDate: string;
  fileName: string;
  csv: string;
  /** As printed, with GST; null when it wasn't entered. */
  supplierInvoiceTotal: Rupees | null;
}

/** What the server reads at once. */
const LONGEST_CSV = 500_000;

/** The first thing that is missing before a supplier's invoice can be imported. */
export function missingIn(request: ReceiptImportRequest, mapping: ColumnMapping, today: string): Message {
  const { supplierId, supplierInvoiceNumber, invoiceDate, supplierInvoiceTotal, csv } = request;
  if (!supplierId || !supplierInvoiceNumber) return message('purchasing.import.needSupplier');
  if (!isIsoDate(invoiceDate) || invoiceDate > today) return message('purchasing.import.needDate');
  if (Number.isNaN(supplierInvoiceTotal)) return message('purchasing.import.needTotal');
  const columns = missingColumns(mapping, INVOICE_REQUIRED).map(
    (column) => INVOICE_COLUMN_LABELS[column as InvoiceColumn],
  );
  if (columns.length > 0) return message('purchasing.import.needColumns', { columns: columns.join(', ') });
  if (!hasSource(mapping.product_name) && !hasSource(mapping.barcode)) {
    return message('purchasing.import.needMatchColumn');
  }
  return csv.length > LONGEST_CSV ? message('purchasing.import.tooLarge') : null;
}

/** What the import of an invoice has made; for a check, what it would make. */
export interface ReceiptImportResult {
  created: boolean;
  /** The draft, or the receipt that has this invoice already. */
  receiptId: string | null;
  /** Whether this supplier's invoice was entered before; then nothing new was made. */
  alreadyImported: boolean;
  /** With any of these there is no draft. */
  errors: ImportProblem[];
  warnings?: ImportProblem[];
  lines: ReceiptImportLine[];
}

/** One item of an invoice with the product that was found for it. */
export interface ReceiptImportLine {
  /** In the file that was sent, whose header is line 1. */
  line: number;
  matchedBy: string;
  productName: string;
  packName: string;
  batchNumber: string;
  expiryDate: string;
  /** Packs. */
  quantity: number;
  freeQuantity?: number;
  /** Before GST. */
  ratePerPack: Rupees;
  /** What the draft will charge. */
  ratePercent: number;
}

const TIMEOUT_MS = 60_000;

export function sendInvoice(
  api: ApiClient,
  request: ReceiptImportRequest,
  { dryRun }: { dryRun: boolean },
): Promise<ReceiptImportResult> {
  const options = { asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post('/api/v1/purchasing/receipts/imports', { ...request, dryRun }, options);
}
