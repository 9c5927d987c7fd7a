import { motion } from '@/theme/motion';

/** How long (ms) the element at a position waits when several enter one after another. */
export function staggerDelay(
  position: number,
  { step = motion.stagger, max = motion.staggerMax }: { step?: number; max?: number } = {},
): number {
  return Math.min(position, max) * step;
}
