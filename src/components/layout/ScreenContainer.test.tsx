/*
 * Sends scroll and layout events to a phone-sized screen and checks what follows them: the folded
 * button, the measured footer and the compact header. Nothing is laid out in a test, so each
 * height that counts has to be sent as an event first.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, type ReactElement } from 'react';
import { Text, type FlatList } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { setWindow } from '@/testing/setWindow';
import { lightTheme } from '@/theme/theme';

import { ScreenContainer } from './ScreenContainer';
import { useScreenLayout } from './useScreenLayout';

const show = (element: ReactElement) => render(<PaperProvider theme={lightTheme}>{element}</PaperProvider>);

beforeEach(() => setWindow({ width: 360, height: 800 }));

/**
 * Sends a scroll and then its end, as a finger's swipe would: the first moves the screen's scroll
 * position, the second lets it rest. An event sent to a text goes up to the nearest parent that
 * handles it, so any element in the body will do.
 */
function scrollTo(body: ReturnType<typeof screen.getByTestId>, y: number) {
  const nativeEvent = {
    contentOffset: { x: 0, y },
    contentSize: { width: 360, height: 2000 },
    layoutMeasurement: { width: 360, height: 600 },
  };
  fireEvent.scroll(body, { nativeEvent });
  fireEvent(body, 'momentumScrollEnd', { nativeEvent });
}

function LayoutFacts() {
  const { fabCollapsed, footerHeight } = useScreenLayout();
  return <Text>{`folded ${fabCollapsed}, above ${footerHeight}`}</Text>;
}

const medicines = {
  testID: 'list',
  data: ['Crocin', 'Dolo'],
  keyExtractor: (name: string) => name,
};

it('draws no row again when the button folds, the footer is measured or the list rests', () => {
  const drawn = jest.fn();
  const listRef = createRef<FlatList<string>>();
  const renderItem = ({ item }: { item: string }) => {
    drawn(item);
    return <Text>{item}</Text>;
  };
  show(
    <ScreenContainer
      list={{ ...medicines, renderItem }}
      scrollRef={listRef}
      fab={<LayoutFacts />}
      footer={<Text>Total</Text>}
    />,
  );
  // `scrollToIndex` belongs to the list and not to the scroll view inside it, so this shows which
  // of them the ref received.
  expect(listRef.current?.scrollToIndex).toBeDefined();
  // Forgets the first drawing of the rows, so that only drawings caused by the events below are
  // counted.
  drawn.mockClear();

  fireEvent(screen.getByText('Total'), 'layout', { nativeEvent: { layout: { width: 360, height: 72 } } });
  scrollTo(screen.getByTestId('list'), 300);

  expect(screen.getByText('folded true, above 72')).toBeOnTheScreen();
  expect(drawn).not.toHaveBeenCalled();
});

it('lets the compact header stand in once the scrolling one has gone', () => {
  const onScroll = jest.fn();
  const header = <Text>Sunday, 4 October</Text>;
  const compactHeader = <Text>Today</Text>;
  show(
    <ScreenContainer {...{ header, compactHeader, onScroll }} headerScrolls>
      <Text>Sales</Text>
    </ScreenContainer>,
  );
  // Reaches the view around the scrolling header, which passes the height on to the scroll
  // position.
  fireEvent(screen.getByText('Sunday, 4 October'), 'layout', { nativeEvent: { layout: { height: 120 } } });

  const showsCompactHeaderAt = (offset: number) => {
    scrollTo(screen.getByText('Sales'), offset);
    return screen.queryByText('Today') !== null;
  };
  // With a header of 120 the change lies between 88 and 89. The second 88 comes after 300 and
  // shows that scrolling back takes the compact header away again.
  expect([88, 89, 300, 88].map(showsCompactHeaderAt)).toEqual([false, true, true, false]);
  // Four offsets give four calls: the end of a scroll isn't reported to `onScroll`.
  expect(onScroll).toHaveBeenCalledTimes(4);
});

it('keeps the header in its place above a list', () => {
  show(
    <ScreenContainer
      header={<Text>Medicines</Text>}
      compactHeader={<Text>Medicines, in short</Text>}
      headerScrolls
      list={{ ...medicines, renderItem: ({ item }) => <Text>{item}</Text> }}
    />,
  );
  // At this offset a scrolling header of a scroll view would have given way; above a list
  // `headerScrolls` has no such effect.
  scrollTo(screen.getByTestId('list'), 300);
  expect(screen.getByText('Medicines')).toBeOnTheScreen();
  expect(screen.queryByText('Medicines, in short')).toBeNull();
});
