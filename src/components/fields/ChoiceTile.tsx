/*
 * Draws one option of a single choice as a pressable box whose look follows from `selected`,
 * `disabled` and how crowded the layout is. It keeps no state of its own: a press only calls
 * `onPress`, and the tile looks chosen once the caller passes a new `selected`. The colors are
 * worked out first, then the check mark is built once and placed either over the icon's badge or
 * in the tile's corner.
 */
import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { chosenState } from '@/platform/chosenState';
import { pressOnSpace } from '@/platform/pressOnSpace';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChipLabel } from './ChipLabel';
import type { ChoiceOption, OptionValue } from './choiceOption';
import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';

interface ChoiceTileProps {
  option: ChoiceOption<OptionValue>;
  selected: boolean;
  disabled?: boolean;
  width: number;
  onPress: () => void;
  testID?: string;
}

const BADGE_SIZE = 32;
const MARK_SIZE = 18;

/** One option as a box with room for an icon and a line about it. */
export function ChoiceTile({ option, selected, disabled = false, width, onPress, testID }: ChoiceTileProps) {
  const { colors } = useAppTheme();
  // Without an icon, whether the option has none or the layout is crowded, the badge is left out
  // and the mark moves to the corner. The hook stands in the condition itself, so it runs on every
  // render, as hooks must.
  const icon = useCrowded() ? undefined : option.icon;
  const border = disabled ? colors.outlineVariant : colors.outline;
  const enabledColor = selected ? colors.onPrimaryContainer : colors.onSurface;
  const color = disabled ? colors.onSurfaceDisabled : enabledColor;
  // False while unselected, which React draws as nothing.
  const mark = selected && (
    <SilentIcon
      icon="check-circle"
      size={MARK_SIZE}
      color={colors.primary}
      style={[styles.mark, icon ? styles.onBadge : styles.inCorner, { backgroundColor: colors.surface }]}
    />
  );

  // `disabled` covers the ripple's own presses; the handlers from `pressOnSpace` are built
  // separately, so they are given no callback then.
  return (
    <TouchableRipple
      borderless
      role="radio"
      {...chosenState('radio', selected)}
      rippleColor={colors.pressedOverlay}
      disabled={disabled}
      onPress={onPress}
      {...pressOnSpace(disabled ? undefined : onPress)}
      style={[
        styles.tile,
        { width, borderColor: selected ? colors.primary : border },
        selected && [styles.selectedTile, { backgroundColor: colors.primaryContainer }],
      ]}
      testID={testID}
    >
      <View style={[styles.content, selected && styles.selectedContent]}>
        {icon && (
          <View>
            <IconBadge
              icon={icon}
              size={BADGE_SIZE}
              style={selected && { backgroundColor: colors.surface }}
            />
            {mark}
          </View>
        )}
        <View style={styles.texts}>
          <ChipLabel color={color} selected={selected}>
            {option.label}
          </ChipLabel>
          {option.description && (
            <Text
              variant="bodyMedium"
              numberOfLines={2}
              style={{ color: selected ? color : colors.onSurfaceVariant }}
            >
              {option.description}
            </Text>
          )}
        </View>
        {!icon && mark}
      </View>
    </TouchableRipple>
  );
}

/**
 * Border and padding add up to the same sum either way: 1 + `spacing.md` unselected, 2 +
 * (`spacing.md` - 1) selected. Change one border width and the padding must follow.
 */
const styles = StyleSheet.create({
  tile: { minHeight: 72, borderWidth: 1, borderRadius: radius.control },
  selectedTile: { borderWidth: 2 },
  content: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.md, padding: spacing.md },
  /** Gives the thicker border its room, so that nothing moves. */
  selectedContent: { padding: spacing.md - 1 },
  texts: { flex: 1 },
  mark: { position: 'absolute', borderRadius: MARK_SIZE / 2 },
  onBadge: { right: -6, bottom: -6 },
  inCorner: { top: 6, right: 6 },
});
