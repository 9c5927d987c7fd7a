import { useState } from 'react';

import { motion } from '@/theme/motion';

import { staggerDelay, useFirstDrawing } from '../motion/Stagger';

/** How a row comes in; to be spread into its `FadeInView`. */
interface Entrance {
  readonly enabled: boolean;
  readonly delay: number;
  readonly from?: { translateY: number };
}

type EntranceAt = (position: number) => Entrance;

const AT_ONCE: Entrance = Object.freeze({ enabled: false, delay: 0 });
const IN_PLACE = Object.freeze({ translateY: 0 });

interface EntranceOptions {
  /** Lets the rows rise a little while they fade in. */
  slide?: boolean;
}

/**
 * Lets the first rows of a list enter one after another when its data first arrives. The result stays the
 * same for a position, so that no row is drawn again for it.
 */
export function useListEntrance(isReady: boolean, { slide = false }: EntranceOptions = {}): EntranceAt {
  const drawing = useFirstDrawing(isReady);
  const [fading] = useState(() => entrances(drawing, IN_PLACE));
  const [rising] = useState(() => entrances(drawing));
  return slide ? rising : fading;
}

function entrances(drawing: ReturnType<typeof useFirstDrawing>, from?: Entrance['from']): EntranceAt {
  const first = Array.from({ length: motion.staggerMax }, (_, position) =>
    Object.freeze({
      get enabled() {
        return drawing.isUnderWay;
      },
      delay: staggerDelay(position),
      from,
    }),
  );
  return (position) => first[position] ?? AT_ONCE;
}
