import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import type { Paise } from '@/format/money';

import { daysOf } from './reportPeriod';
import { toPaise } from '../money/amounts';
import { billSums, totalsOf, type GoodsReceipt } from '../purchasing/goodsReceipt';
import type { ReceiptLine } from '../purchasing/receiptLine';
import type { State } from '../records/state';

/** A supplier's bill that is in the books, or a debit note for what went back to the supplier. */
export interface Purchase extends ReturnType<typeof billSums> {
  kind: 'Purchase' | 'DebitNote';
  date: string;
  number: string;
  receipt: GoodsReceipt;
  /** The lines that came or went back. */
  lines: Pick<ReceiptLine, 'ratePercent' | 'taxable'>[];
}

/** What a branch bought in a period, day by day. The amounts of what went back are above 0, too. */
export function purchasesIn(
  { receipts, purchaseReturns }: State,
  branchId: string,
  period: ReportRange,
): Purchase[] {
  return daysOf(period).flatMap((date) => [
    ...receipts.where({ branchId, status: 'Posted', supplierInvoiceDate: date }).map((receipt) => ({
      kind: 'Purchase' as const,
      date,
      number: receipt.number ?? '',
      receipt,
      lines: receipt.lines,
      ...totalsOf(receipt),
    })),
    ...purchaseReturns.where({ branchId, returnedOn: date }).flatMap((made) => {
      const receipt = receipts.get(made.receiptId);
      const { number, lines } = made;
      return receipt ? [{ kind: 'DebitNote' as const, date, number, receipt, lines, ...billSums(made) }] : [];
    }),
  ]);
}

/** The sum of one amount over some purchases, less what went back. */
export function netOf(purchases: Purchase[], amount: keyof ReturnType<typeof billSums>): Paise {
  return purchases.reduce((sum, { kind, [amount]: rupees }) => {
    const paise = toPaise(rupees);
    return kind === 'DebitNote' ? sum - paise : sum + paise;
  }, 0);
}
