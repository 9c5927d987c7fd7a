/*
 * Offers the report periods as a row of chips and writes the resulting dates below them. The
 * chosen period belongs to the caller, who passes `value` and gets each new choice through
 * `onChange`; the dates are worked out here with `itemsSoldRange`, the function a card can also
 * use for its request.
 */
import { View, StyleSheet } from 'react-native';

import { Text } from '@/components/display/Text';
import { useContainerPadding } from '@/components/layout/useSurface';
import { FilterChips } from '@/components/lists/FilterChips';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { rangeText } from './periodTexts';
import { ITEMS_SOLD_PERIODS, itemsSoldRange, type ReportPeriod } from './reportPeriod';

interface PeriodChoiceProps {
  value: ReportPeriod;
  onChange: (period: ReportPeriod) => void;
  testID?: string;
}

/** Chooses the period of a report, and shows its first and last day. */
export function PeriodChoice({ value, onChange, testID }: PeriodChoiceProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // The same number is used twice: as a negative margin that widens the chip row by the
  // container's padding, and as the `inset` given to the chips. Change both together.
  const inset = useContainerPadding();
  // Derived at each render and never stored, so the text follows both the choice and the day. With
  // `week` on 2025-03-15, a Saturday, it runs from 2025-03-10 to 2025-03-15.
  const range = itemsSoldRange(value, todayIst(useNow()));
  return (
    <View style={styles.choice}>
      <FilterChips
        scroll
        inset={inset}
        style={{ marginHorizontal: -inset }}
        options={ITEMS_SOLD_PERIODS.map((period) => ({
          value: period,
          label: t(`reports.itemsSold.periods.${period}`),
        }))}
        value={value}
        onChange={onChange}
        accessibilityLabel={t('reports.itemsSold.period')}
        testID={testID}
      />
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {rangeText(range)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({ choice: { gap: spacing.sm } });
