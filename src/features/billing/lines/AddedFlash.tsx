/*
 * Fills its parent with a coloured layer that fades in and out when `flashKey` changes. The last
 * key is kept in a ref, so mounting doesn't flash. With reduced motion nothing is animated.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { HIDDEN } from '@/components/motion/hidden';
import { useReducedMotion } from '@/components/motion/useMotion';
import { motion, timing } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

interface AddedFlashProps {
  /** Flashes each time it changes. */
  flashKey: number;
}

const IN_MS = 120;
const OUT_MS = 180;

/** Lights up the line whose product has been added once more. */
export function AddedFlash({ flashKey }: AddedFlashProps) {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(0));
  const shownKey = useRef(flashKey);

  // As an effect event it reads the current motion setting without being a dependency, so changing
  // that setting doesn't stop a running flash.
  const flash = useEffectEvent(() => {
    if (reduced) return;
    opacity.setValue(0);
    return Animated.sequence([
      timing(opacity, 1, { duration: IN_MS }),
      timing(opacity, 0, { duration: OUT_MS, easing: motion.easing.decelerate }),
    ]);
  });

  useEffect(() => {
    if (shownKey.current === flashKey) return;
    shownKey.current = flashKey;
    const flashing = flash();
    flashing?.start();
    // Runs before the next flash and on unmount.
    return () => flashing?.stop();
  }, [flashKey]);

  return (
    <Animated.View
      {...HIDDEN}
      style={[styles.layer, { opacity, backgroundColor: colors.primaryContainer }]}
    />
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
