import { FilterChips } from '@/components/lists/FilterChips';
import { useT } from '@/i18n/useLanguage';

import { monthLabel } from './periodTexts';
import { recentMonths } from './reportPeriod';

interface MonthChoiceProps {
  /** The latest month is that of this day. */
  today: string;
  /** "2025-03" */
  value: string;
  onChange: (month: string) => void;
  testID?: string;
}

/** This month and the eleven before it. */
const MONTHS = 12;

/** Chooses the month that a report is about. */
export function MonthChoice({ today, value, onChange, testID }: MonthChoiceProps) {
  const t = useT();
  return (
    <FilterChips
      scroll
      options={recentMonths(MONTHS, today).map((month) => ({ value: month, label: monthLabel(month) }))}
      value={value}
      onChange={onChange}
      accessibilityLabel={t('reports.screen.month')}
      testID={testID}
    />
  );
}
