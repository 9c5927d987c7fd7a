import type { QuoteLine, QuoteWarning, SaleQuote } from './saleQuote';
import type { BillLine } from '../bill/billLine';

/** What a quote says about one line of the bill. */
export interface PricedLine {
  /** What it takes of which batch. */
  batches: QuoteLine[];
  warnings: QuoteWarning[];
}

/** By the key of the line, so that a price stays with its line while others come and go. */
export type PricedLines = Readonly<Record<string, PricedLine | undefined>>;

/** Sorts a quote by the lines that were priced, once for all of them. */
export function pricedLines(
  { lines: batches, warnings }: SaleQuote,
  priced: readonly BillLine[],
): PricedLines {
  const byNumber = priced.map((): PricedLine => ({ batches: [], warnings: [] }));
  for (const batch of batches) {
    const isOfLine = priced[batch.requestLine - 1]?.product.id === batch.productId;
    if (isOfLine) byNumber[batch.requestLine - 1]?.batches.push(batch);
  }
  for (const warning of warnings) byNumber[(warning.requestLine ?? 0) - 1]?.warnings.push(warning);
  return Object.fromEntries(priced.map(({ key }, index) => [key, byNumber[index]]));
}
