import { Children, isValidElement, type ReactNode } from 'react';

import { FadeInView } from '../motion/FadeInView';
import { staggerDelay } from '../motion/staggerDelay';
import { useBillingPath } from '../motion/useBillingPath';
import { useFirstDrawing } from '../motion/useFirstDrawing';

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
