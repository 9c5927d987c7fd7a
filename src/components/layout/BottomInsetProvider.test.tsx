import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { PaperProvider } from 'react-native-paper';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { showKeyboard } from '@/testing/keyboard';
import { setWindow } from '@/testing/setWindow';
import { lightTheme } from '@/theme/theme';

import { BottomInsetProvider } from './BottomInsetProvider';
import { Fab } from './Fab';
import { ScreenContainer } from './ScreenContainer';
import { StickyActionBar } from './StickyActionBar';
import { useBottomCover, useBottomInset } from './useBottomCover';
import { OpenModal } from '../overlays/OpenModal';

const PHONE = { width: 360, height: 800 };
const TABLET = { width: 1280, height: 800 };
/** The system's own bar, on which a keyboard stands. */
const SYSTEM_BAR = 24;

/**
 * Prints the inset as its only child, from which toastHeight reads it back as a number.
 */
function Toast() {
  return <Text testID="toast">{useBottomInset()}</Text>;
}

// An open dialog hides what stands beside it.
const toastHeight = () => Number(screen.getByTestId('toast', { includeHiddenElements: true }).props.children);

/**
 * Covers a given height without drawing anything, which tests the register apart from any real
 * bar.
 */
function Bar({ height }: { height: number }) {
  useBottomCover(height);
  return null;
}

function withToast(children: ReactNode, { tabBar = 0 } = {}) {
  return (
    <PaperProvider theme={lightTheme}>
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: SYSTEM_BAR, left: 0 }}>
        <BottomTabBarHeightContext value={tabBar}>
          <BottomInsetProvider>
            <Toast />
            {children}
          </BottomInsetProvider>
        </BottomTabBarHeightContext>
      </SafeAreaInsetsContext>
    </PaperProvider>
  );
}

/**
 * The test renderer does no layout, so a footer or bar has no height until this event reports one.
 */
const layOut = (element: ReturnType<typeof screen.getByText>, height: number) =>
  fireEvent(element, 'layout', { nativeEvent: { layout: { width: 360, height } } });

beforeEach(() => setWindow(PHONE));
// The keyboard outlives a single render, so it is put down again, or the next test would start
// with it up.
afterEach(() => showKeyboard(0));

it('lets toasts stand above the highest bar and the keyboard', () => {
  const { rerender } = render(
    withToast([<Bar key="tabs" height={88} />, <Bar key="actions" height={160} />]),
  );
  expect(toastHeight()).toBe(160);
  showKeyboard(300);
  // 24 + 300 + 160 = 484: the keyboard comes on top of the highest bar, while the bar of 88 adds
  // nothing.
  expect(toastHeight()).toBe(SYSTEM_BAR + 300 + 160);
  rerender(withToast([<Bar key="tabs" height={88} />]));
  // Once the higher bar unmounts, its entry is gone and the one of 88 counts: 24 + 300 + 88 = 412.
  expect(toastHeight()).toBe(SYSTEM_BAR + 300 + 88);
  rerender(withToast(null));
  expect(toastHeight()).toBe(SYSTEM_BAR + 300);
  showKeyboard(0);
  expect(toastHeight()).toBe(0);
});

// Here the keyboard opens before the provider mounts, so its height has to be read at the start
// and not only from a later event.
it('stands above a keyboard that was up before', () => {
  showKeyboard(300);
  render(withToast(null));
  expect(toastHeight()).toBe(SYSTEM_BAR + 300);
});

it('knows the floating button by what lies below it, and puts it away while somebody types', () => {
  const fab = <Fab icon="plus" label="Add product" />;
  const { rerender } = render(withToast(<ScreenContainer fab={fab} />));
  // The system bar of 24, the button's 56 and its distance of 16 from the edge.
  expect(toastHeight()).toBe(96);

  rerender(withToast(<ScreenContainer fab={fab} />, { tabBar: 72 }));
  // The tab bar takes the place of the system bar's inset and is not added to it: 72 + 16 + 56 =
  // 144.
  expect(toastHeight()).toBe(144);

  rerender(withToast(<ScreenContainer fab={fab} footer={<Text>Total</Text>} />));
  layOut(screen.getByText('Total'), 72);
  // A footer of 72 also replaces the inset, which gives the same 144 without a tab bar.
  expect(toastHeight()).toBe(144);

  showKeyboard(300);
  expect(screen.queryByLabelText('Add product')).toBeNull();
  showKeyboard(0);
  expect(screen.getByText('Add product')).toBeVisible();

  rerender(withToast(<ScreenContainer fab={<Fab icon="plus" label="Add product" visible={false} />} />));
  expect(toastHeight()).toBe(0);
});

it('leaves the buttons of a sheet free, whatever bars lie under it', async () => {
  const counter = (isAsking: boolean) =>
    withToast([
      <Bar key="actions" height={160} />,
      <OpenModal
        key="sheet"
        presentation="sheet"
        visible={isAsking}
        onDismiss={() => {}}
        footer={<Text>Add to bill</Text>}
      />,
    ]);
  const { rerender } = render(counter(true));
  layOut(await screen.findByText('Add to bill'), 72);
  // Below the 160 of the page's own bar: while a modal is registered, the bars under it are left
  // out.
  expect(toastHeight()).toBe(96);
  rerender(counter(false));
  expect(toastHeight()).toBe(160);
});

// On the tablet ten points of keyboard decide whether the summary still fits, and there
// hideOnKeyboard does not put the bar away.
it.each([
  { device: 'a phone', window: PHONE, hidesBar: false, keyboard: 300, shown: ['Save'] },
  { device: 'a phone', window: PHONE, hidesBar: true, keyboard: 300, shown: [] },
  { device: 'a tablet', window: TABLET, hidesBar: true, keyboard: 320, shown: ['₹120', 'Save'] },
  { device: 'a tablet', window: TABLET, hidesBar: false, keyboard: 330, shown: ['Save'] },
])('shows $shown above a keyboard of $keyboard on $device', ({ window, hidesBar, keyboard, shown }) => {
  setWindow(window);
  render(
    withToast(
      <StickyActionBar testID="bar" summary={<Text>₹120</Text>} hideOnKeyboard={hidesBar}>
        {null}
        <Text>Save</Text>
      </StickyActionBar>,
    ),
  );
  layOut(screen.getByTestId('bar'), 100);
  expect(toastHeight()).toBe(100);

  showKeyboard(keyboard);
  expect(
    ['₹120', 'Save'].filter((text) => screen.queryByText(text, { includeHiddenElements: false })),
  ).toEqual(shown);
  // A bar that is put away covers nothing: the second row ends at 24 + 300 = 324, the first at
  // 424.
  expect(toastHeight()).toBe(SYSTEM_BAR + keyboard + (shown.length > 0 ? 100 : 0));
});
