/*
 * Draws a settings row that acts as one switch, with an optional icon, description and divider.
 * The row keeps no value of its own: a press or the space key runs flip, which reports the
 * opposite of the value passed in, and the mark moves once the caller passes the new value back.
 * The SwitchMark at its end is only a picture, so role, state and spoken label sit on the row. On
 * a crowded layout the description leaves its place under the label for a line of its own.
 */
import { Animated, StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { pressOnSpace, spoken } from '@/platform/controls';
import { animateLayout } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { LEADING_WIDTH, RowDivider } from '../lists/RowDivider';
import { HIDDEN } from '../motion/hidden';
import { useReducedMotion } from '../motion/useMotion';
import { useMovingValue } from '../motion/useMovingValue';

interface SwitchRowProps {
  label: string;
  description?: string;
  /**
   * Has to be updated by the caller after onValueChange; until then each further press reports the
   * same new value again.
   */
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  icon?: string;
  iconTone?: ToneName;
  divider?: boolean;
  testID?: string;
}

/** A setting that is on or off. The whole row switches it. */
export function SwitchRow({
  label,
  description,
  value,
  onValueChange,
  disabled = false,
  icon,
  iconTone = 'slate',
  divider = false,
  testID,
}: SwitchRowProps) {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  const isCrowded = useCrowded();
  // Made once and placed in one of two spots. Normally it stands under the label. When crowded it
  // comes after the switch, where its full width in a wrapping row pushes it onto the next line.
  const about = description && (
    <Text variant="bodyMedium" style={[isCrowded && styles.below, { color: colors.onSurfaceVariant }]}>
      {description}
    </Text>
  );

  /** What a form shows often depends on its switches. */
  function flip() {
    // Asked for before the change is reported, so that it is in place when the form lays itself
    // out anew.
    animateLayout('normal', { reduced });
    onValueChange(!value);
  }

  return (
    <>
      <TouchableRipple
        borderless
        role="switch"
        aria-checked={value}
        {...spoken({ label, hint: description })}
        rippleColor={colors.pressedOverlay}
        disabled={disabled}
        onPress={flip}
        {...pressOnSpace(disabled ? undefined : flip)}
        style={styles.press}
      >
        <View style={[styles.row, description ? styles.tall : styles.low, isCrowded && styles.wrapping]}>
          {icon && <IconBadge icon={icon} tone={iconTone} />}
          <View style={styles.texts}>
            <Text
              variant="bodyLarge"
              style={{ color: disabled ? colors.onSurfaceDisabled : colors.onSurface }}
            >
              {label}
            </Text>
            {!isCrowded && about}
          </View>
          <SwitchMark isOn={value} disabled={disabled} testID={testID} />
          {isCrowded && about}
        </View>
      </TouchableRipple>
      {divider && <RowDivider inset={icon ? LEADING_WIDTH : 0} />}
    </>
  );
}

interface SwitchMarkProps {
  isOn: boolean;
  disabled: boolean;
  testID?: string;
}

/**
 * The sizes depend on each other: the thumb of 24 in a track of 32 leaves (32 - 24) / 2 = 4 on
 * each side.
 */
const WIDTH = 52;
const HEIGHT = 32;
const THUMB = 24;
const INSET = (HEIGHT - THUMB) / 2;
/** The size of the thumb while the switch is off, as a part of its full size. */
const SMALL = 2 / 3;

/** Draws a switch; what it stands in is the control. */
function SwitchMark({ isOn, disabled, testID }: SwitchMarkProps) {
  const { colors } = useAppTheme();
  // The target is 1 for on and 0 for off. Position and scale are both read from this one value, so
  // they can't drift apart.
  const shift = useMovingValue(isOn ? 1 : 0, { duration: 'fast' });
  const between = (off: number, on: number) =>
    shift.interpolate({ inputRange: [0, 1], outputRange: [off, on] });

  const border = disabled ? colors.outlineVariant : colors.outline;
  const fill = disabled ? colors.surfaceDisabled : colors.primary;
  // The thumb takes its colour from isOn and disabled alone, so it switches colour at once while
  // it is still sliding.
  const thumbOff = disabled ? colors.onSurfaceDisabled : colors.outline;
  const thumbOn = disabled ? colors.surface : colors.onPrimary;

  return (
    <View
      {...HIDDEN}
      style={[
        styles.track,
        {
          backgroundColor: isOn ? fill : colors.surfaceContainerHighest,
          borderColor: isOn ? 'transparent' : border,
        },
      ]}
      testID={testID}
    >
      <Animated.View
        style={[
          styles.thumb,
          { backgroundColor: isOn ? thumbOn : thumbOff },
          { transform: [{ translateX: between(0, WIDTH - HEIGHT) }, { scale: between(SMALL, 1) }] },
        ]}
      >
        {isOn && (
          <SilentIcon icon="check" size={16} color={disabled ? colors.onSurfaceDisabled : colors.primary} />
        )}
      </Animated.View>
    </View>
  );
}

/**
 * The thumb is placed from the inner edge of the border, so its top and left are 4 - 2 = 2. The
 * border stays this wide when it turns transparent, or the thumb would jump.
 */
const BORDER = 2;

const styles = StyleSheet.create({
  /** What lights up under the pointer reaches a little beyond the texts. */
  press: { marginHorizontal: -spacing.sm, borderRadius: radius.control },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, padding: spacing.sm },
  tall: { minHeight: 72 },
  low: { minHeight: 56 },
  wrapping: { flexWrap: 'wrap', rowGap: 0 },
  below: { width: '100%' },
  texts: { flex: 1 },
  track: { width: WIDTH, height: HEIGHT, borderWidth: BORDER, borderRadius: radius.pill },
  thumb: {
    position: 'absolute',
    top: INSET - BORDER,
    left: INSET - BORDER,
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
