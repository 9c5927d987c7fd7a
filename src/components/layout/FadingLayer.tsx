/*
 * Fades one layer of a stack in or out, driven by isLeaving, and tells its owner when it may be
 * unmounted. A leaving layer stays mounted until its fade has ended, but no longer takes touches.
 */
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { motion, timing } from '@/theme/motion';

import { HIDDEN } from '../motion/hidden';
import { useBillingPath } from '../motion/useBillingPath';
import { useReducedMotion } from '../motion/useMotion';

interface FadingLayerProps {
  /** Read once, when first shown. */
  fadesIn: boolean;
  isLeaving: boolean;
  onGone: () => void;
  children: ReactNode;
}

/** Fills its frame, comes in over the layer that it replaces and fades away under the next one. */
export function FadingLayer({ fadesIn, isLeaving, onGone, children }: FadingLayerProps) {
  const reduced = useReducedMotion();
  const isBilling = useBillingPath();
  // With reduced motion the layer starts fully visible. The value lives in state, so renders in
  // between do not restart the fade.
  const [opacity] = useState(() => new Animated.Value(fadesIn && !reduced ? 0 : 1));

  const fade = useEffectEvent(() =>
    isLeaving
      ? timing(opacity, 0, {
          duration: isBilling ? 'press' : 'fast',
          easing: motion.easing.accelerate,
          reduced,
        })
      : timing(opacity, 1, {
          duration: isBilling ? 'fast' : 'normal',
          easing: motion.easing.decelerate,
          reduced,
        }),
  );
  const finish = useEffectEvent(() => {
    if (isLeaving) onGone();
  });

  useEffect(() => {
    const fading = fade();
    // A stopped fade reports finished as false, so a layer called back halfway does not fire
    // onGone. Its next fade goes on from the opacity reached.
    fading.start(({ finished }) => finished && finish());
    return () => fading.stop();
  }, [isLeaving]);

  return (
    <Animated.View
      {...(isLeaving && HIDDEN)}
      style={[StyleSheet.absoluteFill, { opacity }, isLeaving && styles.untouchable]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
