import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { useMeasured } from '@/components/layout/useMeasured';
import { useBillingPath } from '@/components/motion/BillingPath';
import { FadeInView } from '@/components/motion/FadeInView';
import { HIDDEN } from '@/components/motion/hidden';
import { motion } from '@/theme/motion';
import { maxFontScale, radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface CalloutProps {
  title?: string;
  value?: string;
  caption?: string;
  /** Where the thing that it speaks of is, from the left of the chart. */
  anchorX?: number;
  /** The width of the chart; the callout stays inside. */
  width?: number;
}

const USUAL_WIDTH = 140;

/** The figure under the finger, in a bubble above the chart. */
export function Callout({ title, value, caption, anchorX = 0, width }: CalloutProps) {
  const { colors } = useAppTheme();
  const isBilling = useBillingPath();
  const [ownWidth = USUAL_WIDTH, measure] = useMeasured('width');
  const room = width !== undefined && Number.isFinite(width) ? width : ownWidth;
  const left = Math.max(0, Math.min(room - ownWidth, anchorX - ownWidth / 2));

  return (
    // Moved by a transform: a browser would squeeze a text that begins far to the right.
    <View
      {...HIDDEN}
      onLayout={measure}
      style={[styles.place, { maxWidth: room, transform: [{ translateX: left }] }]}
    >
      <FadeInView
        enabled={!isBilling}
        duration="fast"
        easing={motion.easing.standard}
        from={{ translateY: 0 }}
        style={[styles.box, { backgroundColor: colors.inverseSurface }]}
      >
        {[title, value, caption].map(
          (text, line) =>
            text && (
              <Text
                key={line}
                variant="labelLarge"
                numberOfLines={1}
                maxFontSizeMultiplier={maxFontScale.chart}
                style={[styles.line, { color: colors.inverseOnSurface }]}
              >
                {text}
              </Text>
            ),
        )}
      </FadeInView>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0, pointerEvents: 'none' },
  box: { borderRadius: radius.sm, paddingHorizontal: spacing.md, paddingVertical: spacing.sm },
  line: { fontVariant: ['tabular-nums'] },
});
