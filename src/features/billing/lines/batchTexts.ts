import { formatExpiry } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import type { QuoteLine } from '../quote/saleQuote';

/** "Batch A12 · Exp 03/27 · 2 Strip × ₹42.00 − ₹4.20". */
export function batchCaption({
  batchNumber,
  expiryDate,
  quantity,
  saleUnitName,
  unitPrice,
  discount,
}: QuoteLine): string {
  const batch = t('billing.line.batch', { batch: batchNumber });
  const expiry = t('billing.line.exp', { expiry: formatExpiry(expiryDate) });
  const price = `${formatQuantity(quantity)} ${saleUnitName} × ${formatInr(unitPrice)}`;
  return `${batch} · ${expiry} · ${price}${discount > 0 ? ` − ${formatInr(discount)}` : ''}`;
}

/** Where a batch lies, when that is not where the branch keeps its goods anyway. */
export function locationCaption({ locationName, atDefaultLocation }: QuoteLine): string | null {
  return locationName && !atDefaultLocation ? t('billing.line.location', { location: locationName }) : null;
}
