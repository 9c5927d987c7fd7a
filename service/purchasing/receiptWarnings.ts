/*
 * Compares a draft receipt with its printed total, the supplier's GST registration, the tax master
 * and the batches already known, and returns what doesn't fit as warnings instead of refusing. The
 * list starts with the bill as a whole, then the first line with GST from an unregistered
 * supplier, then the findings of each line in the order of the bill. The checks of a line leave
 * out its number, which the caller adds.
 */
import type { ReceiptWarning } from '@/features/purchasing/receipts/goodsReceipt';
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatPercent } from '@/format/money';

import { totalsOf, type GoodsReceipt } from './goodsReceipt';
import type { ReceiptLine } from './receiptLine';
import type { State } from '../records/state';
import { warn } from '../server/refuse';
import { settingsOf } from '../setup/settings';
import { expiryStatus, isSameBatch } from '../stock/batch';
import { rateOn } from '../tax/gstRateRule';

/**
 * A share of the earlier price per unit, up or down: after 100, a price of 120 or 80 passes, but
 * 121 or 79 gives a warning.
 */
const EXPECTED_MRP_CHANGE = 0.2;

/** What somebody should compare with the bill before a draft is posted, as things stand today. */
export function warningsOf(state: State, receipt: GoodsReceipt, today: string): ReceiptWarning[] {
  if (receipt.status !== 'Draft') return [];
  const { total, difference } = totalsOf(receipt);
  // A difference of null and one of 0 both give no warning. The warning concerns the whole bill,
  // so it has no line number.
  const ofTotal = difference
    ? [
        {
          ...warn('receipt.total_differs', {
            total: formatInr(total),
            printed: formatInr(receipt.supplierInvoiceTotal),
          }),
          lineNumber: null,
        },
      ]
    : [];
  const wronglyTaxed = gstWithoutGstin(state, receipt);
  const ofGst = wronglyTaxed
    ? [{ ...warn('receipt.gst_unregistered', wronglyTaxed), lineNumber: wronglyTaxed.number }]
    : [];
  const ofLines = receipt.lines.flatMap((line, index) =>
    lineWarnings(state, receipt, line, index, today).map((warning) => ({
      ...warning,
      lineNumber: index + 1,
    })),
  );
  return [...ofTotal, ...ofGst, ...ofLines];
}

function lineWarnings(
  state: State,
  { lines, supplierId, supplierInvoiceDate }: GoodsReceipt,
  line: ReceiptLine,
  index: number,
  today: string,
): Omit<ReceiptWarning, 'lineNumber'>[] {
  const product = state.products.get(line.productId);
  // The checks below need the product's name, packs and tax code, so a line without a known
  // product gives none.
  if (!product) return [];
  const { name, organizationId, hsnCode, packs } = product;
  const { batchNumber, expiryDate, mrp, ratePerPack, ratePercent, packId } = line;
  const warnings: Omit<ReceiptWarning, 'lineNumber'>[] = [];

  const { nearExpiryDays } = settingsOf(state, organizationId);
  if (expiryStatus(line, today, nearExpiryDays) === 'NearExpiry') {
    const month = formatExpiry(expiryDate);
    warnings.push(warn('receipt.near_expiry', { name, batch: batchNumber, month }));
  }

  // Prices are compared per unit because packs differ in size: 50 for a pack of 10 and 75 for a
  // pack of 15 are both 5. A pack that the product doesn't have counts as one unit.
  const perUnit = (price: number, ofPack: string) =>
    price / (packs.find(({ id }) => id === ofPack)?.unitsPerPack ?? 1);
  const known = state.batches.where({ productId: product.id });
  // Letter case is ignored, so "ab1" and "AB1" are the same number. One namesake with the same
  // expiry is enough to keep quiet; otherwise the last of them is quoted in the warning.
  const namesakes = known.filter((batch) => batch.batchNumber.toUpperCase() === batchNumber.toUpperCase());
  const earlier = namesakes.at(-1);
  if (earlier && !namesakes.some((batch) => batch.expiryDate === expiryDate)) {
    const [now, before] = [formatExpiry(expiryDate), formatExpiry(earlier.expiryDate)];
    warnings.push(warn('receipt.expiry_changed', { name, batch: batchNumber, now, before }));
  }
  // The price is compared with the product's last known batch, whatever its number. A product
  // without batches has nothing to compare with.
  const last = known.at(-1);
  if (last) {
    const [now, before] = [perUnit(mrp, packId), perUnit(last.mrp, last.packId)];
    if (Math.abs(now - before) > before * EXPECTED_MRP_CHANGE) {
      warnings.push(warn('receipt.mrp_changed', { name, now: formatInr(now), before: formatInr(before) }));
    }
  }
  if (ratePerPack > mrp) {
    warnings.push(
      warn('receipt.rate_above_mrp', { name, rate: formatInr(ratePerPack), mrp: formatInr(mrp) }),
    );
  }
  // The rate is the one in force on the day of the bill, not today's. A supplier without a GSTIN
  // is left out here, as gstWithoutGstin deals with that case.
  const rule = rateOn(state, organizationId, hsnCode ?? '', supplierInvoiceDate)?.rule;
  const mayChargeGst = Boolean(state.suppliers.get(supplierId)?.gstin);
  if (rule && mayChargeGst && rule.ratePercent !== ratePercent) {
    const [charged, ours] = [formatPercent(ratePercent), formatPercent(rule.ratePercent)];
    warnings.push(warn('receipt.gst_differs', { name, charged, ours }));
  }
  const twin = lines.findIndex((other) => isSameBatch(other, line));
  if (twin < index) {
    warnings.push(warn('receipt.batch_repeated', { name, batch: batchNumber, line: twin + 1 }));
  }
  return warnings;
}

/** The first line, counted from 1, with GST that its supplier may not charge: such a bill can't be posted. */
export function gstWithoutGstin(
  { suppliers }: State,
  { supplierId, lines }: GoodsReceipt,
): { number: number; supplierName: string } | undefined {
  const supplier = suppliers.get(supplierId);
  // Without a taxed line the search gives -1 and the number becomes 0, which the check below takes
  // as nothing found.
  const number = lines.findIndex(({ ratePercent }) => ratePercent > 0) + 1;
  return supplier && !supplier.gstin && number > 0 ? { number, supplierName: supplier.name } : undefined;
}
