/*
 * Drives the provider through its hook under fake timers, so that a test decides to the
 * millisecond when a toast goes. Toasts are shown and time is moved inside act, then the tests
 * look for words on the screen or, for the toast's place, at its bottom style. The page's text is
 * there to be pressed like any content that the provider wraps.
 */
import { act, fireEvent, renderHook, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Dimensions, StyleSheet, Text } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { SnackbarProvider } from './SnackbarProvider';
import { useSnackbar, type ToastOptions } from './useSnackbar';

// The provider compares Date.now() values as well as setting timeouts; the fake clock moves both
// together.
jest.useFakeTimers();

let show: (message: string, options?: ToastOptions) => void;

// A fresh provider for each test, so no toast and no noted press carries over.
beforeEach(() => {
  const { result } = renderHook(useSnackbar, {
    wrapper: ({ children }) => (
      <PaperProvider theme={lightTheme}>
        <SnackbarProvider>
          <Text>The page</Text>
          {children}
        </SnackbarProvider>
      </PaperProvider>
    ),
  });
  show = (message, options) => act(() => result.current.show(message, options));
});

const pass = (duration: number) => act(() => jest.advanceTimersByTime(duration));

/**
 * The toast's own time must be used up before this is called, as the wait here covers only the
 * fade.
 */
function expectGone(message: string) {
  pass(200); // It fades out first.
  expect(screen.queryByText(message)).toBeNull();
}

// A usable duration wins even over the longer time of an error, 2500 instead of 6000. The -1 is
// not above zero, so the default of 4000 applies.
test.each<[string, ToastOptions, number]>([
  ['a message', {}, 4000],
  ['an error', { tone: 'error' }, 6000],
  ['a message that can be acted on', { tone: 'success', actionLabel: 'Print' }, 6000],
  ['a message with its own time', { tone: 'error', duration: 2500 }, 2500],
  ['a message with an impossible time', { duration: -1 }, 4000],
])('%s stays as long as it takes to read', (_kind, options, duration) => {
  show('Saved', options);
  // One millisecond early it must still stand, and the next one must end it, which pins the time
  // from both sides.
  pass(duration - 1);
  expect(screen.getByText('Saved')).toBeOnTheScreen();
  pass(1);
  expectGone('Saved');
});

test('a newer toast takes the place of the older and has its own time', () => {
  show('Saved', { actionLabel: 'Print' });
  pass(3000);
  show('Sent');
  expect(screen.queryByText('Saved')).toBeNull();
  expect(screen.queryByText('Print')).toBeNull();
  // The older toast would have ended at 6000, which is 3000 into the newer one. Still seeing the
  // newer at 3999 shows that the old timer does nothing to it.
  pass(3999);
  expect(screen.getByText('Sent')).toBeOnTheScreen();
});

test('a tap takes away what only tells something, but not what can be acted on', () => {
  show('Sent');
  fireEvent.press(screen.getByText('Sent'));
  expectGone('Sent');
  show('Saved', { actionLabel: 'Undo' });
  fireEvent.press(screen.getByText('Saved'));
  // As long as a fade takes, so a toast wrongly sent away would be gone by now.
  pass(200);
  expect(screen.getByText('Undo')).toBeOnTheScreen();
});

const goOn = (pageY = 0) =>
  fireEvent(screen.getByText('The page'), 'startShouldSetResponderCapture', { nativeEvent: { pageY } });

test('what only tells something makes way for whoever goes on, once it could be read', () => {
  // Pressed at once, the toast still gets its 1500 ms of reading time, not its full 4000.
  show('Sent');
  goOn();
  pass(1499);
  expect(screen.getByText('Sent')).toBeOnTheScreen();
  pass(1);
  expectGone('Sent');

  for (const options of [{ tone: 'warning' }, { tone: 'error' }, { actionLabel: 'Undo' }] as const) {
    show('Removed', options);
    // The reading time is over by now, so a toast that makes way would go at the press. After 1000
    // more it is at 3000, still short of the 4000 that a warning gets.
    pass(2000);
    goOn();
    pass(1000);
    expect(screen.getByText('Removed')).toBeOnTheScreen();
  }
});

test('a toast leaves in sight what was just pressed at the foot of the page', () => {
  const window = Dimensions.get('window');
  const { height } = window;
  // Climbs from the toast to the nearest ancestor whose style has a bottom, since the place is set
  // on a wrapper.
  const place = (view = screen.getByTestId('toast')): number =>
    StyleSheet.flatten(view.props.style)?.bottom ?? place(view.parent!);
  show('Sent');
  const usual = place();
  // This press is 40 above the window's lower edge. With less than that covered, the toast's foot
  // goes to 40 + 32 = 72.
  goOn(height - 40);
  show('Turned off');
  expect(place()).toBeGreaterThan(usual + 40);
  goOn(height / 2);
  show('Turned on');
  expect(place()).toBe(usual);

  // A phone on its side, above its keyboard: the toast would leave the window.
  act(() => Dimensions.set({ window: { ...window, height: 140 } }));
  // Again 40 above the lower edge, but 40 + 32 + 84 = 156 does not fit into 140, so the toast
  // keeps its usual place.
  goOn(100);
  show('Turned off');
  expect(place()).toBe(usual);
  act(() => Dimensions.set({ window }));
});

test('the action ends its toast, but not the one that it shows itself', () => {
  // The action shows a new toast before the old one is dismissed. That late dismissal names a
  // toast that is no longer current and must be ignored.
  show('Saved', { actionLabel: 'Print', onAction: () => show('Printing') });
  fireEvent.press(screen.getByText('Print'));
  expect(screen.queryByText('Saved')).toBeNull();
  pass(3999);
  expect(screen.getByText('Printing')).toBeOnTheScreen();
});

test('a toast that comes while another one fades away is seen', () => {
  show('Saved', { actionLabel: 'Print' });
  fireEvent.press(screen.getByText('Print'));
  // Well inside the fade, so the next toast arrives while the first is still leaving.
  pass(10);
  show('Printed');
  pass(1000);
  expect(screen.getByText('Printed')).toBeOnTheScreen();
});

test('an error can be taken away, and the second action leaves the toast', () => {
  const retry = jest.fn();
  show('Not saved', { tone: 'error', secondaryLabel: 'Retry', onSecondary: retry });
  fireEvent.press(screen.getByText('Retry'));
  expect(retry).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Not saved')).toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText('Dismiss message'));
  expectGone('Not saved');
});

test('whoever listens gets the time that the system recommends, for the latest toast only', async () => {
  jest.mocked(AccessibilityInfo.isScreenReaderEnabled).mockResolvedValue(true);
  jest
    .mocked(AccessibilityInfo.getRecommendedTimeoutMillis)
    .mockImplementation(async (duration) => (duration === 4000 ? 30_000 : duration));
  show('Saved');
  // Lets the pending answers about the screen reader and the timeout arrive before the clock
  // moves.
  await act(async () => {});
  pass(29_999);
  expect(screen.getByText('Saved')).toBeOnTheScreen();
  pass(1);
  expectGone('Saved');

  show('Saved');
  // Replaces the toast before its answer of 30 seconds is in; that answer must not lengthen this
  // one.
  show('Sent', { duration: 1000 });
  await act(async () => {});
  pass(1000);
  expectGone('Sent');
});
