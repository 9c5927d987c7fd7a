import { Animated, StyleSheet } from 'react-native';

import { motion } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { HIDDEN } from '../motion/hidden';
import { usePulse } from '../motion/useMovingValue';

interface FlashOverlayProps {
  /** Flashes when it changes, except to null or undefined. */
  flashKey: unknown;
  /** Flashes when first shown, too. */
  onMount?: boolean;
  /** Corner radius of what it covers. */
  radius?: number;
  /** On a dark card: the colour of its texts, and fainter. */
  onHero?: boolean;
}

/** Lights up the row or card that it stands in, to point at something just added or changed. */
export function FlashOverlay({ flashKey, onMount, radius = 0, onHero = false }: FlashOverlayProps) {
  const { colors } = useAppTheme();
  const opacity = usePulse(flashKey, {
    from: onHero ? 0.18 : 0.35,
    to: 0,
    duration: 'flash',
    easing: motion.easing.decelerate,
    onMount,
    enabled: flashKey !== null && flashKey !== undefined,
  });
  return (
    <Animated.View
      {...HIDDEN}
      style={[
        styles.overlay,
        { opacity, borderRadius: radius, backgroundColor: onHero ? colors.onHero : colors.primaryContainer },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
