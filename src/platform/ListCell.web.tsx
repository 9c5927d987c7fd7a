import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import {
  View,
  type LayoutChangeEvent,
  type LayoutRectangle,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

interface ListCellProps {
  onLayout?: (event: LayoutChangeEvent) => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * A list's own cells find their place by asking every element up to the page, which costs more than drawing a
 * row. This one asks once, for its place in the list.
 */
export function ListCell({ onLayout, style, children }: ListCellProps) {
  const cell = useRef<View>(null);
  const report = useEffectEvent((layout: LayoutRectangle) =>
    onLayout?.({ nativeEvent: { layout } } as LayoutChangeEvent),
  );

  useEffect(() => {
    const element: unknown = cell.current;
    if (!(element instanceof HTMLElement)) return;
    let answer: ReturnType<typeof setTimeout>;
    const observer = new ResizeObserver(() => {
      const { offsetLeft: x, offsetTop: y, offsetWidth: width, offsetHeight: height } = element;
      // Told at once, the list would add its next rows before the browser has painted these.
      answer = setTimeout(() => report({ x, y, width, height }));
    });
    observer.observe(element);
    return () => {
      observer.disconnect();
      clearTimeout(answer);
    };
  }, []);

  return (
    <View ref={cell} style={style}>
      {children}
    </View>
  );
}
