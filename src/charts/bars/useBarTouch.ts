import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

import type { BarDatum } from './bar';
import { nearestIndex } from './barLayout';

/** Follows a finger over the bars. The bar that it touched last stays chosen for a while after it has gone. */
export function useBarTouch(data: readonly BarDatum[], slot: number, onSelect?: (key: string) => void) {
  const { calloutMs } = useAppTheme().app.chart;
  const [touchedKey, setTouchedKey] = useState<string>();
  // Several moves can come before the next drawing, and each bar is reported once.
  const reported = useRef<string>(undefined);
  const hiding = useRef<ReturnType<typeof setTimeout>>(undefined);

  const choose = (key: string | undefined) => {
    if (key === reported.current) return;
    reported.current = key;
    setTouchedKey(key);
    if (key !== undefined) onSelect?.(key);
  };

  const follow = ({ nativeEvent }: GestureResponderEvent) => {
    clearTimeout(hiding.current);
    choose(data[nearestIndex(nativeEvent.locationX, slot, data.length)]?.key);
  };

  const letGo = () => {
    clearTimeout(hiding.current);
    hiding.current = setTimeout(() => choose(undefined), calloutMs);
  };

  useEffect(() => () => clearTimeout(hiding.current), []);

  return {
    touchedIndex: data.findIndex(({ key }) => key === touchedKey),
    touchHandlers: {
      onStartShouldSetResponder: () => true,
      onResponderGrant: follow,
      onResponderMove: follow,
      onResponderRelease: letGo,
      onResponderTerminate: letGo,
    },
  };
}
