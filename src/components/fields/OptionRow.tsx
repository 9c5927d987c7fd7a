/*
 * Draws one option as a radio row with its label, an optional description and an optional icon. It
 * holds no state: `selected` and `onPress` come from the caller, and the choice shows in the fill,
 * the text colours, a heavier label and a check mark at the end. The same `onPress` is given to
 * the touch handler and to `pressOnSpace`, so both ways of picking lead to one callback.
 */
import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { chosenState, pressOnSpace } from '@/platform/controls';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ChoiceOption, OptionValue } from './choiceOption';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useContainerPadding } from '../layout/useSurface';

interface OptionRowProps {
  option: ChoiceOption<OptionValue>;
  selected: boolean;
  onPress: () => void;
  icon?: string;
  testID?: string;
}

/** One row of every list to pick from. It runs to the edges of its sheet or dialog. */
export function OptionRow({ option, selected, onPress, icon, testID }: OptionRowProps) {
  const { colors } = useAppTheme();
  // The negative margin cancels the container's padding, and the same amount is put back inside
  // the row. With an inset of 24 the row grows by 24 on each side, so the fill and the ripple
  // reach the edges while the text stays in line with what is around it.
  const inset = useContainerPadding();
  return (
    <TouchableRipple
      role="radio"
      {...chosenState('radio', selected)}
      rippleColor={colors.pressedOverlay}
      onPress={onPress}
      {...pressOnSpace(onPress)}
      style={[
        { marginHorizontal: -inset, paddingHorizontal: inset },
        selected && { backgroundColor: colors.primaryContainer },
      ]}
      testID={testID}
    >
      <View style={styles.row}>
        {icon && <SilentIcon icon={icon} color={colors.primary} />}
        <View style={styles.texts}>
          <Text
            variant="bodyLarge"
            style={[
              { color: selected ? colors.onPrimaryContainer : colors.onSurface },
              selected && styles.chosen,
            ]}
          >
            {option.label}
          </Text>
          {option.description && (
            <Text
              variant="bodyMedium"
              style={{ color: selected ? colors.onPrimaryContainer : colors.onSurfaceVariant }}
            >
              {option.description}
            </Text>
          )}
        </View>
        {selected && <SilentIcon icon="check-circle" color={colors.primary} />}
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingVertical: spacing.sm,
  },
  texts: { flex: 1 },
  chosen: { fontWeight: '500' },
});
