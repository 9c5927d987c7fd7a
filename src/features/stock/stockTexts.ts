import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatDayLabel, todayIst } from '@/format/dates';
import { addDays } from '@/format/days';
import { formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

/** "3 lines", "1 batch". */
export function countOf(count: number, unit: 'line' | 'batch'): string {
  return t(`stock.units.${unit}`, { count: Number(count) || 0 });
}

/** "60 tablets" */
export function amountOf(quantity: number, baseUnit: string): string {
  return `${formatQuantity(quantity)} ${unitWord(baseUnit, quantity !== 1)}`;
}

/** "+5", "−2.5" or "0", with a real minus sign. */
export function signedQuantity(quantity: number): string {
  const value = Number(quantity) || 0;
  const sign = value > 0 ? '+' : '−';
  return `${value === 0 ? '' : sign}${formatQuantity(Math.abs(value))}`;
}

/** The day in India of a moment; the empty text when there is none. */
export function istDay(moment: Date | number | string | null | undefined): string {
  return moment == null ? '' : todayIst(moment);
}

/** What a list calls a day; the empty text stands for a time that nobody knows. */
export function dayTitle(day: string, today: string = todayIst()): string {
  if (!day) return t('stock.day.earlier');
  if (day === today) return t('stock.day.today');
  return day === addDays(today, -1) ? t('stock.day.yesterday') : formatDayLabel(day);
}

/** Rows under the day on which they happened, in the order in which the days first come. */
export function daySections<Item>(
  items: readonly Item[],
  dateOf: (item: Item) => Date | number | string | null | undefined,
): ListSection<Item>[] {
  const today = todayIst();
  const dayOf = (item: Item) => istDay(dateOf(item));
  return sectionsOf(
    items,
    (item) => dayOf(item) || 'none',
    (first) => dayTitle(dayOf(first), today),
    Infinity,
  );
}
