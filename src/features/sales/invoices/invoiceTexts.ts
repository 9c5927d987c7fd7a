import { formatExpiry } from '@/format/expiry';
import { held } from '@/format/lineBreaks';
import { formatInr, formatQuantity } from '@/format/money';
import { metaLine } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { InvoiceLine, InvoicePayment } from './salesInvoice';

/** The details of a bill's line: "2 Strip of 10 × ₹21.00 · Batch AX1204 · Exp 08/27 · −₹2.00 · GST 5%". */
export function lineText(line: InvoiceLine): string {
  const { quantity, saleUnitName, unitPrice, batchNumber, expiryDate, discount, ratePercent } = line;
  return metaLine(
    `${formatQuantity(quantity)} ${localizeWord('unit', saleUnitName)} × ${formatInr(unitPrice)}`,
    held(t('invoices.detail.batch'), batchNumber),
    held(t('invoices.detail.exp'), formatExpiry(expiryDate)),
    discount > 0 ? `−${formatInr(discount)}` : null,
    held('GST', `${ratePercent}%`),
  );
}

/** A payment or refund with its reference: "UPI ₹50.00 (4411)". */
export function paymentText(payment: Omit<InvoicePayment, 'change'> & { change?: number | null }): string {
  const { methodName, amount, reference, change } = payment;
  const paid = [`${localizeWord('method', methodName)} ${formatInr(amount)}`, reference && `(${reference})`]
    .filter(Boolean)
    .join(' ');
  return change ? t('invoices.detail.change', { payment: paid, amount: formatInr(change) }) : paid;
}

const TITLE = /^(dr|डॉ)(\.\s*|॰\s*|\s+)/i;

/** A doctor's name without "Dr", which the text around it has already. */
export function withoutTitle(doctorName: string | null): string {
  return doctorName?.trim().replace(TITLE, '') || '—';
}
