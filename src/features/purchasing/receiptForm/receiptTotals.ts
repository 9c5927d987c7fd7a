import { parseDecimal } from '@/format/typed';

import type { ReceiptFormLine } from './receiptLine';

/** What the line comes to before GST; null while that is unknown. */
export function lineValue({
  product,
  quantity,
  rate,
  discount,
}: Pick<ReceiptFormLine, 'product' | 'quantity' | 'rate' | 'discount'>): number | null {
  const price = parseDecimal(rate);
  if (!product || price === null) return null;
  const value = (parseDecimal(quantity) ?? 0) * price - (parseDecimal(discount) ?? 0);
  return Number.isNaN(value) ? null : Math.max(0, value);
}

/** The GST percent as far as the form knows it; null when the tax master decides. */
function knownRate(
  { gstMode, treatment, ratePercent }: Pick<ReceiptFormLine, 'gstMode' | 'treatment' | 'ratePercent'>,
  isUnregistered = false,
): number | null {
  if (gstMode === 'master') return isUnregistered ? 0 : null;
  if (treatment !== 'Taxable') return 0;
  const rate = parseDecimal(ratePercent);
  return Number.isNaN(rate) ? null : rate;
}

/** The bill so far, in rupees. */
export interface LiveTotals {
  /** Lines that have a product. */
  items: number;
  beforeGst: number;
  /** Null while the tax master decides about a line, or one isn't complete. */
  withGst: number | null;
}

/** A supplier who isn't registered charges no GST. */
export function liveTotals(lines: readonly ReceiptFormLine[], isUnregistered = false): LiveTotals {
  const known = lines.filter(({ product }) => product);
  const totals = { items: known.length, beforeGst: 0, withGst: known.length > 0 ? 0 : null };
  return known.reduce<LiveTotals>(({ items, beforeGst, withGst }, line) => {
    const [value, rate] = [lineValue(line), knownRate(line, isUnregistered)];
    return {
      items,
      beforeGst: beforeGst + (value ?? 0),
      withGst:
        withGst === null || value === null || rate === null ? null : withGst + value * (1 + rate / 100),
    };
  }, totals);
}

const LARGEST_ROUNDING = 1;

/** Bills are rounded to the rupee: what is printed is owed when it differs by no more, in rupees. */
export function isRounding(difference: number): boolean {
  return Math.abs(difference) <= LARGEST_ROUNDING;
}

/** The printed total less ours, to the paisa and without the bill's rounding; null until both are known. */
export function differenceFrom(printedTotal: string, withGst: number | null): number | null {
  const printed = parseDecimal(printedTotal);
  if (printed === null || Number.isNaN(printed) || withGst === null) return null;
  const difference = Math.round((printed - withGst) * 100) / 100;
  return isRounding(difference) ? 0 : difference;
}
