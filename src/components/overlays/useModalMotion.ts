/*
 * Drives the opening and closing of a modal from one animated value and hands the screen reader's
 * focus over at the end. A change of visible starts a run towards 1 or 0, and a run that finishes
 * moves the focus one frame later. A ref notes that focus is still owed to the opener, in case the
 * modal is unmounted before that happens.
 */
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
 * Fades a dialog or sheet in and out, and slides a sheet. When it has come, the screen reader goes to its title,
 * and when it has gone, back to what opened it.
 */
export function useModalMotion({ presentation, visible, title, opener }: ModalMotionOptions) {
  const reduced = useReducedMotion();
  const isInHaste = useBillingPath();
  const [opacity] = useState(() => new Animated.Value(0));
  // Derived from opacity, so one animation moves both: at an opacity of 0.5 the offset is 12. The
  // initializer runs once, so a later change of reduced doesn't alter this range.
  const [offset] = useState(() =>
    opacity.interpolate({ inputRange: [0, 1], outputRange: [reduced ? 0 : SLIDE, 0] }),
  );
  const owesFocus = useRef(false);

  // An effect event reads the latest props, so a change of haste or reduced motion doesn't restart
  // a running animation.
  const slide = useEffectEvent(() => {
    const times = TIMES[presentation === 'sheet' && isInHaste ? 'sheetInHaste' : presentation];
    return timing(opacity, visible ? 1 : 0, {
      duration: visible ? times.opening : times.closing,
      easing: visible ? motion.easing.emphasizedDecelerate : motion.easing.emphasizedAccelerate,
      reduced,
    });
  });
  const moveFocus = useEffectEvent(() => {
    owesFocus.current = false;
    focusElement(visible ? title : opener);
  });

  useEffect(() => {
    let nextFrame: number | undefined;
    owesFocus.current = !visible;
    const running = slide();
    running.start(({ finished }) => {
      if (finished) nextFrame = requestAnimationFrame(() => moveFocus());
    });
    // Reversing midway stops the old run, which then reports finished as false and moves no focus.
    return () => {
      running.stop();
      if (nextFrame !== undefined) cancelAnimationFrame(nextFrame);
    };
  }, [visible]);

  const settleDebt = useEffectEvent(() => {
    if (owesFocus.current) moveFocus();
  });
  // The empty dependency list makes this cleanup run on unmount, not at each change of visible.
  useEffect(() => () => settleDebt(), []);

  return { opacity, offset };
}
