import { unitWord } from '@/features/catalog/products/unitTexts';
import { addDays, formatDateTime, formatDayLabel, todayIst } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

/** A number of lines or batches: "3 lines", "1 batch". */
export function countOf(count: number, unit: 'line' | 'batch'): string {
  return t(`stock.units.${unit}`, { count: Number(count) || 0 });
}

/** A quantity of a medicine with its unit: "60 tablets". */
export function quantityText(quantity: number, baseUnit: string): string {
  return `${formatQuantity(quantity)} ${unitWord(baseUnit, quantity !== 1)}`;
}

/** A quantity with its sign: "+5", "−2.5" or "0", with a real minus sign. */
export function signedQuantity(quantity: number): string {
  const value = Number(quantity) || 0;
  const sign = value > 0 ? '+' : '−';
  return `${value === 0 ? '' : sign}${formatQuantity(Math.abs(value))}`;
}

/** A day and time that no line break parts. */
export function momentText(instant: string | null): string {
  return formatDateTime(instant).replace(/ (?=[AP]M$)/, '\u00a0');
}

/** The title of a day in a list; for a time that nobody knows, give the empty text. */
export function dayTitle(day: string, today: string = todayIst()): string {
  if (!day) return t('stock.day.earlier');
  if (day === today) return t('stock.day.today');
  return day === addDays(today, -1) ? t('stock.day.yesterday') : formatDayLabel(day);
}
