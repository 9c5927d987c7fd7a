/*
 * Draws one filter chip for each entry of HORIZONS, labelled with its count of days, and leaves
 * the chosen value and the change handler to the parent.
 */
import { FilterChips } from '@/components/lists/FilterChips';
import { useT } from '@/i18n/useLanguage';

import { HORIZONS, type Horizon } from './forecast';

interface DaysChipsProps {
  value: Horizon;
  onChange: (days: Horizon) => void;
  testID: string;
}

/** How far a forecast looks ahead. */
export function DaysChips(props: DaysChipsProps) {
  const t = useT();
  return (
    <FilterChips
      options={HORIZONS.map((value) => ({ value, label: t('insights.data.daysChip', { count: value }) }))}
      accessibilityLabel={t('insights.forecast.daysLabel')}
      {...props}
    />
  );
}
