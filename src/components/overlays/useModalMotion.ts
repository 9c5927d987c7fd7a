import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated } from 'react-native';

import { focusElement, type FocusTarget } from '@/platform/accessibility';
import { motion, timing } from '@/theme/motion';

import type { Presentation } from './modalFrame';
import { useBillingPath } from '../motion/useBillingPath';
import { useReducedMotion } from '../motion/useMotion';

interface ModalMotionOptions {
  presentation: Presentation;
  visible: boolean;
  /** Nothing moves before there is something to see. */
  isDrawn: boolean;
  title: FocusTarget;
  opener?: FocusTarget;
}

/** How far below its place a sheet starts and ends. */
const SLIDE = 24;

const TIMES = {
  dialog: { opening: motion.duration.normal, closing: motion.duration.normal },
  sheet: { opening: motion.duration.sheet, closing: 200 },
  sheetInHaste: { opening: motion.duration.fast, closing: motion.duration.fast },
};

/**
 * Slides a sheet in and out. When a dialog or sheet has come, the screen reader goes to its title, and when
 * it has gone, back to what opened it.
 */
export function useModalMotion({
  presentation,
  visible,
  isDrawn,
  title,
  opener,
}: ModalMotionOptions): Animated.Value {
  const reduced = useReducedMotion();
  const isInHaste = useBillingPath();
  const [offset] = useState(() => new Animated.Value(reduced ? 0 : SLIDE));
  const owesFocus = useRef(false);

  const slide = useEffectEvent(() => {
    const times = TIMES[presentation === 'sheet' && isInHaste ? 'sheetInHaste' : presentation];
    return visible
      ? timing(offset, 0, {
          duration: times.opening,
          easing: motion.easing.emphasizedDecelerate,
          reduced,
        })
      : timing(offset, reduced ? 0 : SLIDE, {
          duration: times.closing,
          easing: motion.easing.emphasizedAccelerate,
          reduced,
        });
  });
  const moveFocus = useEffectEvent(() => {
    owesFocus.current = false;
    focusElement(visible ? title : opener);
  });

  useEffect(() => {
    if (!isDrawn) return;
    let nextFrame: number | undefined;
    owesFocus.current = !visible;
    const running = slide();
    running.start(({ finished }) => {
      if (finished) nextFrame = requestAnimationFrame(() => moveFocus());
    });
    return () => {
      running.stop();
      if (nextFrame !== undefined) cancelAnimationFrame(nextFrame);
    };
  }, [visible, isDrawn]);

  const settleDebt = useEffectEvent(() => {
    if (owesFocus.current) moveFocus();
  });
  useEffect(() => () => settleDebt(), [isDrawn]);

  return offset;
}
