/*
 * Answers whether motion is reduced, from the nearest provider or else from the theme's own
 * settings.
 */
import { createContext, use } from 'react';

import { motionConfig, motionState } from '@/theme/motion';

interface MotionPreference {
  /** Motion is reduced here. */
  reduced: boolean;
  /** The system asks for reduced motion. */
  systemReduced: boolean;
}

export const MotionContext = createContext<MotionPreference | null>(null);

export function useMotion(): MotionPreference {
  const preference = use(MotionContext);
  // Without a provider, either theme flag is enough to reduce motion.
  return preference ?? { reduced: motionConfig.forceReduced || motionState.reduced, systemReduced: false };
}

export function useReducedMotion(): boolean {
  return useMotion().reduced;
}
