import type { ApiClient } from '@/api/createApiClient';
import { statusTable } from '@/components/display/statusTexts';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { GstTreatment } from '@/features/setup/taxMaster/gstRateRule';
import type { Rupees } from '@/format/money';

/** The states of a receipt. Only a posted one has brought stock in. */
export type ReceiptStatus = 'Draft' | 'Posted' | 'Discarded';

export const RECEIPT_STATUS = statusTable<ReceiptStatus>({
  Draft: { label: 'purchasing.receiptStatus.draft', tone: 'warning', icon: 'pencil-outline' },
  Posted: { label: 'purchasing.receiptStatus.posted', tone: 'success', icon: 'check-circle-outline' },
  Discarded: {
    label: 'purchasing.receiptStatus.discarded',
    tone: 'neutral',
    icon: 'delete-outline',
    variant: 'outline',
  },
});

/** A receipt as the list shows it. */
export interface ReceiptSummary {
  id: string;
  /** The receipt's number; null until it is posted. */
  number: string | null;
  status: ReceiptStatus;
  supplierName: string;
  supplierInvoiceNumber: string;
  /** YYYY-MM-DD */
  supplierInvoiceDate: string;
  /** With GST. */
  total: Rupees;
}

/** A supplier's bill with the goods that came with it, batch by batch. */
export interface GoodsReceipt extends ReceiptSummary {
  /** Goes back to the server with every change. */
  version: number;
  supplierId: string;
  /** As printed on the bill. */
  supplierInvoiceTotal: Rupees | null;
  /** The printed total less ours; null when none was entered. */
  difference: Rupees | null;
  /** What of `total` is the supplier's rounding; negative when it took off. */
  roundOff?: Rupees;
  receivingLocationId: string;
  receivingLocationName: string;
  /** The order that the goods came for. */
  purchaseOrderId: string | null;
  purchaseOrderNumber: string | null;
  notes: string | null;
  supplyType: 'IntraState' | 'InterState';
  taxableTotal: Rupees;
  cgstTotal: Rupees;
  sgstTotal: Rupees;
  igstTotal: Rupees;
  cessTotal: Rupees;
  /** What has to be looked at before the draft is posted. */
  warnings: ReceiptWarning[];
  lines: GoodsReceiptLine[];
}

export interface ReceiptWarning {
  code: string;
  message: string;
  /** Null when it is about the whole receipt. */
  lineNumber: number | null;
}

/** One batch of the bill. Money is per pack unless it says otherwise. */
export interface GoodsReceiptLine {
  /** Returns name the line by this number. */
  lineNumber: number;
  productId: string;
  productName: string;
  packId: string;
  packName: string;
  unitsPerPack: number;
  batchNumber: string;
  expiryDate: string;
  /** Packs. */
  quantity: number;
  freeQuantity: number;
  /** Before GST. */
  ratePerPack: Rupees;
  /** On the whole line. */
  discount: Rupees;
  mrp: Rupees;
  /** Null when it is sold at MRP. */
  sellPrice: Rupees | null;
  treatment: GstTreatment;
  ratePercent: number;
  taxable: Rupees;
  cgst: Rupees;
  sgst: Rupees;
  igst: Rupees;
  cess: Rupees;
  total: Rupees;
  /** What comes into stock, in the product's base unit. */
  baseUnits: number;
  /** How many of these have gone back to the supplier. */
  returnedUnits: number;
  /** How many of the batch lie at the branch; null before the receipt is posted. */
  unitsInStock?: number | null;
  /** Where this line was put, when not where the receipt says. */
  locationId: string | null;
  locationName: string | null;
}

/** Whether a receipt can be edited, posted or discarded: only as a draft. */
export function mayChange({ status }: Pick<ReceiptSummary, 'status'>): boolean {
  return status === 'Draft';
}

/** Whether goods of a receipt can go back to the supplier. */
export function mayReturn({ status }: Pick<ReceiptSummary, 'status'>): boolean {
  return status === 'Posted';
}

export type ReceiptFilter = 'Draft' | 'all';

/** The filter with which the list of receipts opens: those that wait to be posted. */
export const USUAL_FILTER: ReceiptFilter = 'Draft';

type BillDay = Pick<ReceiptSummary, 'supplierInvoiceDate'>;

/** Compares two receipts, to sort the latest bill first, whenever it was entered. */
export function latestFirst(a: BillDay, b: BillDay): number {
  return b.supplierInvoiceDate.localeCompare(a.supplierInvoiceDate);
}

/** The receipts whose supplier or numbers hold a search. */
export function matching(receipts: readonly ReceiptSummary[], search: string): ReceiptSummary[] {
  const wanted = search.toLowerCase();
  return receipts.filter(({ supplierName, supplierInvoiceNumber, number }) =>
    [supplierName, supplierInvoiceNumber, number].some((text) => text?.toLowerCase().includes(wanted)),
  );
}

export const MOST_RECEIPT_LINES = 500;
export const LONGEST_INVOICE_NUMBER = 50;

/** No medicine costs a crore a pack: that is a barcode in the wrong field. */
const HIGHEST_PACK_PRICE = 9_999_999;

/** Whether a value can be the price of a pack: rupees with up to four decimals. */
export function isPackPrice(value: unknown): value is number {
  return (
    typeof value === 'number' &&
    value >= 0 &&
    value <= HIGHEST_PACK_PRICE &&
    Number(value.toFixed(4)) === value
  );
}

const LARGEST_ROUNDING = 1;

/** Whether a difference is no more than a bill's rounding. Then the printed total is owed. */
export function isRounding(difference: Rupees): boolean {
  return Math.abs(difference) <= LARGEST_ROUNDING;
}

export interface GoodsReceiptRequest {
  branchId: string;
  supplierId: string;
  supplierInvoiceNumber: string;
  supplierInvoiceDate: string;
  /** Null for the place where the branch receives. */
  receivingLocationId: string | null;
  supplierInvoiceTotal: Rupees | null;
  notes: string | null;
  lines: ReceiptRequestLine[];
  purchaseOrderId: string | null;
}

export interface ReceiptRequestLine extends Pick<
  GoodsReceiptLine,
  | 'productId'
  | 'packId'
  | 'batchNumber'
  | 'expiryDate'
  | 'mrp'
  | 'quantity'
  | 'freeQuantity'
  | 'ratePerPack'
  | 'discount'
  | 'sellPrice'
> {
  /** The pack that the MRP is for; null for the line's own. */
  mrpPackId: string | null;
  /** Null for what the tax master says on the day of the bill. */
  treatment: GstTreatment | null;
  ratePercent: number | null;
  cessPercent: number | null;
}

export const RECEIPTS = '/api/v1/purchasing/receipts';

export function fetchReceipt(api: ApiClient, id: string): Promise<GoodsReceipt> {
  return api.get(`${RECEIPTS}/${id}`);
}

/** How many receipts of a branch wait to be posted. */
export async function countDrafts(api: ApiClient, branchId: string): Promise<number> {
  const path = `${RECEIPTS}?branchId=${branchId}&pageSize=1&status=Draft`;
  return Number((await api.get<PagedResult<{ id: string }>>(path)).totalCount);
}

export function createReceipt(
  api: ApiClient,
  receipt: GoodsReceiptRequest,
  idempotencyKey: string,
): Promise<GoodsReceipt> {
  return api.post(RECEIPTS, receipt, { idempotencyKey });
}

/** Changes a draft receipt. Refused when somebody else has changed it since this version. */
export function saveReceipt(
  api: ApiClient,
  { id, version }: Pick<GoodsReceipt, 'id' | 'version'>,
  receipt: GoodsReceiptRequest,
): Promise<GoodsReceipt> {
  return api.put(`${RECEIPTS}/${id}`, { receipt, version });
}

/** Posts a receipt: its stock comes in, and its total is owed to the supplier. */
export function postReceipt(
  api: ApiClient,
  id: string,
  { acceptWarnings, idempotencyKey }: { acceptWarnings: boolean; idempotencyKey: string },
): Promise<GoodsReceipt> {
  return api.post(`${RECEIPTS}/${id}/post`, { acceptWarnings }, { idempotencyKey });
}

export function discardReceipt(api: ApiClient, id: string, idempotencyKey: string): Promise<GoodsReceipt> {
  return api.post(`${RECEIPTS}/${id}/discard`, {}, { idempotencyKey });
}
