import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';

import { motion, timing } from '@/theme/motion';

import { useBillingPath } from '../motion/BillingPath';
import { HIDDEN } from '../motion/hidden';
import { useReducedMotion } from '../motion/useMotion';

interface DetailLayer {
  key: string;
  content: ReactNode;
}

interface Layers {
  current?: DetailLayer;
  /** The record shown before, while it fades. */
  leaving?: DetailLayer;
  /** Whether the detail has shown anything else before. */
  hasChanged?: boolean;
  isHidden?: boolean;
}

interface LayerOptions {
  isShown: boolean;
  fades: boolean;
}

/**
 * The content of the detail pane. A pane that has no room for a while keeps it, with all that was typed
 * there.
 */
export function useDetailLayers(next: DetailLayer, { isShown, fades }: LayerOptions) {
  const [known, setKnown] = useState<Layers>({});
  const layers = isShown ? follow(known, next, fades) : hide(known);
  if (layers !== known) setKnown(layers);

  const removeLeaving = (key: string) =>
    setKnown((latest) => (latest.leaving?.key === key ? { ...latest, leaving: undefined } : latest));
  return { ...layers, removeLeaving };
}

function follow(known: Layers, next: DetailLayer, fades: boolean): Layers {
  const { current, leaving, hasChanged, isHidden } = known;
  if (current?.key !== next.key) {
    return {
      current: next,
      leaving: fades && !isHidden ? current : undefined,
      hasChanged: current !== undefined,
    };
  }
  if (current.content === next.content && !isHidden) return known;
  return { current: next, leaving, hasChanged };
}

function hide(known: Layers): Layers {
  if (known.isHidden || !known.current) return known;
  return { current: known.current, hasChanged: known.hasChanged, isHidden: true };
}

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
