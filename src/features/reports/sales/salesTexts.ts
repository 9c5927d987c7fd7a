import { bucketWeeks } from '@/charts/dates/bucketWeeks';
import { toFigure } from '@/charts/drawing/figures';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatDayLabel, formatWeekLabel } from '@/format/dates';
import { formatInr, formatQuantity, type Rupees } from '@/format/money';

import type { SalesSummaryDay } from './salesDay';
import type { TopProductRow, TopSort } from './topProduct';

/** The net sales of a day or a week, as a bar. */
export interface SalesBar {
  key: string;
  label: string;
  title: string;
  caption: string;
  value: Rupees;
  /** Whether the bar still grows, as today's does. */
  highlight: boolean;
}

/** What the bars say; the home screen and the reports have words of their own. */
interface BarWords {
  bills: (count: number) => string;
  today: string;
  thisWeek: string;
  dayTitle: (date: string) => string;
  daySoFar: (day: string) => string;
}

interface DayWords extends BarWords {
  /** Days are labelled by their weekday, else by their date. */
  byWeekday: boolean;
}

const WEEKS = 13;

/** "7 Mar" */
function dayMonth(date: string): string {
  return formatDayLabel(date).split(', ')[1] ?? '';
}

/** The bars of a chart with one bar for each day. */
export function dayBars(days: readonly SalesSummaryDay[], today: string, words: DayWords): SalesBar[] {
  return days.map(({ date, netSales, invoices }) => {
    const isToday = date === today;
    const weekday = isToday ? words.today : (formatDayLabel(date).split(', ')[0] ?? '');
    const title = words.dayTitle(date);
    return {
      key: date,
      label: words.byWeekday ? weekday : dayMonth(date),
      title: isToday ? words.daySoFar(title) : title,
      caption: words.bills(toFigure(invoices)),
      value: toFigure(netSales),
      highlight: isToday,
    };
  });
}

/** The bars of a chart with one bar for each week. The last week ends today. */
export function weekBars(days: readonly SalesSummaryDay[], today: string, words: BarWords): SalesBar[] {
  return bucketWeeks(days, today, WEEKS).map(({ start, end, netSales, invoices }) => {
    const isThisWeek = end === today;
    return {
      key: start,
      label: dayMonth(start),
      title: isThisWeek ? words.thisWeek : formatWeekLabel(start),
      caption: words.bills(invoices),
      value: netSales,
      highlight: isThisWeek,
    };
  });
}

/** The figures of the bars as a table. */
export function barTable(bars: readonly SalesBar[]) {
  return bars.map(({ key, title, value, caption }) => ({
    key,
    label: title,
    value: formatInr(value),
    caption,
  }));
}

/** The best sellers as a ranked list; `bills` words how many bills each stands on. */
export function topRows(rows: readonly TopProductRow[], sortBy: TopSort, bills: (count: number) => string) {
  const measures = rows.map(({ unitsSold, salesValue }) =>
    toFigure(sortBy === 'quantity' ? unitsSold : salesValue),
  );
  const longest = Math.max(0, ...measures);
  return rows.map(({ productId, name, baseUnit, invoices }, index) => {
    const measure = measures[index] ?? 0;
    const units = `${formatQuantity(measure)} ${unitWord(baseUnit, measure !== 1)}`;
    return {
      key: productId || String(index),
      productId,
      rank: index + 1,
      title: name,
      valueText: sortBy === 'quantity' ? units : formatInr(measure),
      caption: bills(invoices),
      fraction: longest > 0 ? measure / longest : 0,
    };
  });
}
