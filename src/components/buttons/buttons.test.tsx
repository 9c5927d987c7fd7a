/*
 * Checks what the text and icon buttons tell a screen reader and when they take presses. The
 * buttons are found by role, name and state, so a change of looks alone doesn't break these tests.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { AppButton } from './AppButton';
import { AppIconButton } from './AppIconButton';

const show = (element: ReactElement) => render(<PaperProvider theme={lightTheme}>{element}</PaperProvider>);

test('a busy button says what is in progress and takes no second press', () => {
  // `disabled` isn't given: loading alone has to block the press and add the progress to the name.
  const save = jest.fn();
  show(<AppButton title="Save bill" loading onPress={save} />);
  const button = screen.getByRole('button', { name: 'Save bill, in progress', busy: true });
  expect(button).toBeDisabled();
  fireEvent.press(button);
  expect(save).not.toHaveBeenCalled();
});

test('a screen reader hears whether a button is expanded or selected', () => {
  // The state is given in three ways: as an `aria-` prop and as `accessibilityState`, both passed
  // on to the touchable, and as the icon button's own `selected`.
  show(
    <>
      <AppButton title="Details" aria-expanded onPress={jest.fn()} />
      <AppButton title="This week" accessibilityState={{ selected: true }} onPress={jest.fn()} />
      <AppIconButton icon="microphone" accessibilityLabel="Speak" selected onPress={jest.fn()} />
    </>,
  );
  expect(screen.getByRole('button', { name: 'Details' })).toBeExpanded();
  expect(screen.getByRole('button', { name: 'This week' })).toBeSelected();
  expect(screen.getByRole('button', { name: 'Speak' })).toBeSelected();
});

test('an icon button can be pressed unless it is busy or switched off', () => {
  const call = jest.fn();
  const button = (state: object) => (
    <PaperProvider theme={lightTheme}>
      <AppIconButton icon="phone-outline" accessibilityLabel="Call" onPress={call} {...state} />
    </PaperProvider>
  );
  const { rerender } = render(button({}));
  fireEvent.press(screen.getByRole('button', { name: 'Call' }));
  // Each state replaces the one before, so loading and disabled are tried separately against the
  // same mock.
  for (const state of [{ loading: true }, { disabled: true }]) {
    rerender(button(state));
    fireEvent.press(screen.getByRole('button', { name: 'Call', disabled: true }));
  }
  // The one call is the press before the loop.
  expect(call).toHaveBeenCalledTimes(1);
});
