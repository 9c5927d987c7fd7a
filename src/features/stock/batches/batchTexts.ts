import { statusOf } from '@/components/display/statusTexts';
import type { Status, StatusTone } from '@/components/display/statusTone';
import { dayNumber, todayIst } from '@/format/dates';
import { t } from '@/i18n/translate';

import { EXPIRY_STATUS } from './batch';
import { expiryTone } from './expiryTone';

interface RelativeExpiry {
  /** "in 12 days" */
  text: string;
  tone: StatusTone;
  /** Negative when it has expired. */
  days: number;
}

/** From here on months say more than days. */
const MONTHS_FROM_DAYS = 60;
const DAYS_IN_MONTH = 30.44;

/** How long a batch can still be sold; null without a date. */
export function relativeExpiry(
  expiryDate: string | null | undefined,
  today: string = todayIst(),
): RelativeExpiry | null {
  const [expiry, now] = [expiryDate, today].map((date) => dayNumber(date?.slice(0, 'YYYY-MM-DD'.length)));
  if (expiry == null || now == null) return null;
  const days = expiry - now;
  return { text: relativeText(days), tone: expiryTone(days), days };
}

function relativeText(days: number): string {
  if (days < 0) return t('stock.relativeExpiry.expiredAgo', { count: -days });
  if (days === 0) return t('stock.relativeExpiry.today');
  if (days < MONTHS_FROM_DAYS) return t('stock.relativeExpiry.inDays', { count: days });
  return t('stock.relativeExpiry.inMonths', { count: Math.round(days / DAYS_IN_MONTH) });
}

/** The icon of a batch in a list, which stands out more the closer its expiry is. */
export function expiryIcon(
  { status, expiryDate }: { status: string; expiryDate: string | null },
  today: string,
): { icon: string; status: Status } {
  const { icon = 'package-variant' } = statusOf(EXPIRY_STATUS, status);
  const tone = relativeExpiry(expiryDate, today)?.tone;
  if (status === 'Expired') return { icon, status: 'error' };
  if (tone === 'error' || tone === 'warning') return { icon, status: tone };
  return { icon, status: status === 'NearExpiry' ? 'warning' : 'success' };
}
