/*
 * Draws a track with a thumb that slides and grows as the switch goes on. It handles no presses
 * and is spread with HIDDEN, so the control around it has to carry the role and the state. One
 * moving value between 0 and 1 drives both position and size, while the colours change at once
 * with isOn.
 */
import { Animated, StyleSheet, View } from 'react-native';

import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { HIDDEN } from '../motion/hidden';
import { useMovingValue } from '../motion/useMovingValue';

interface SwitchMarkProps {
  isOn: boolean;
  disabled: boolean;
  testID?: string;
}

const WIDTH = 52;
const HEIGHT = 32;
const THUMB = 24;
/**
 * (32 - 24) / 2 = 4, the gap around the full-sized thumb.
 */
const INSET = (HEIGHT - THUMB) / 2;
/** Of the thumb while the switch is off. */
const SMALL = 2 / 3;

/** Draws a switch; what it stands in is the control. */
export function SwitchMark({ isOn, disabled, testID }: SwitchMarkProps) {
  const { colors } = useAppTheme();
  const shift = useMovingValue(isOn ? 1 : 0, { duration: 'fast' });
  // Maps the shared value onto a range. The thumb travels 52 - 32 = 20, which leaves the same gap
  // of 4 at the right end: 52 - 4 - 20 - 24.
  const between = (off: number, on: number) =>
    shift.interpolate({ inputRange: [0, 1], outputRange: [off, on] });

  const border = disabled ? colors.outlineVariant : colors.outline;
  const fill = disabled ? colors.surfaceDisabled : colors.primary;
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
 * An absolute position counts from inside the border, so the styles take it off the inset: 4 - 2 =
 * 2.
 */
const BORDER = 2;

const styles = StyleSheet.create({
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
