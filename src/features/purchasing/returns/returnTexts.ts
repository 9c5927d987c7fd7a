import { assignSeries } from '@/charts/shares/series';
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatQuantity, sumOfRupees } from '@/format/money';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import { translate, type TextKey, type Translate } from '@/i18n/translate';

import {
  RETURN_REASON_LOOK,
  type PurchaseReturn,
  type PurchaseReturnLine,
  type PurchaseReturnSummary,
  type ReturnReason,
} from './purchaseReturn';

const REASONS = Object.keys(RETURN_REASON_LOOK) as ReturnReason[];

const RETURN_REASONS = labelTable(REASONS, (reason) => `purchasing.returnReason.${uncapitalized(reason)}`);

export function returnReasonOptions(): ChoiceOption<ReturnReason>[] {
  return REASONS.map((value) => ({
    value,
    label: RETURN_REASONS[value],
    icon: RETURN_REASON_LOOK[value].icon,
  }));
}

/**
 * The name of a reason in the present language; one that the app doesn't know yet is shown as the server
 * calls it.
 */
export function reasonLabel(reason: string): string {
  return RETURN_REASONS[reason as ReturnReason] ?? reason;
}

/** The parts of a chart of credits by reason, the largest first. */
export function reasonSegments(returns: readonly Pick<PurchaseReturnSummary, 'reason' | 'total'>[]) {
  const reasons = [...new Set(returns.map(({ reason }) => reason))];
  const segments = reasons.map((reason) => ({
    key: reason,
    label: reasonLabel(reason),
    value: sumOfRupees(returns.filter((made) => made.reason === reason).map(({ total }) => total)),
  }));
  return assignSeries(segments, { other: 'Other' });
}

/** A debit note as a message to its supplier, in English whatever language the pharmacy works in. */
export function debitNoteText(note: PurchaseReturn): string {
  const { number, supplierName, receiptNumber, supplierInvoiceNumber, reason, lines, total } = note;
  const against = [receiptNumber, supplierInvoiceNumber && `invoice ${supplierInvoiceNumber}`];
  return [
    `Debit note ${number}`,
    `To ${supplierName}`,
    `Against ${against.filter(Boolean).join(', ')}`,
    `Reason: ${englishReason(reason)}`,
    '',
    ...(lines ?? []).map(
      ({ productName, batchNumber, quantity, total: credit }, index) =>
        `${index + 1}. ${productName} · batch ${batchNumber} · ${formatQuantity(quantity)} units · ${formatInr(credit)}`,
    ),
    '',
    `Total credit: ${formatInr(total)}`,
  ].join('\n');
}

function englishReason(reason: string): string {
  const key = `purchasing.returnReason.${uncapitalized(reason)}`;
  const label = translate('en', key as TextKey);
  return label === key ? reason : label;
}

/** The units of a line that went back: "Batch PC9001 · Exp 12/28 · 60 units from Shop floor". */
export function returnedText(t: Translate, line: PurchaseReturnLine): string {
  const units = { units: formatQuantity(line.quantity), location: line.locationName };
  return [
    t('purchasing.returns.batch', { batch: line.batchNumber }),
    t('purchasing.parts.exp', { date: formatExpiry(line.expiryDate) }),
    t(line.locationName ? 'purchasing.returns.unitsFrom' : 'purchasing.returns.units', units),
  ].join(' · ');
}
