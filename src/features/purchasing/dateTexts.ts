import type { StatusTone } from '@/components/display/statusTone';
import { purchaseExpiryTone } from '@/features/stock/batches/expiryTone';
import {
  dayNumber,
  dayParts,
  formatBusinessDate,
  formatDayLabel,
  isIsoDate,
  shortDate as paddedDate,
} from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { t, type TextKey } from '@/i18n/translate';

/** Whole days from one business date to another; negative when the second is earlier. */
export function daysBetween(from: string, to: string): number {
  return (dayNumber(to) ?? NaN) - (dayNumber(from) ?? NaN);
}

/** A day as a heading: "Today", "Yesterday" or "Wed, 5 Mar", with the year when it is another one. */
export function dayHeading(date: string, today: string): string {
  if (!isIsoDate(date)) return t('purchasing.parts.noDate');
  const daysAgo = daysBetween(date, today);
  if (daysAgo === 0) return t('purchasing.parts.today');
  if (daysAgo === 1) return t('purchasing.parts.yesterday');
  const year = date.slice(0, 'YYYY'.length);
  return today.startsWith(year) ? formatDayLabel(date) : `${formatDayLabel(date)} ${year}`;
}

/** A month as a heading: "March 2025". */
export function monthHeading(date: string): string {
  const parts = isIsoDate(date) && dayParts(date);
  if (!parts) return t('purchasing.parts.noDate');
  const month = t(`purchasing.parts.months.m${parts.month + 1}` as TextKey);
  return t('purchasing.parts.monthYear', { month, year: parts.year });
}

/** A day without its year, such as "5 Mar"; empty without a date. */
export function shortDate(date: string | null | undefined): string {
  return isIsoDate(date) ? paddedDate(date).replace(/^0/, '') : '';
}

/** A date without its year if that is the present one: "5 Mar", but "05 Mar 2025". */
export function briefDate(date: string | null | undefined, today: string): string {
  const isThisYear = date?.slice(0, 'YYYY'.length) === today.slice(0, 'YYYY'.length);
  return isThisYear ? shortDate(date) : formatBusinessDate(date);
}

interface ExpiryLook {
  label: string;
  tone: StatusTone;
  icon?: string;
  spoken: string;
}

const EXPIRY_LOOKS = {
  error: { icon: 'calendar-remove-outline', spoken: 'purchasing.parts.expiredSpoken' },
  warning: { icon: 'calendar-alert', spoken: 'purchasing.parts.expiresSoonSpoken' },
  neutral: { icon: undefined, spoken: 'purchasing.parts.expirySpoken' },
} as const;

/** The words and the colour for the expiry of a batch; `spoken` is for a screen reader. */
export function expiryLook(expiry: string, today: string): ExpiryLook {
  const date = formatExpiry(expiry);
  const tone = purchaseExpiryTone(isIsoDate(expiry) ? daysBetween(today, expiry) : Infinity);
  const { icon, spoken } = EXPIRY_LOOKS[tone];
  return { label: t('purchasing.parts.exp', { date }), tone, icon, spoken: t(spoken, { date }) };
}
