/*
 * Lets a date be typed or picked from chips, while the caller holds the text and hears of changes
 * through `onChangeText`. Typed text is normalized once it ends in four digits, and on blur for
 * whatever ends otherwise. The chips are computed from today's date and write to the same value,
 * so a chip also shows as selected when its date was typed.
 */
import { StyleSheet, View } from 'react-native';

import { addDays, formatBusinessDate, isIsoDate, todayIst } from '@/format/dates';
import { normalizeDate } from '@/format/typed';
import { useNow } from '@/format/useNow';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { AppTextInput, type AppTextInputProps } from './AppTextInput';
import { SelectChip } from './SelectChip';

interface DateFieldProps extends AppTextInputProps {
  /** The dates to choose from, in the order in which they are offered. */
  quickPicks?: readonly QuickPick[];
  /** Also offers picks after today. */
  allowFuture?: boolean;
  /** Picks outside these dates can't be chosen. */
  min?: string;
  max?: string;
  /** Offers to clear the field. */
  optional?: boolean;
}

/** The days that a date field offers as buttons, counted from today. */
export const QUICK_PICKS = {
  today: { label: 'common.form.quick.today', days: 0 },
  yesterday: { label: 'common.form.quick.yesterday', days: -1 },
  tomorrow: { label: 'common.form.quick.tomorrow', days: 1 },
  in3days: { label: 'common.form.quick.in3days', days: 3 },
  in1week: { label: 'common.form.quick.in1week', days: 7 },
} satisfies Record<string, { label: TextKey; days: number }>;

type QuickPick = keyof typeof QUICK_PICKS;

/**
 * Matches Latin and Devanagari digits. "07/03/20" doesn't match and stays as typed, "07/03/2025"
 * does; "2025-03-07" ends in only two digits and so waits for the blur.
 */
const YEAR_AT_END = /[\d०-९]{4}$/;

/** A business date, typed as "2025-03-07" or "07/03/2025", or picked; it says in words which day that is. */
export function DateField({
  value = '',
  onChangeText,
  onBlur,
  quickPicks = ['today', 'yesterday'],
  allowFuture = false,
  min = '',
  max = '9999',
  optional = false,
  helper,
  style,
  ...input
}: DateFieldProps) {
  const t = useT();
  const today = todayIst(useNow());
  const { label, disabled, editable, testID } = input;
  // Locks the chips along with the input, which gets `disabled` and `editable` through the spread
  // below.
  const isLocked = disabled || editable === false;
  // Unless future dates are allowed, picks of 0 or -1 days stay and those of 1, 3 or 7 are
  // dropped.
  const picks = quickPicks.filter((pick) => allowFuture || QUICK_PICKS[pick].days <= 0);
  const canClear = optional && value !== '';

  return (
    <View style={[styles.field, style]}>
      <AppTextInput
        value={value}
        // Two digits may be the beginning of the year.
        onChangeText={(typed) => onChangeText?.(YEAR_AT_END.test(typed) ? normalizeDate(typed) : typed)}
        onBlur={(event) => {
          // The corrected text goes out before the caller's `onBlur`, and only if it differs, so
          // leaving an already normalized field reports no change.
          const date = normalizeDate(value);
          if (date !== value) onChangeText?.(date);
          onBlur?.(event);
        }}
        helper={isIsoDate(value) ? t('common.form.means', { date: formatBusinessDate(value) }) : helper}
        {...input}
      />
      {(picks.length > 0 || canClear) && (
        <View style={styles.chips}>
          {picks.map((pick) => {
            // Dates are compared as text below, which works because ISO dates sort in calendar
            // order. The default `max` of '9999' sorts after any date of an earlier year.
            const date = addDays(today, QUICK_PICKS[pick].days);
            const name = t(QUICK_PICKS[pick].label);
            return (
              <SelectChip
                key={pick}
                shape="pill"
                label={name}
                selected={value === date}
                disabled={isLocked || date < min || date > max}
                onPress={() => onChangeText?.(date)}
                accessibilityLabel={label ? `${label}: ${name}` : name}
                testID={testID && `${testID}-pick-${pick}`}
              />
            );
          })}
          {canClear && (
            <SelectChip
              shape="pill"
              icon="close"
              label={t('common.actions.clear')}
              disabled={isLocked}
              onPress={() => onChangeText?.('')}
              accessibilityLabel={label ? t('common.form.clearField', { label }) : t('common.actions.clear')}
              testID={testID && `${testID}-pick-clear`}
            />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: spacing.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
