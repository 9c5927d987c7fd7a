/*
 * Draws a row of dots joined by lines, filled up to the current step, with a label under each dot.
 * The current key is turned into a position, and that position decides every dot, line and label
 * colour as well as the spoken sentence. The measured width goes into the scale limit for the
 * labels. For a screen reader the whole row is a single image with one label, and its parts are
 * hidden.
 */
import { Animated, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { estimateTextWidth } from '@/format/fitText';
import { useT } from '@/i18n/useLanguage';
import { motion } from '@/theme/motion';
import { maxFontScale } from '@/theme/tokens';
import { typeScale } from '@/theme/typeScale';
import { useAppTheme } from '@/theme/useAppTheme';

import { toneColors, type StatusTone } from '../display/statusTone';
import { Text } from '../display/Text';
import { useLayoutWidth } from '../layout/useMeasured';
import { HIDDEN } from '../motion/hidden';
import { useMovingValue } from '../motion/useMovingValue';

interface Step<Key extends string> {
  /**
   * Must be unique among the steps: it serves as the React key, and the first match gives the
   * position.
   */
  key: Key;
  label: string;
}

interface StatusStepperProps<Key extends string> {
  steps?: readonly Step<Key>[];
  current?: Key;
  tone?: StatusTone;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** How far a record has come on its way through fixed steps. */
export function StatusStepper<Key extends string>({
  steps = [],
  current,
  tone = 'primary',
  style,
  testID,
}: StatusStepperProps<Key>) {
  const t = useT();
  const { colors } = useAppTheme();
  const [width, measure] = useLayoutWidth();
  const { main: fill, container } = toneColors(colors, tone, 'primary');
  // Drawn as a border of 4 on the current dot of 20, which leaves a filled core of 12, the size of
  // the other dots.
  const ring = tone === 'neutral' ? colors.surfaceVariant : container;

  // findIndex gives -1 for an unknown or missing key, which is raised to 0, the first step. 'Sent'
  // as the second of four has position 1 and is spoken as step 2 of 4.
  const position = Math.max(
    0,
    steps.findIndex(({ key }) => key === current),
  );
  const labelScale = largestScale(steps, width / steps.length);
  // Undefined when there are no steps, in which case no spoken label is set.
  const currentLabel = steps[position]?.label;
  const spoken =
    currentLabel === undefined
      ? undefined
      : t('common.form.stepOf', { label: currentLabel, step: position + 1, total: steps.length });

  // Each line between two dots is made of two halves, one owned by each neighbour. With position
  // 1, the right half of step 0 and the left half of step 1 are filled, and the right half of step
  // 1 is not. The outer ends get empty halves, which keep the first and last dots centred over
  // their labels.
  return (
    <View accessible role="img" aria-label={spoken} onLayout={measure} style={style} testID={testID}>
      <View {...HIDDEN} style={styles.row}>
        {steps.map(({ key, label }, index) => (
          <View key={key} style={styles.step}>
            <View style={styles.dotRow}>
              {index > 0 ? (
                <Connector isReached={index <= position} fill={fill} />
              ) : (
                <View style={styles.half} />
              )}
              <View style={styles.dotBox}>
                <View
                  style={[
                    styles.dot,
                    { backgroundColor: index > position ? colors.surface : fill },
                    index > position && { borderWidth: 2, borderColor: colors.outline },
                    index === position && [styles.currentDot, { borderColor: ring }],
                  ]}
                />
              </View>
              {index < steps.length - 1 ? (
                <Connector isReached={index < position} fill={fill} />
              ) : (
                <View style={styles.half} />
              )}
            </View>
            <Text
              variant="labelMedium"
              numberOfLines={2}
              maxFontSizeMultiplier={labelScale}
              style={[
                styles.label,
                { color: index === position ? colors.onSurface : colors.onSurfaceVariant },
              ]}
            >
              {label}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/** How far the labels follow the system's text size: as long as their words stay whole. */
function largestScale(steps: readonly Step<string>[], stepWidth: number): number {
  // Split at spaces because a label may wrap between words onto its second line; only a single
  // word too long for the column would be broken.
  const words = steps.flatMap(({ label }) => label.split(' '));
  const longest = Math.max(...words.map((text) => estimateTextWidth({ text, fontSize: LABEL_FONT_SIZE })));
  // A step 80 wide leaves 76 for text. If the longest word is estimated at 60, labels may grow to
  // about 1.27 times, unless the chip limit is lower. At 90 the quotient is about 0.84 and is
  // raised to 1, so the limit never falls below the normal size.
  return Math.max(1, Math.min(maxFontScale.chip, (stepWidth - 2 * LABEL_INSET) / longest));
}

/** Half of the way between two steps; it fills as the later one is reached. */
function Connector({ isReached, fill }: { isReached: boolean; fill: string }) {
  const { colors } = useAppTheme();
  // The bar is scaled, not resized, and its transform origin at the left makes it fill from the
  // earlier step towards the later one.
  const scaleX = useMovingValue(isReached ? 1 : 0, { easing: motion.easing.emphasizedDecelerate });
  return (
    <View style={[styles.half, styles.track, { backgroundColor: colors.outlineVariant }]}>
      <Animated.View style={[styles.progress, { backgroundColor: fill, transform: [{ scaleX }] }]} />
    </View>
  );
}

/**
 * Row height, width of each dot's box and side of the current dot. As the box is always this wide,
 * the lines keep their length when a dot becomes the current one.
 */
const DOT_ROW = 20;
const LABEL_INSET = 2;
/**
 * Must belong to the same variant as the labels drawn above, or the estimated word widths won't
 * match them.
 */
const LABEL_FONT_SIZE = typeScale.labelMedium.fontSize;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  step: { flex: 1, gap: 6 },
  dotRow: { flexDirection: 'row', alignItems: 'center', height: DOT_ROW },
  half: { flex: 1 },
  track: { height: 2 },
  progress: { height: 2, transformOrigin: 'left' },
  dotBox: { width: DOT_ROW, alignItems: 'center' },
  dot: { width: 12, height: 12, borderRadius: 6 },
  currentDot: { width: DOT_ROW, height: DOT_ROW, borderRadius: DOT_ROW / 2, borderWidth: 4 },
  label: { paddingHorizontal: LABEL_INSET, textAlign: 'center' },
});
