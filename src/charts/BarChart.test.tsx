/*
 * Tests the bar chart through what users meet: the spoken summary, the touches, the screen
 * reader's steps and the lying form. Most cases share one short week of figures and render inside
 * the app's providers.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';

import { renderInApp } from '@/testing/renderInApp';

import { BarChart } from './BarChart';

/**
 * Mixes a number, a zero without a caption and a value given as a string, so the tests cover each
 * form. The highlighted bar is also the last.
 */
const WEEK = [
  { key: 'sat', label: 'Sat', title: 'Sat 10 Oct', value: 4508.07, caption: '10 bills' },
  { key: 'sun', label: 'Sun', title: 'Sun 11 Oct', value: 0 },
  {
    key: 'today',
    label: 'Today',
    title: 'Tue 13 Oct',
    value: '1910.65',
    caption: '4 bills',
    highlight: true,
  },
];

// Takes back the screen reader spy, so later tests do not run as if a reader were on.
afterEach(() => jest.restoreAllMocks());

function touchAt(x: number) {
  return { nativeEvent: { locationX: x } };
}

test('bars are read as one picture that tells their range and the highest', async () => {
  await renderInApp(<BarChart data={WEEK} valueType="inr" />);
  expect(
    screen.getByRole('img', {
      name: '3 bars, from Sat 10 Oct to Tue 13 Oct. Highest Sat 10 Oct, ₹4,508.07.',
    }),
  ).toBeOnTheScreen();
});

test('a finger moves from bar to bar, and the last one stays for a moment', async () => {
  const onSelect = jest.fn();
  await renderInApp(<BarChart data={WEEK} valueType="inr" onSelect={onSelect} testID="sales" />);
  // No real layout happens in tests, so the width must be sent by hand before touches can be
  // matched to bars.
  fireEvent(screen.getByTestId('sales'), 'layout', { nativeEvent: { layout: { width: 300, height: 200 } } });
  const plot = screen.getByTestId('sales-plot');
  // The callout is hidden from accessibility, and queries skip such elements unless told
  // otherwise.
  const hidden = { includeHiddenElements: true };

  jest.useFakeTimers();
  // Of a width of 300 for three bars, -20 lies left of the plot and still counts as the first bar,
  // as does 90; 250 and 260 both fall on the last. So four touches give only two selections.
  fireEvent(plot, 'responderGrant', touchAt(-20));
  fireEvent(plot, 'responderMove', touchAt(90));
  fireEvent(plot, 'responderMove', touchAt(250));
  fireEvent(plot, 'responderMove', touchAt(260));
  expect(onSelect.mock.calls).toEqual([['sat'], ['today']]);
  expect(screen.getByText('₹1,910.65', hidden)).toBeOnTheScreen();
  expect(screen.getByText('4 bills', hidden)).toBeOnTheScreen();

  fireEvent(plot, 'responderRelease', touchAt(260));
  // After release the callout is still there at 3900 ms and gone at 4100 ms.
  act(() => jest.advanceTimersByTime(3900));
  expect(screen.getByText('₹1,910.65', hidden)).toBeOnTheScreen();
  act(() => jest.advanceTimersByTime(200));
  expect(screen.queryByText('₹1,910.65', hidden)).toBeNull();
  jest.useRealTimers();
});

test('a screen reader steps through the bars, beginning with the one that stands out', async () => {
  // Must be set before rendering, so the chart finds a reader switched on and offers the slider
  // role.
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(true);
  const onSelect = jest.fn();
  await renderInApp(<BarChart data={WEEK} valueType="inr" onSelect={onSelect} />);
  const bars = await screen.findByRole('slider');
  const step = (actionName: string) =>
    fireEvent(bars, 'accessibilityAction', { nativeEvent: { actionName } });

  expect(bars).toHaveAccessibilityValue({ text: 'Tue 13 Oct, ₹1,910.65, 4 bills' });
  // The highlighted bar is the last, so increment has nowhere to go and reports 'today'; decrement
  // then moves to 'sun'.
  step('increment');
  step('decrement');
  expect(bars).toHaveAccessibilityValue({ text: 'Sun 11 Oct, ₹0.00' });
  expect(onSelect.mock.calls).toEqual([['today'], ['sun']]);
});

test('lying bars show and tell every figure', async () => {
  const limits = [
    { key: 'owner', label: 'Owner', value: 100 },
    { key: 'cashier', label: 'Cashier', value: 0 },
  ];
  await renderInApp(<BarChart orientation="horizontal" valueType="percent" data={limits} />);
  // Lying bars are read out one by one, zero included, in place of a range and a highest.
  expect(screen.getByRole('img', { name: 'Owner 100%, Cashier 0%' })).toBeOnTheScreen();
});
