import { Pressable, StyleSheet, View } from 'react-native';

import type { Message } from '@/i18n/message';
import { spacing } from '@/theme/tokens';

import type { ChoiceOption, OptionValue } from './choiceOption';
import { ChoiceTile } from './ChoiceTile';
import { FieldMessage } from './FieldMessage';
import { GroupLabel } from './GroupLabel';
import { SelectChip } from './SelectChip';
import { gridColumns } from '../layout/gridColumns';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

interface ChoiceChipsProps<Value extends OptionValue> {
  label?: string;
  value?: Value | null;
  options: readonly ChoiceOption<Value>[];
  onChange: (value: Value) => void;
  error?: Message;
  helper?: string;
  disabled?: boolean;
  /** Tiles have room for an icon and a line about each option. */
  variant?: 'chips' | 'tiles';
  /** Of tiles, where so many fit. */
  columns?: number;
  testID?: string;
}

/** One out of a few options that are all in sight. */
export function ChoiceChips<Value extends OptionValue>({
  label,
  value,
  options,
  onChange,
  error,
  helper,
  disabled = false,
  variant = 'chips',
  columns,
  testID,
}: ChoiceChipsProps<Value>) {
  const { fontScale } = useResponsive();
  const [width, measure] = useLayoutWidth();
  const columnCount = gridColumns({
    width,
    minItemWidth: columns ? NARROWEST_TILE : 220,
    maxColumns: columns ?? 3,
    gap: GAP,
    fontScale,
  });
  const tileWidth = Math.floor((width - GAP * (columnCount - 1)) / columnCount);

  return (
    <Pressable
      accessible={false}
      role="radiogroup"
      aria-label={label}
      tabIndex={-1}
      onPress={keepTap}
      style={styles.group}
      testID={testID}
    >
      <GroupLabel>{label}</GroupLabel>
      <View style={styles.options} onLayout={measure}>
        {options.map((option) => {
          const choice = {
            selected: option.value === value,
            disabled,
            onPress: () => onChange(option.value),
            testID: testID && `${testID}-option-${option.value}`,
          };
          return variant === 'tiles' ? (
            <ChoiceTile key={String(option.value)} option={option} width={tileWidth} {...choice} />
          ) : (
            <SelectChip
              shrinks
              key={String(option.value)}
              label={option.label}
              icon={option.icon}
              accessibilityRole="radio"
              accessibilityLabel={option.accessibilityLabel}
              {...choice}
            />
          );
        })}
      </View>
      <FieldMessage error={error} helper={helper} testID={testID} />
    </Pressable>
  );
}

/** A tap that lands between two options isn't meant for what lies behind the group. */
function keepTap() {}

const GAP = spacing.sm;
/** Its words would break anywhere in a narrower one. */
const NARROWEST_TILE = 136;

const styles = StyleSheet.create({
  group: { gap: GAP, cursor: 'auto' },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
});
