/*
 * Shows a small set of options as a radio group of chips or of larger tiles, and reports the
 * chosen value to the caller, which holds it. The group measures its row and works out one width
 * for all tiles from that and the text size; chips find their own width. Both kinds get the same
 * selection, press handler and test id. The group itself takes presses that miss an option, so
 * they don't reach what lies behind it.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import type { Message } from '@/i18n/message';
import { chosenState, pressOnSpace } from '@/platform/controls';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChipLabel } from './ChipLabel';
import type { ChoiceOption, OptionValue } from './choiceOption';
import { FieldMessage, GroupLabel } from './FieldMessage';
import { SelectChip } from './SelectChip';
import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { gridColumns } from '../layout/gridColumns';
import { useCrowded } from '../layout/useCrowded';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

interface ChoiceChipsProps<Value extends OptionValue> {
  label?: string;
  /**
   * With null or no value no option is marked, as long as the options' own values are set.
   */
  value?: Value | null;
  /**
   * The values need to differ as text too, since they serve as keys: 1 and "1" would clash.
   */
  options: readonly ChoiceOption<Value>[];
  onChange: (value: Value) => void;
  error?: Message;
  helper?: string;
  disabled?: boolean;
  /** Tiles have room for an icon and a line about each option. */
  variant?: 'chips' | 'tiles';
  /** How many tiles stand side by side, where so many fit. */
  columns?: number;
  testID?: string;
}

/** Chooses one of a few options that are all in sight. */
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
  // A caller that names a number of columns accepts tiles down to 136 wide; otherwise they need
  // 220 and at most three stand side by side.
  const columnCount = gridColumns({
    width,
    minItemWidth: columns ? NARROWEST_TILE : 220,
    maxColumns: columns ?? 3,
    gap: GAP,
    fontScale,
  });
  // The gaps come off first and the rest is rounded down, so the tiles never add up to more than
  // the row and the last one doesn't wrap. If 401 is left for three tiles, each gets 133.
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
          // Spread into either kind of option, so chips and tiles can't differ in how they are
          // chosen.
          const choice = {
            selected: option.value === value,
            disabled,
            // Pressing a tile that is already chosen calls onChange again with the same value.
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

/**
 * Used both in the styles and in the width of a tile; if the two differed, a row could overflow
 * and wrap.
 */
const GAP = spacing.sm;
/** In a narrower tile words would break anywhere. */
const NARROWEST_TILE = 136;

interface ChoiceTileProps {
  option: ChoiceOption<OptionValue>;
  selected: boolean;
  disabled?: boolean;
  /**
   * Worked out by the group, so that tiles in all rows line up.
   */
  width: number;
  onPress: () => void;
  testID?: string;
}

const BADGE_SIZE = 32;
/**
 * Half of this is the corner radius, which makes the ground behind the check mark a circle.
 */
const MARK_SIZE = 18;

/** One option as a box with room for an icon and a line about it. */
function ChoiceTile({ option, selected, disabled = false, width, onPress, testID }: ChoiceTileProps) {
  const { colors } = useAppTheme();
  // Where space is crowded the icon is dropped to leave room for the words, and the check mark
  // moves from the badge to the corner of the tile.
  const icon = useCrowded() ? undefined : option.icon;
  const border = disabled ? colors.outlineVariant : colors.outline;
  const enabledColor = selected ? colors.onPrimaryContainer : colors.onSurface;
  // For the text, disabled wins over selected. The border goes the other way: a chosen tile keeps
  // the primary colour even when it is disabled, so the choice can still be seen.
  const color = disabled ? colors.onSurfaceDisabled : enabledColor;
  // False for a tile that isn't chosen, which renders nothing. It is used in one of two places
  // below, on the badge or in the corner, depending on whether there is an icon.
  const mark = selected && (
    <SilentIcon
      icon="check-circle"
      size={MARK_SIZE}
      color={colors.primary}
      style={[styles.mark, icon ? styles.onBadge : styles.inCorner, { backgroundColor: colors.surface }]}
    />
  );

  // A disabled tile hands no action to the space key handler either, so the keyboard can't choose
  // what a tap can't.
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
 * The check mark is positioned absolutely and takes no room in the row, so choosing a tile doesn't
 * push its words aside. On the badge it sticks out by 6; in the corner it sits 6 inside.
 */
const styles = StyleSheet.create({
  group: { gap: GAP, cursor: 'auto' },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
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
