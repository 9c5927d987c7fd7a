import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { View } from 'react-native';

import { useReveal } from './useReveal';

interface ComesIntoSightProps {
  /** Raised each time the content is to be looked at; 0 for never. */
  times: number;
  /** Shows what follows it, too. */
  atTop?: boolean;
  children: ReactNode;
}

/**
 * A part of a long page to which the screen scrolls by itself, since it has just appeared or needs a
 * correction.
 */
export function ComesIntoSight({ times, atTop, children }: ComesIntoSightProps) {
  const reveal = useReveal();
  const frame = useRef<View>(null);
  const show = useEffectEvent(() => reveal(frame.current, { atTop }));
  useEffect(() => {
    if (times > 0) show();
  }, [times]);

  return (
    <View ref={frame} collapsable={false}>
      {children}
    </View>
  );
}
