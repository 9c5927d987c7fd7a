/*
 * Renders the banner, the note and the form error inside Paper's provider and checks them as a
 * user meets them: by their words, roles, presses and scrolling. The first three tests go through
 * show, which renders once. The last one builds its own tree, because it has to render the same
 * form again with another error.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { View, type ScrollView } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { message, type Message } from '@/i18n/message';
import { lightTheme } from '@/theme/theme';

import { FormError } from './FormError';
import { InfoNote } from './InfoNote';
import { InlineBanner } from './InlineBanner';

const show = (element: ReactElement) => render(<PaperProvider theme={lightTheme}>{element}</PaperProvider>);

test('a banner lists what is wrong, each with its remedy, under a message that is said once', () => {
  const openPrinters = jest.fn();
  show(
    <InlineBanner
      tone="warning"
      message="Two things are missing"
      rows={[
        { key: 'logo', text: 'No logo' },
        { key: 'printer', text: 'No printer', action: { label: 'Add a printer', onPress: openPrinters } },
      ]}
    />,
  );
  // getAllByText throws when nothing matches, so a length of 1 proves both that the message is
  // there and that it isn't repeated.
  expect(screen.getAllByText('Two things are missing')).toHaveLength(1);
  expect(screen.getByText('No logo')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: 'Add a printer' }));
  expect(openPrinters).toHaveBeenCalledTimes(1);
});

test('a banner with details unfolds them when it is pressed', () => {
  show(<InlineBanner title="Price above MRP" details="The printed price is the highest allowed." />);
  const banner = screen.getByRole('button', { name: 'Price above MRP', expanded: false });
  // queryByText gives null for missing text, where getByText would throw.
  expect(screen.queryByText(/^The printed price/)).toBeNull();
  fireEvent.press(banner);
  expect(screen.getByText(/^The printed price/)).toBeOnTheScreen();
  // The element was looked up before the press, so the same button has to report the new state.
  expect(banner).toBeExpanded();
});

test('a note can be acted on and closed', () => {
  const [retry, close] = [jest.fn(), jest.fn()];
  show(
    <InfoNote tone="error" action={{ label: 'Try again', onPress: retry }} onDismiss={close}>
      No answer
    </InfoNote>,
  );
  fireEvent.press(screen.getByText('Try again'));
  fireEvent.press(screen.getByLabelText('Dismiss'));
  expect([retry, close].map((action) => action.mock.calls.length)).toEqual([1, 1]);
});

test('a form scrolls up to each new error, which is put into words when it is shown', () => {
  // Tests have no real layout, so every view reports x 0, y 300, width 320 and height 60.
  jest
    .spyOn(View.prototype, 'measureLayout')
    .mockImplementation((_content, onMeasured) => onMeasured(0, 300, 320, 60));
  const scrollTo = jest.fn();
  const scrollRef = {
    current: { scrollTo, getInnerViewRef: () => ({}) } as Partial<ScrollView> as ScrollView,
  };
  const form = (error: Message) => (
    <PaperProvider theme={lightTheme}>
      <FormError message={error} scrollRef={scrollRef} />
    </PaperProvider>
  );

  const { rerender } = render(form(null));
  expect(scrollTo).not.toHaveBeenCalled();
  rerender(form(message('common.form.fieldsNeedAttention')));
  expect(screen.getByText('Some fields need attention.')).toBeOnTheScreen();
  // 284 is the measured 300 less 16, so a little of what lies above the error stays in sight.
  expect(scrollTo).toHaveBeenLastCalledWith({ y: 284, animated: true });
  // The same message made a second time is no new error, so the count stays at 1; other words
  // raise it to 2.
  rerender(form(message('common.form.fieldsNeedAttention')));
  expect(scrollTo).toHaveBeenCalledTimes(1);
  rerender(form('The name is taken.'));
  expect(scrollTo).toHaveBeenCalledTimes(2);
});
