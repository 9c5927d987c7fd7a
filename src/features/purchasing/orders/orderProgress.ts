import type { PurchaseOrder, PurchaseOrderLine } from './purchaseOrder';

type Counted = Pick<PurchaseOrderLine, 'orderedUnits' | 'receivedUnits'>;

/** How much of the ordered goods has come, from 0 to 1. More than ordered of one product is none of another. */
export function receivedShare(lines: readonly Counted[]): number {
  const sum = (unitsOf: (line: Counted) => number) => lines.reduce((all, line) => all + unitsOf(line), 0);
  const ordered = sum(({ orderedUnits }) => orderedUnits ?? 0);
  const received = sum((line) => Math.min(line.receivedUnits ?? 0, line.orderedUnits ?? 0));
  return ordered > 0 ? received / ordered : 0;
}

/** The same for an order's page; null where there is nothing to tell of. */
export function orderProgress({ status, lines }: Pick<PurchaseOrder, 'status' | 'lines'>): number | null {
  const share = receivedShare(lines);
  const isOrdered = lines.some(({ orderedUnits }) => orderedUnits > 0);
  if (status === 'Draft' || !isOrdered || (status === 'Cancelled' && share === 0)) return null;
  return share;
}

/** A whole percent; 100 only when nothing is missing. */
export function percentOf(share: number): number {
  return share < 1 ? Math.min(99, Math.round(share * 100)) : 100;
}
