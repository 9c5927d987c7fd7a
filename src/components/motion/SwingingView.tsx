import { MovingView, type MovingViewProps } from '@/platform/MovingView';
import { motion } from '@/theme/motion';

import { useLoopSlot } from './useLoopSlot';

/** Swings to another look and back without end, while nothing more important moves on its screen. */
export function SwingingView(view: Omit<MovingViewProps, 'moving' | 'from' | 'easing' | 'repeat'>) {
  return <MovingView {...view} moving={useLoopSlot()} easing={motion.easing.loop} repeat="back" />;
}
