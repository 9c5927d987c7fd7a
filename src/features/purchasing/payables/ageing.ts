import type { ChartSegment } from '@/charts/shares/series';
import { formatInr, sumOfRupees } from '@/format/money';
import type { Translate } from '@/i18n/translate';

import type { Payable } from './payable';

/** What is owed to suppliers, by when it falls due, in rupees. */
export interface AgeingTotals {
  owed: number;
  overdue: number;
  /** Due within the next 7 days. */
  week: number;
  later: number;
}

/** Who was paid in advance makes the others' bills no smaller. */
export function ageingOf(payables: readonly Payable[] = []): AgeingTotals {
  const owing = payables.filter(({ balance }) => balance > 0);
  const sumOf = (part: 'balance' | 'overdue' | 'dueWithin7Days') =>
    sumOfRupees(owing.map((payable) => Math.max(0, payable[part])));
  const [owed, overdue, week] = [sumOf('balance'), sumOf('overdue'), sumOf('dueWithin7Days')];
  return { owed, overdue, week, later: Math.max(0, sumOfRupees([owed, -overdue, -week])) };
}

export function ageingSegments(t: Translate, { overdue, week, later }: AgeingTotals): ChartSegment[] {
  const segments: ChartSegment[] = [
    { key: 'overdue', label: t('purchasing.parts.ageing.overdue'), value: overdue, color: 'error' },
    { key: 'week', label: t('purchasing.parts.ageing.week'), value: week, color: 'warning' },
    { key: 'later', label: t('purchasing.parts.ageing.later'), value: later, color: 'success' },
  ];
  return segments.filter(({ value }) => Number(value) > 0);
}

/** The same as a sentence, for those who don't see the chart. */
export function ageingSummary(t: Translate, { owed, overdue, week, later }: AgeingTotals): string {
  return t('purchasing.parts.ageing.summary', {
    owed: formatInr(owed),
    overdue: formatInr(overdue),
    week: formatInr(week),
    later: formatInr(later),
  });
}
