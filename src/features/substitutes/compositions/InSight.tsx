import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { View } from 'react-native';

import { useReveal } from '@/components/layout/useReveal';

interface InSightProps {
  /** Another number asks for it again. */
  wanted: number | false;
  children: ReactNode;
}

/** A part of a form that comes into sight when something in it is missing. */
export function InSight({ wanted, children }: InSightProps) {
  const reveal = useReveal();
  const frame = useRef<View>(null);
  const show = useEffectEvent(() => reveal(frame.current));
  useEffect(() => {
    if (wanted) show();
  }, [wanted]);
  return (
    <View ref={frame} collapsable={false}>
      {children}
    </View>
  );
}
