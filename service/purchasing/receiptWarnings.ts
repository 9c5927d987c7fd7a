import type { ReceiptWarning } from '@/features/purchasing/receipts/goodsReceipt';
import { formatExpiry } from '@/format/dates';
import { formatInr, formatPercent } from '@/format/money';

import { totalsOf, type Receipt, type ReceiptLine } from './receipt';
import type { State } from '../records/state';
import { settingsOf } from '../setup/settings';
import { expiryStatus } from '../stock/batch';
import { rateOn } from '../tax/hsnCode';

/** Bills are rounded to the rupee. */
const ROUNDED_BY = 1;
const USUAL_MRP_CHANGE = 0.2;

/** What somebody should compare with the bill before a draft is posted, as things stand today. */
export function warningsOf(state: State, receipt: Receipt, today: string): ReceiptWarning[] {
  if (receipt.status !== 'Draft') return [];
  const { total, difference } = totalsOf(receipt);
  const ofTotal =
    difference !== null && Math.abs(difference) > ROUNDED_BY
      ? [
          {
            code: 'receipt.total_differs',
            message: `The lines add up to ${formatInr(total)}, the invoice says ${formatInr(receipt.supplierInvoiceTotal)}.`,
            lineNumber: null,
          },
        ]
      : [];
  const ofLines = receipt.lines.flatMap((line, index) =>
    lineWarnings(state, receipt, line, index, today).map(([code, message]) => ({
      code: `receipt.${code}`,
      message,
      lineNumber: index + 1,
    })),
  );
  return [...ofTotal, ...ofLines];
}

function lineWarnings(
  state: State,
  { lines, supplierInvoiceDate }: Receipt,
  line: ReceiptLine,
  index: number,
  today: string,
): [code: string, message: string][] {
  const product = state.products.get(line.productId);
  if (!product) return [];
  const { name, organizationId, hsnCode, packs } = product;
  const { batchNumber, expiryDate, mrp, ratePerPack, ratePercent, packId } = line;
  const warnings: [string, string][] = [];

  const { nearExpiryDays } = settingsOf(state, organizationId);
  if (expiryStatus(line, today, nearExpiryDays) === 'NearExpiry') {
    const month = formatExpiry(expiryDate);
    warnings.push(['near_expiry', `${name}: batch ${batchNumber} expires soon (${month}).`]);
  }

  const perUnit = (price: number, ofPack: string) =>
    price / (packs.find(({ id }) => id === ofPack)?.unitsPerPack ?? 1);
  const last = state.batches
    .where({ productId: product.id })
    .findLast((batch) => batch.batchNumber !== batchNumber);
  if (last) {
    const [now, before] = [perUnit(mrp, packId), perUnit(last.mrp, last.packId)];
    if (Math.abs(now - before) > before * USUAL_MRP_CHANGE) {
      const message = `${name}: one unit has an MRP of ${formatInr(now)}, last time ${formatInr(before)}. Check pack and MRP.`;
      warnings.push(['mrp_changed', message]);
    }
  }
  if (ratePerPack > mrp) {
    warnings.push([
      'rate_above_mrp',
      `${name}: the rate ${formatInr(ratePerPack)} is above the MRP ${formatInr(mrp)}.`,
    ]);
  }
  const rule = rateOn(state, organizationId, hsnCode ?? '', supplierInvoiceDate)?.rule;
  if (rule && rule.ratePercent !== ratePercent) {
    const [charged, ours] = [formatPercent(ratePercent), formatPercent(rule.ratePercent)];
    warnings.push(['gst_differs', `${name}: the bill charges ${charged} GST, your tax master says ${ours}.`]);
  }
  const twin = lines.findIndex(
    (other) =>
      other.productId === line.productId &&
      other.batchNumber.toUpperCase() === batchNumber.toUpperCase() &&
      other.expiryDate === expiryDate,
  );
  if (twin < index) {
    warnings.push(['batch_repeated', `${name}: batch ${batchNumber} is on line ${twin + 1} already.`]);
  }
  return warnings;
}
