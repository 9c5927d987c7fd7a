import { Children, isValidElement, memo, useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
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
 * The cell of a long list in a browser. The library's own cells find their place by asking every element up
 * to the page, which costs more than drawing a row; this one asks once, for its place in the list. It is
 * drawn again only when its row says something else.
 */
export const ListCell = memo(function ListCell({ onLayout, style, children }: ListCellProps) {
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
}, drawsTheSame);

function drawsTheSame(before: ListCellProps, now: ListCellProps): boolean {
  const rows = Children.toArray(before.children);
  const rowsNow = Children.toArray(now.children);
  return (
    before.onLayout === now.onLayout &&
    before.style === now.style &&
    rows.length === rowsNow.length &&
    rows.every((row, index) => isSameRow(row, rowsNow[index]))
  );
}

function isSameRow(row: ReactNode, rowNow: ReactNode): boolean {
  if (!isValidElement<Record<string, unknown>>(row) || !isValidElement<Record<string, unknown>>(rowNow))
    return row === rowNow;
  return row.type === rowNow.type && row.key === rowNow.key && hasSameValues(row.props, rowNow.props);
}

function hasSameValues(one: Record<string, unknown>, other: Record<string, unknown>): boolean {
  const names = Object.keys(one);
  return (
    names.length === Object.keys(other).length && names.every((name) => Object.is(one[name], other[name]))
  );
}
