import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { daysOf } from './span';
import { toPaise } from '../money/amounts';
import { taxSums, type Receipt } from '../purchasing/receipt';
import type { State } from '../records/state';

/** A supplier's bill that is in the books, or a debit note for what went back to the supplier. */
export interface Bought extends ReturnType<typeof taxSums> {
  kind: 'Purchase' | 'DebitNote';
  date: string;
  number: string;
  receipt: Receipt;
}

/** What a branch bought in a span, day by day. The amounts of what went back are above 0, too. */
export function boughtIn(
  { receipts, purchaseReturns }: State,
  branchId: string,
  span: ReportRange,
): Bought[] {
  return daysOf(span).flatMap((date) => [
    ...receipts.where({ branchId, status: 'Posted', supplierInvoiceDate: date }).map((receipt) => ({
      kind: 'Purchase' as const,
      date,
      number: receipt.number ?? '',
      receipt,
      ...taxSums(receipt.lines),
    })),
    ...purchaseReturns.where({ branchId, returnedOn: date }).flatMap(({ number, receiptId, lines }) => {
      const receipt = receipts.get(receiptId);
      return receipt ? [{ kind: 'DebitNote' as const, date, number, receipt, ...taxSums(lines) }] : [];
    }),
  ]);
}

/** One of their amounts, less what went back; in paise. */
export function netOf(bought: Bought[], amount: keyof ReturnType<typeof taxSums>): number {
  return bought.reduce((sum, { kind, [amount]: rupees }) => {
    const paise = toPaise(rupees);
    return kind === 'DebitNote' ? sum - paise : sum + paise;
  }, 0);
}
