import { Animated, StyleSheet, View } from 'react-native';

import { lettersInLine } from '@/format/fitText';
import { maxFontScale, spacing } from '@/theme/tokens';

import { Text } from '../display/Text';
import { HIDDEN } from '../motion/hidden';
import { useMovingValue } from '../motion/useMovingValue';

interface FloatingLabelProps {
  children: string;
  /** Whether the label is on the outline, out of the way of what is typed. */
  isUp: boolean;
  color: string;
  /** The field's own background, which opens the outline behind the label. */
  background: string;
  /** The height of the box in whose middle the label rests. */
  height: number;
  /** Whether something stands at the end of the field. On the outline the label may reach above it. */
  hasEnd: boolean;
}

/** Shrinks the label from 16 to 12. */
const SMALL = 0.75;
const OUTLINE = 2;
/**
 * The height of the strip behind the label: drawn small, it covers the outline also where both were rounded to
 * different pixels.
 */
const GAP = 6;

/** Says what goes into an outlined field: in its middle while it is empty, else on the outline. */
export function FloatingLabel({ children, isUp, color, background, height, hasEnd }: FloatingLabelProps) {
  const rise = useMovingValue(isUp ? 1 : 0, { duration: 'fast' });
  const between = (resting: number, up: number) =>
    rise.interpolate({ inputRange: [0, 1], outputRange: [resting, up] });

  return (
    <View {...HIDDEN} style={[styles.line, { height }, isUp && hasEnd && styles.aboveEnd]}>
      <Animated.View
        style={[
          styles.room,
          isUp && styles.up,
          { transform: [{ translateY: between(0, (OUTLINE - height) / 2) }, { scale: between(1, SMALL) }] },
        ]}
      >
        <View style={styles.label}>
          <View style={[styles.gap, { backgroundColor: background }]} />
          <Text
            variant="bodyLarge"
            numberOfLines={1}
            maxFontSizeMultiplier={maxFontScale.chip}
            style={{ color }}
          >
            {children}
          </Text>
        </View>
      </Animated.View>
    </View>
  );
}

/** Letters of a label that a phone shows whole where text is typed. */
const LONGEST_AT_REST = 30;
/** Letters of a label that a phone shows whole beside a unit or a button. */
const LONGEST_BEFORE_END = 22;

/** Whether a label has no room where text is typed: it then always stands on the outline, in small. */
export function isLongLabel(label: string | undefined, hasEnd: boolean): boolean {
  return lettersInLine(label).length > (hasEnd ? LONGEST_BEFORE_END : LONGEST_AT_REST);
}

const styles = StyleSheet.create({
  line: {
    position: 'absolute',
    top: 0,
    left: spacing.md,
    right: spacing.md,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  aboveEnd: { right: -spacing.lg },
  room: { width: '100%', alignItems: 'flex-start', transformOrigin: 'left' },
  /** Shrunk, it is as wide as the field again. */
  up: { width: `${100 / SMALL}%` },
  label: { maxWidth: '100%', paddingHorizontal: spacing.xs },
  gap: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: '50%',
    height: GAP,
    marginTop: -GAP / 2,
  },
});
