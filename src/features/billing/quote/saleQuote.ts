import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

import type { BillLine } from '../bill/bill';
import type { SaleRequest } from '../bill/saleRequest';

/** What a bill costs right now, and what it would be sold from. All amounts are rupees. */
export interface SaleQuote {
  payable: Rupees;
  taxableTotal: Rupees;
  /** Within the state the tax is half CGST and half SGST, else all IGST. */
  supplyType: 'IntraState' | 'InterState';
  cgstTotal: Rupees;
  sgstTotal: Rupees;
  igstTotal: Rupees;
  discountTotal: Rupees;
  deliveryCharge: { ratePercent: number; amount: number } | null;
  /** What rounding added; negative when it took off. */
  roundOff: Rupees;
  /** The bill could be priced at the sell price in place of MRP. */
  sellPriceAvailable: boolean;
  atSellPrice: boolean;
  /** Null when the business charges nothing for deliveries. */
  deliveryChargeDefault: Rupees | null;
  customer: LoyaltyStanding | null;
  warnings: QuoteWarning[];
  lines: QuoteLine[];
}

export interface LoyaltyStanding {
  loyaltyPoints: number;
  /** What the points are worth on this bill. */
  loyaltyValue: Rupees;
}

export interface QuoteWarning {
  /** The line of the request, from 1; none for the whole bill. */
  requestLine?: number | null;
  code: string;
  message: string;
}

/** What one line takes of one batch. */
export interface QuoteLine {
  /** From 1. */
  requestLine: number;
  productId: string;
  batchId: string;
  batchNumber: string;
  /** YYYY-MM-DD */
  expiryDate: string;
  locationId: string;
  locationName: string;
  /** Whether the batch lies where the branch keeps its goods anyway. */
  atDefaultLocation: boolean;
  /** In sale units. */
  quantity: number;
  saleUnitName: string;
  unitPrice: Rupees;
  discount: Rupees;
  /** What is to be paid for this batch, GST included. */
  net: Rupees;
}

export function quoteSale(api: ApiClient, sale: SaleRequest): Promise<SaleQuote> {
  return api.post('/api/v1/sales/quote', sale, { retry: true });
}

/** What a quote says about one line of the bill. */
interface QuotedLine {
  /** How much of the line comes from which batch. */
  batches: QuoteLine[];
  warnings: QuoteWarning[];
}

/**
 * The prices of a bill's lines by their keys, so that a price stays with its line while others come and go.
 */
export type QuotedLines = Readonly<Record<string, QuotedLine | undefined>>;

/** Sorts a quote by the lines that it was asked for, once for all of them. */
export function quotedLines(
  { lines: batches, warnings }: SaleQuote,
  asked: readonly BillLine[],
): QuotedLines {
  const byNumber = asked.map((): QuotedLine => ({ batches: [], warnings: [] }));
  for (const batch of batches) {
    const isOfLine = asked[batch.requestLine - 1]?.product.id === batch.productId;
    if (isOfLine) byNumber[batch.requestLine - 1]?.batches.push(batch);
  }
  for (const warning of warnings) byNumber[(warning.requestLine ?? 0) - 1]?.warnings.push(warning);
  return Object.fromEntries(asked.map(({ key }, index) => [key, byNumber[index]]));
}
