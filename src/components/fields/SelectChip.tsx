/*
 * Draws a chip that can be pressed, with a label and optionally an icon and a count. It keeps no
 * state: `selected` and `disabled` come from the caller, and a few colours derived from them are
 * shared by the outline, the fill and the content. The accessibility role also matters for
 * behaviour, since only a radio gets the handler for the space key.
 */
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { chosenState, pressOnSpace, spoken } from '@/platform/controls';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ChipLabel, ChipCount } from './ChipLabel';
import { SilentIcon } from '../display/SilentIcon';

export interface SelectChipProps {
  label: string;
  /**
   * Gives way to the check mark while the chip is selected, so the two never stand side by side.
   */
  icon?: string;
  /**
   * Tested by type and not by truth, so 0 gets a badge while null and undefined get none.
   */
  count?: number | null;
  selected?: boolean;
  disabled?: boolean;
  /**
   * A radio also hands this to `pressOnSpace`, but as undefined while disabled, so the key can't
   * choose what a touch can't.
   */
  onPress?: () => void;
  shape?: 'control' | 'pill';
  /** Lets a long label break, instead of leaving the screen, when the chip stands among others that wrap. */
  shrinks?: boolean;
  /** One of a group is a "radio". */
  accessibilityRole?: 'button' | 'radio';
  accessibilityLabel?: string;
  accessibilityValue?: { text: string };
  onLayout?: (event: LayoutChangeEvent) => void;
  testID?: string;
}

const CHECK_SIZE = 18;
const ICON_SIZE = 20;
/** Brings the chip up to the height of a touch target. */
const HIT_SLOP = { top: 4, bottom: 4 };

/** The chip of everything that can be chosen: options, filters, quick picks. */
export function SelectChip({
  label,
  icon,
  count,
  selected = false,
  disabled = false,
  onPress,
  shape = 'control',
  shrinks = false,
  accessibilityRole = 'button',
  accessibilityLabel,
  accessibilityValue,
  onLayout,
  testID,
}: SelectChipProps) {
  const { colors } = useAppTheme();
  const enabledColor = selected ? colors.onPrimaryContainer : colors.onSurfaceVariant;
  // Disabled outranks selected for the content's colour. A chip that is both still keeps its check
  // mark and a fill, in the muted colours.
  const color = disabled ? colors.onSurfaceDisabled : enabledColor;
  const fill = disabled ? colors.surfaceContainerHighest : colors.primaryContainer;
  // Used only while unselected. A selected chip takes `fill` for its border, which makes the
  // outline merge with the background.
  const border = disabled ? colors.outlineVariant : colors.outline;

  return (
    <TouchableRipple
      borderless
      role={accessibilityRole}
      {...chosenState(accessibilityRole, selected)}
      {...spoken({ label: accessibilityLabel, value: accessibilityValue?.text })}
      rippleColor={colors.pressedOverlay}
      disabled={disabled}
      hitSlop={HIT_SLOP}
      onPress={onPress}
      {...(accessibilityRole === 'radio' && pressOnSpace(disabled ? undefined : onPress))}
      onLayout={onLayout}
      style={[
        styles.chip,
        shrinks && styles.shrinking,
        { borderRadius: radius[shape], borderColor: selected ? fill : border },
        selected && { backgroundColor: fill },
      ]}
      testID={testID}
    >
      <View style={styles.content}>
        {selected ? (
          <SilentIcon icon="check" size={CHECK_SIZE} color={color} />
        ) : (
          icon && <SilentIcon icon={icon} size={ICON_SIZE} color={color} />
        )}
        <ChipLabel color={color} selected={selected}>
          {label}
        </ChipLabel>
        {typeof count === 'number' && (
          <ChipCount
            count={count}
            color={color}
            background={selected ? colors.surface : colors.surfaceContainerHighest}
          />
        )}
      </View>
    </TouchableRipple>
  );
}

/**
 * The 40 here and the slop of 4 above and below add up to 48; changing one means changing the
 * other.
 */
const styles = StyleSheet.create({
  chip: { minHeight: 40, borderWidth: 1, justifyContent: 'center' },
  shrinking: { flexShrink: 1 },
  content: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, paddingHorizontal: spacing.lg },
});
