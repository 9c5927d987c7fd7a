/*
 * Draws three dots whose opacity runs as a wave, or a line of text where reduced motion is wanted.
 * One animated value is shared by the dots, and `opacityOf` maps it to a shifted course for each.
 */
import { useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { useFocusLoop } from '@/components/motion/LoopRegistry';
import { useReducedMotion } from '@/components/motion/useMotion';
import { useT } from '@/i18n/useLanguage';
import { timing } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

/** How a dot's opacity goes up and down, a quarter of a round after the other. Each dot is a quarter behind. */
const WAVE = [0.35, 0.675, 1, 0.675];
/**
 * A full round; a quarter, the lag between neighbouring dots, takes 160 ms.
 */
const ROUND_MS = 640;
const DOTS = [0, 1, 2];

/** The assistant is writing. */
export function TypingDots() {
  const t = useT();
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // Held in state for its lazy initializer: the same value has to survive all renders, or the wave
  // would start over.
  const [round] = useState(() => new Animated.Value(0));
  // Linear easing keeps the speed even across the point where the loop restarts.
  const isRunning = useFocusLoop(
    () => Animated.loop(timing(round, 1, { duration: ROUND_MS, easing: Easing.linear })),
    [],
    { priority: 'activity' },
  );

  // For dot 2 the indexes are 2, 3, 0, 1, 2, giving 1, 0.675, 0.35, 0.675, 1. First and last agree
  // for every dot, so the restart can't be seen.
  const opacityOf = (dot: number) =>
    round.interpolate({
      inputRange: [0, 0.25, 0.5, 0.75, 1],
      outputRange: [0, 1, 2, 3, 4].map((step) => WAVE[(step + WAVE.length - dot) % WAVE.length] as number),
    });

  return (
    <View accessible aria-live="polite" aria-label={t('ai.assistant.writing')} style={styles.dots}>
      {reduced ? (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('ai.assistant.thinking')}
        </Text>
      ) : (
        DOTS.map((dot) => (
          <Animated.View
            key={dot}
            style={[
              styles.dot,
              { backgroundColor: colors.onSurfaceVariant },
              isRunning && { opacity: opacityOf(dot) },
            ]}
          />
        ))
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  dots: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 24 },
  dot: { width: 8, height: 8, borderRadius: radius.pill, opacity: 0.6 },
});
