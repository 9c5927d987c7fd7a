import { useEffect, useImperativeHandle, useRef, type ReactNode, type Ref, type RefObject } from 'react';
import {
  Animated,
  FlatList,
  RefreshControl,
  type FlatListProps,
  type HostInstance,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';

import { ListCell } from '@/platform/ListCell';
import { followScroll, keyboardDismissMode, onScrollEnd, reachByKeyboard } from '@/platform/scrolling';
import { SeenPlaces } from '@/platform/SeenPlaces';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ScrollPosition } from './createScrollPosition';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** What a list screen says about its list; the screen itself sees to scrolling, refreshing and the keyboard. */
export type ScreenList<Item> = Omit<
  FlatListProps<Item>,
  | 'contentContainerStyle'
  | 'keyboardDismissMode'
  | 'keyboardShouldPersistTaps'
  | 'onMomentumScrollEnd'
  | 'onRefresh'
  | 'onScroll'
  | 'onScrollEndDrag'
  | 'refreshControl'
  | 'refreshing'
  | 'scrollEventThrottle'
>;

export interface ScrollOptions<Item> {
  list?: ScreenList<Item>;
  /** Pull to refresh is running. */
  refreshing?: boolean;
  /** Allows pull to refresh. */
  onRefresh?: () => void;
  /** Receives the scroll view, or the list of a list screen. */
  scrollRef?: Ref<ScrollView> | Ref<FlatList<Item>>;
  onScroll?: (event: ScrollEvent) => void;
}

interface ScreenBodyProps<Item> extends ScrollOptions<Item> {
  bodyRef: RefObject<ScrollView | null>;
  position: ScrollPosition;
  columnStyle: StyleProp<ViewStyle>;
  children?: ReactNode;
}

// The type of `Animated.FlatList` expects animated rows.
const AnimatedList = Animated.FlatList as typeof FlatList;

/** Below this speed a finger that lets go leaves the content where it is. */
const RESTING_SPEED = 0.05;

/** The scrolling content of a screen: a scroll view, or a list that draws only the rows around those in sight. */
export function ScreenBody<Item>({
  list,
  refreshing = false,
  onRefresh,
  scrollRef,
  onScroll,
  bodyRef,
  position,
  columnStyle,
  children,
}: ScreenBodyProps<Item>) {
  const { colors } = useAppTheme();
  const listRef = useRef<FlatList<Item>>(null);
  const rows = useRef<View>(null);
  /** A list scrolls by the scroll view inside it. */
  const holdList = (flatList: FlatList<Item> | null) => {
    listRef.current = flatList;
    bodyRef.current = (flatList?.getScrollResponder() ?? null) as ScrollView | null;
    const scroller = bodyRef.current?.getNativeScrollRef() as HostInstance | null | undefined;
    rows.current = (scroller?.firstElementChild ?? null) as View | null;
  };
  useImperativeHandle<unknown, unknown>(scrollRef as Ref<unknown>, () => listRef.current ?? bodyRef.current, [
    bodyRef,
  ]);
  useEffect(() => position.begin(), [position]);
  useEffect(() => onScrollEnd(scrolledIn(listRef, bodyRef), position.restHere), [bodyRef, position]);

  const wiring = {
    onScroll: followScroll(position.animated, position.fadesEnd, (event) => {
      position.move(event.nativeEvent.contentOffset.y);
      onScroll?.(event);
    }),
    scrollEventThrottle: 16,
    onMomentumScrollEnd: ({ nativeEvent }: ScrollEvent) => position.rest(nativeEvent.contentOffset.y),
    onScrollEndDrag: ({ nativeEvent }: ScrollEvent) => {
      if (Math.abs(nativeEvent.velocity?.y ?? 0) < RESTING_SPEED) position.rest(nativeEvent.contentOffset.y);
    },
    onLayout: (event: LayoutChangeEvent) => {
      position.measureBody(event.nativeEvent.layout.height);
      list?.onLayout?.(event);
    },
    onContentSizeChange: (width: number, height: number) => {
      position.measureContent(height);
      reachByKeyboard(scrolledIn(listRef, bodyRef));
      list?.onContentSizeChange?.(width, height);
    },
    keyboardShouldPersistTaps: 'handled',
    keyboardDismissMode,
    refreshControl: onRefresh && (
      <RefreshControl
        refreshing={refreshing}
        onRefresh={onRefresh}
        colors={[colors.primary]}
        progressBackgroundColor={colors.surface}
      />
    ),
    contentContainerStyle: columnStyle,
  } as const;

  if (!list) {
    return (
      <Animated.ScrollView ref={bodyRef} {...wiring}>
        {children}
      </Animated.ScrollView>
    );
  }
  return (
    <>
      <SeenPlaces of={rows} order={orderOf(list)} />
      <AnimatedList
        initialNumToRender={12}
        maxToRenderPerBatch={8}
        windowSize={7}
        CellRendererComponent={ListCell}
        removeClippedSubviews
        {...list}
        {...wiring}
        ref={holdList}
      />
    </>
  );
}

function orderOf<Item>({ data, keyExtractor = (_item, index) => String(index) }: ScreenList<Item>): string {
  return Array.from(data ?? [], keyExtractor).join();
}

/** What the platform scrolls. */
function scrolledIn<Item>(
  list: RefObject<FlatList<Item> | null>,
  body: RefObject<ScrollView | null>,
): unknown {
  return (list.current ?? body.current)?.getNativeScrollRef();
}
