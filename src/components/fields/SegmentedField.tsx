/*
 * Lays out one choice in either of two forms: a `SegmentTrack` when the options fit the measured
 * width, otherwise wrapping `SelectChip`s. Both forms get the same value, callback, spoken labels
 * and test IDs, so a caller needn't know which one is drawn. The choice itself is never stored
 * here, and so it survives a change from one form to the other.
 */
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import type { ChoiceOption, OptionValue } from './choiceOption';
import { GroupLabel } from './FieldMessage';
import { fitsSegments, segmentWidth } from './segmentFit';
import { SegmentTrack } from './SegmentTrack';
import { SelectChip } from './SelectChip';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

interface SegmentedFieldProps<Value extends OptionValue> {
  /** Also read out with every option. */
  label: string;
  value?: Value | null;
  options: readonly ChoiceOption<Value>[];
  /**
   * Also called when the option already chosen is pressed again, as neither form compares the
   * values first.
   */
  onChange: (value: Value) => void;
  disabled?: boolean;
  size?: 'sm' | 'md';
  /**
   * Hides only the heading; the label is still spoken with each option.
   */
  hideLabel?: boolean;
  /** Shares its row with another control: the thumb alone marks the choice. */
  tight?: boolean;
  testID?: string;
}

/**
 * Heights of the track only. The chips take no size, so `sm` and `md` look the same once the
 * options wrap.
 */
const HEIGHTS = { sm: 40, md: 48 };

/** A switch between two or three options; they become chips where their labels don't fit. */
export function SegmentedField<Value extends OptionValue>({
  label,
  value,
  options,
  onChange,
  disabled = false,
  size = 'md',
  hideLabel = false,
  tight = false,
  testID,
}: SegmentedFieldProps<Value>) {
  const { fontScale } = useResponsive();
  // `measure` is on the outer View, so a new width, as after turning the phone, leads to a fresh
  // decision between track and chips.
  const [width, measure] = useLayoutWidth();

  return (
    <View style={styles.field} onLayout={measure}>
      {!hideLabel && <GroupLabel>{label}</GroupLabel>}
      {fitsSegments(options, width, fontScale, tight) ? (
        <SegmentTrack
          label={label}
          value={value}
          options={options}
          onChange={onChange}
          disabled={disabled}
          checkMark={!tight}
          height={HEIGHTS[size]}
          segmentWidth={segmentWidth(width, options.length)}
          testID={testID}
        />
      ) : (
        <View style={styles.chips}>
          {options.map((option) => (
            <SelectChip
              key={String(option.value)}
              shape="pill"
              label={option.label}
              count={option.count}
              selected={option.value === value}
              disabled={disabled}
              onPress={() => onChange(option.value)}
              accessibilityLabel={`${label}: ${option.label}`}
              accessibilityValue={
                typeof option.count === 'number' ? { text: String(option.count) } : undefined
              }
              testID={testID && `${testID}-${option.value}`}
            />
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: spacing.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
