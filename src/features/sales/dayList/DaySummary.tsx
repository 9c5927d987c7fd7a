/*
 * Shows a day's sales as three cards and a chart by the hour. DaySummary works out the figures
 * once from the day's items and gives the same ones to the cards and to SalesByHour. That one ends
 * in one of three ways: nothing, a sentence in place of the chart when the bills fall within a
 * single hour, or the bars. No state is kept here, so a new day simply gives new figures.
 */
import { BarChart } from '@/charts/BarChart';
import { ChartCard } from '@/charts/ChartCard';
import { bucketByHour, hourRangeLabel, hourSpan } from '@/charts/dates/hours';
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { nearDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import { figuresOf, kindOfDay, type DayFigures, type DayInvoices } from './dayInvoices';

interface DaySummaryProps {
  day: DayInvoices;
  today: string;
}

/**
 * Has to match the number of cards, takings and the two in others, as the wide layout puts them in
 * one row.
 */
const ALL_IN_A_ROW = 3;

/** The sales of a day in total and by the hour. */
export function DaySummary({ day: { date, items }, today }: DaySummaryProps) {
  const t = useT();
  const figures = figuresOf(items);
  const { posted, total, average, cancelled } = figures;
  const kind = kindOfDay(date, today);
  // For today and yesterday the kind itself is the end of the translation key, so those entries
  // must bear the same names.
  const name = kind === 'other' ? nearDate(date, today) : t(`invoices.list.${kind}`);

  const takings = (
    <KpiCard
      key="takings"
      icon="cash-register"
      tone="green"
      label={name}
      value={total}
      caption={metaLine(
        t('invoices.list.invoices', { count: posted.length }),
        t('invoices.list.beforeReturns'),
      )}
      testID="day-takings"
    />
  );
  const others = [
    <KpiCard
      key="average"
      label={t('invoices.list.averageBill')}
      value={average}
      caption={t('invoices.list.averageCaption')}
    />,
    <KpiCard
      key="cancelled"
      label={t('invoices.list.cancelled')}
      value={cancelled}
      format="count"
      caption={t(cancelled > 0 ? 'invoices.list.stockWentBack' : 'invoices.list.none')}
      testID="day-cancelled"
    />,
  ];

  // The grid has three columns or one. With three, the cards stand side by side; with one, takings
  // gets the full width and the other two share an inner grid of up to two columns.
  return (
    <>
      <ResponsiveGrid columns={[ALL_IN_A_ROW, 1]}>
        {({ columns }) =>
          columns === ALL_IN_A_ROW
            ? [takings, ...others]
            : [
                takings,
                <ResponsiveGrid key="others" maxColumns={2}>
                  {others}
                </ResponsiveGrid>,
              ]
        }
      </ResponsiveGrid>
      <SalesByHour figures={figures} name={name} kind={kind} />
    </>
  );
}

/**
 * The kind of SalesByHour is typed by these keys, so passing a kind of day that has no sentence
 * here fails to compile.
 */
const LONE_HOUR = {
  today: 'invoices.list.loneHourToday',
  yesterday: 'invoices.list.loneHourYesterday',
  other: 'invoices.list.loneHourDay',
} as const;

interface SalesByHourProps {
  figures: DayFigures;
  /** What the day is called. */
  name: string;
  kind: keyof typeof LONE_HOUR;
}

/** The day's sales by the hour; nothing for a single bill. */
function SalesByHour({ figures: { posted }, name, kind }: SalesByHourProps) {
  const t = useT();
  const hours = bucketByHour(posted);
  const span = hourSpan(hours);
  // Cancelled bills don't help to reach two, since only posted ones are counted. The check on span
  // also lets first and last be read further down.
  if (posted.length < 2 || !span) return null;

  const card = {
    title: t('invoices.list.salesByHour'),
    subtitle: t('invoices.list.postedBills', { day: name }),
    testID: 'sales-by-hour',
  };
  // Goes by the number of bills, not by the amount, so an hour whose bills come to 0 still counts
  // as busy.
  const busy = hours.filter(({ count }) => count > 0);
  if (busy.length === 1) {
    // busy has exactly one entry here; the fallback to 0 only satisfies the type.
    const range = hourRangeLabel(busy[0]?.hour ?? 0);
    return (
      <ChartCard
        {...card}
        status="empty"
        empty={{
          icon: 'chart-bar',
          title: t(LONE_HOUR[kind], { range, date: name }),
          body: t('invoices.list.loneHourBody'),
        }}
      />
    );
  }

  // slice leaves out its end, hence the + 1: a span from 9 to 12 gives the four entries 9, 10, 11
  // and 12. Quiet hours in between stay in, so the time axis has no gaps.
  const bars = hours.slice(span.first, span.last + 1).map(({ key, label, hour, amount, count }) => ({
    key,
    label,
    title: hourRangeLabel(hour),
    value: amount,
    caption: t('invoices.list.bills', { count }),
  }));
  // reduce has no start value and would throw on an empty list, but at least two hours have bills
  // by now. The strict > keeps the earlier hour on a tie: of 500, 800 and 800 the second wins.
  const busiest = bars.reduce((most, bar) => (bar.value > most.value ? bar : most));
  // When no bar is above 0, no hour is called the busiest and the card goes without a summary.
  const summary =
    busiest.value > 0
      ? t('invoices.list.busiest', { hour: busiest.title, amount: formatInr(busiest.value) })
      : undefined;
  return (
    <ChartCard
      {...card}
      summary={summary}
      accessibilitySummary={summary}
      table={bars.map(({ title, value, caption }) => ({ label: title, value: formatInr(value), caption }))}
    >
      <BarChart data={bars} valueType="inr" height={160} />
    </ChartCard>
  );
}
