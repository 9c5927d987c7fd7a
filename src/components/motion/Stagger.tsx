import { Children, isValidElement, useEffect, useState, type ReactNode } from 'react';

import { motion } from '@/theme/motion';

import { useBillingPath } from './BillingPath';
import { FadeInView } from './FadeInView';

interface StaggerProps {
  /** Between one child and the next, in milliseconds. */
  step?: number;
  /** From this position on, all enter together. */
  max?: number;
  enabled?: boolean;
  children: ReactNode;
}

/** Lets the blocks of a screen enter one after another when it opens. */
export function Stagger({ step, max, enabled = true, children }: StaggerProps) {
  const isBilling = useBillingPath();
  const drawing = useFirstDrawing();
  return Children.toArray(children).map((child, position) => (
    <FadeInView
      key={isValidElement(child) ? child.key : position}
      delay={staggerDelay(position, { step, max })}
      enabled={enabled && !isBilling && drawing.isUnderWay}
    >
      {child}
    </FadeInView>
  ));
}

/** The milliseconds until the element at a position, from 0, fades in. After `max` elements the wait grows no more. */
export function staggerDelay(
  position: number,
  { step = motion.stagger, max = motion.staggerMax }: { step?: number; max?: number } = {},
): number {
  return Math.min(position, max) * step;
}

interface FirstDrawing {
  /** Read it while drawing; a later change of it draws nothing again. */
  readonly isUnderWay: boolean;
}

/**
 * Tells the elements that are drawn together when their content first appears from those that join later.
 * Once the first drawing is on screen, it is over for good.
 */
export function useFirstDrawing(isReady = true): FirstDrawing {
  const [drawing] = useState(createDrawing);
  // The elements are drawn in this same pass, so that they must find it begun.
  if (isReady) drawing.begin();

  useEffect(() => {
    if (isReady) drawing.end();
  }, [isReady, drawing]);

  return drawing;
}

function createDrawing() {
  let phase: 'ahead' | 'underWay' | 'over' = 'ahead';
  return {
    get isUnderWay() {
      return phase === 'underWay';
    },
    begin() {
      if (phase === 'ahead') phase = 'underWay';
    },
    end() {
      phase = 'over';
    },
  };
}
