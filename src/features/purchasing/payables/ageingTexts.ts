import type { ChartSegment } from '@/charts/shares/series';
import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';

import type { Ageing } from '../../ledger/ageing';

/** The parts of a chart that shows when debts to suppliers fall due. */
export function ageingSegments(t: Translate, { overdue, week, later }: Ageing): ChartSegment[] {
  const segments: ChartSegment[] = [
    { key: 'overdue', label: t('purchasing.parts.ageing.overdue'), value: overdue, color: 'error' },
    { key: 'week', label: t('purchasing.parts.ageing.week'), value: week, color: 'warning' },
    { key: 'later', label: t('purchasing.parts.ageing.later'), value: later, color: 'success' },
  ];
  return segments.filter(({ value }) => Number(value) > 0);
}

/** Says in a sentence when debts to suppliers fall due, for those who don't see the chart. */
export function ageingSummary(t: Translate, { owed, overdue, week, later }: Ageing): string {
  return t('purchasing.parts.ageing.summary', {
    owed: formatInr(owed),
    overdue: formatInr(overdue),
    week: formatInr(week),
    later: formatInr(later),
  });
}
