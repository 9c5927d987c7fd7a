/*
 * Works out whether motion is reduced and hands the result down by context. The outermost provider
 * asks the system and listens for changes; nested ones take the system's setting from above and
 * can only add a reduction. An outermost provider without an override also copies the setting to
 * `motionState`, for code that reads it outside the context.
 */
import { use, useEffect, useState, type ReactNode } from 'react';
import { AccessibilityInfo } from 'react-native';

import { motionConfig, motionState } from '@/theme/motion';

import { MotionContext } from './useMotion';

interface MotionProviderProps {
  /** Switches motion off below; it can't bring back what the system has switched off. */
  override?: boolean;
  children: ReactNode;
}

/** Follows the system's wish for reduced motion. */
export function MotionProvider({ override = false, children }: MotionProviderProps) {
  const above = use(MotionContext);
  const ownSetting = useSystemSetting(above === null);
  const systemReduced = above?.systemReduced ?? ownSetting;
  // Joined by "or", so an `override` of false changes nothing and a reduction above holds for
  // everything below.
  const reduced = motionConfig.forceReduced || override || systemReduced || (above?.reduced ?? false);
  // An override may cover just a part of the app, so it must not reach the shared state.
  const keepsAppState = above === null && !override;

  useEffect(() => {
    if (keepsAppState) motionState.reduced = systemReduced;
  }, [keepsAppState, systemReduced]);

  return <MotionContext value={{ reduced, systemReduced }}>{children}</MotionContext>;
}

function useSystemSetting(isRoot: boolean): boolean {
  const [isReduced, setIsReduced] = useState(false);

  useEffect(() => {
    if (!isRoot) return;
    // The promise can't be cancelled, so an answer that comes after the cleanup is dropped by this
    // flag.
    let isShown = true;
    const store = (setting: boolean) => {
      if (isShown) setIsReduced(Boolean(setting));
    };
    // If the question fails, the setting stays as it is: false, unless an event has changed it.
    AccessibilityInfo.isReduceMotionEnabled().then(store, () => undefined);
    const listener = AccessibilityInfo.addEventListener('reduceMotionChanged', store);
    return () => {
      isShown = false;
      listener.remove();
    };
  }, [isRoot]);

  return isReduced;
}
