/*
 * Tests the text field through what it shows, announces and passes on. Most tests render it in a
 * wrapper that holds the typed text, so the field behaves as it would in a form; rendering again
 * with other props brings errors up and takes them away. The last group plays typing against a
 * faked clock, to tell a barcode scanner from a person by the pace and the content of what
 * arrives.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, useState } from 'react';
import { Animated, type TextInput } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { message } from '@/i18n/message';
import { takeScans } from '@/platform/scanTaker';
import { lightTheme } from '@/theme/theme';

import { AppTextInput, type AppTextInputProps } from './AppTextInput';
import { BillingPath } from '../motion/BillingPath';

/**
 * The props are spread last, so a test that passes its own onChangeText replaces the setter, and
 * the value then stays empty.
 */
function Field(props: AppTextInputProps) {
  const [value, setValue] = useState('');
  return <AppTextInput label="Password" value={value} onChangeText={setValue} {...props} />;
}

const inKit = (props: AppTextInputProps) => (
  <PaperProvider theme={lightTheme}>
    <Field {...props} />
  </PaperProvider>
);

test('an error takes the place of the hint, is announced, and is read out with the field', () => {
  const { rerender } = render(inKit({ testID: 'pin', helper: 'Six digits' }));
  expect(screen.getByTestId('pin-message')).toHaveTextContent('Six digits');
  // A hint isn't announced by itself; the live region comes with the error.
  expect(screen.getByTestId('pin-message').props['aria-live']).toBeUndefined();

  rerender(inKit({ testID: 'pin', helper: 'Six digits', error: message('common.form.noMatches') }));
  expect(screen.getByTestId('pin-message')).toHaveTextContent('No matches');
  expect(screen.getByTestId('pin-message').props['aria-live']).toBe('polite');
  expect(screen.getByLabelText('Password').props.accessibilityHint).toBe('No matches');
});

test('a password is hidden until the user asks to see it', () => {
  // The two extra props show what wins: revealable decides whether the text is hidden, and the
  // button to show it takes the place of the suffix.
  render(inKit({ revealable: true, secureTextEntry: false, suffix: 'never shown' }));
  fireEvent.changeText(screen.getByLabelText('Password'), 'correct horse');
  expect(screen.getByLabelText('Password').props.secureTextEntry).toBe(true);

  fireEvent.press(screen.getByRole('button', { name: 'Show password' }));
  expect(screen.getByLabelText('Password').props).toMatchObject({
    secureTextEntry: false,
    value: 'correct horse',
  });
  expect(screen.getByRole('button', { name: 'Hide password' })).toBeOnTheScreen();
  expect(screen.queryByText('never shown')).toBeNull();
});

test('the field shakes when an error comes up, not when its words change or a cashier is billing', () => {
  // The spy lets the real animation run and just counts how often one is put together.
  const shake = jest.spyOn(Animated, 'sequence');
  const { rerender } = render(inKit({ error: 'There from the start' }));
  // An error present at the first render, one in other words and its removal all leave the field
  // still. A shake needs a step from no error to an error.
  rerender(inKit({ error: 'In other words' }));
  rerender(inKit({}));
  expect(shake).not.toHaveBeenCalled();
  rerender(inKit({ error: 'New' }));
  expect(shake).toHaveBeenCalledTimes(1);

  // The new parent makes React mount the field afresh, here without an error. The next render
  // brings a true new error, so billing alone is what holds the shake back.
  rerender(<BillingPath>{inKit({})}</BillingPath>);
  rerender(<BillingPath>{inKit({ error: 'New' })}</BillingPath>);
  expect(shake).toHaveBeenCalledTimes(1);
});

test('forms move to a field through its handle, and a tap beside the text does the same', () => {
  const handle = createRef<TextInput>();
  const onFocus = jest.fn();
  render(inKit({ ref: handle, prefix: '₹', onFocus }));
  expect(handle.current).toHaveProperty('focus');
  // The handle is the platform's input itself, so a spy on it also sees the focus that comes from
  // a tap on the prefix.
  const focus = jest.spyOn(handle.current as TextInput, 'focus');
  fireEvent.press(screen.getByText('₹'));
  expect(focus).toHaveBeenCalledTimes(1);
});

// The same Devanagari digits become 12.5 for a number keyboard and stay as typed for ordinary
// text.
test.each([
  ['decimal-pad', '12.5'],
  ['default', '१२.५'],
] as const)('with the keyboard %p, "१२.५" is taken as %p', (keyboardType, taken) => {
  const onChangeText = jest.fn();
  render(inKit({ testID: 'field', keyboardType, onChangeText }));
  fireEvent.changeText(screen.getByTestId('field'), '१२.५');
  expect(onChangeText).toHaveBeenCalledWith(taken);
});

describe('what is typed into a field and sent with the last key', () => {
  const CODE = '8904510210176';

  // Types "Ramesh", then the given text letter by letter at a steady pace, and ends with the given
  // event. It returns what the field holds, whether it was submitted and what the scan taker
  // received.
  async function enter(typed: string, pauseMs: number, props: AppTextInputProps = {}, end = 'submitEditing') {
    // The clock is faked so that the pace doesn't depend on how fast the test runs.
    const now = jest.spyOn(performance, 'now').mockReturnValue(0);
    const [submit, take] = [jest.fn(), jest.fn()];
    // Stands in for the search that takes scans; stop has to be called at the end so that it
    // doesn't take those of the next test.
    const stop = takeScans({ focus: () => {}, take });
    render(inKit({ onSubmitEditing: submit, ...props }));
    const field = screen.getByLabelText('Password');
    fireEvent.changeText(field, 'Ramesh');
    for (let letters = 1; letters <= typed.length; letters++) {
      // The first letter comes a second or more after the name. At 8 ms a letter the 13 digits
      // arrive from 1008 to 1104, at 90 ms from 1090 to 2170.
      now.mockReturnValue(1000 + letters * pauseMs);
      fireEvent.changeText(field, `Ramesh${typed.slice(0, letters)}`);
    }
    fireEvent(field, end, { nativeEvent: {} });
    stop();
    now.mockRestore();
    return { held: field.props.value, isSent: submit.mock.calls.length > 0, scanned: take.mock.calls.flat() };
  }

  // The tab key leaves the field.
  test.each(['submitEditing', 'blur'])(
    'is a scan when it is a barcode at the speed of a scanner: the search gets it (%s)',
    async (end) => {
      // The code is taken out of the field again, the earlier text stays, and the form isn't sent.
      expect(await enter(CODE, 8, {}, end)).toEqual({ held: 'Ramesh', isSent: false, scanned: [CODE] });
    },
  );

  test('is sent off in a field for barcodes when the scanner ends with the tab key', async () => {
    expect(await enter(CODE, 8, { takesScans: true }, 'blur')).toMatchObject({ isSent: true, scanned: [] });
    // At a person's pace, leaving the field doesn't send it, even where barcodes are expected.
    expect(await enter(CODE, 90, { takesScans: true }, 'blur')).toMatchObject({ isSent: false });
  });

  // The second case has no pause at all between letters, so speed alone doesn't make a scan. The
  // third is a real scan, but it lands in a field that wants it.
  test.each<[string, string, number, AppTextInputProps]>([
    ['by a person', CODE, 90, {}],
    ['by a person on a device that was busy', ' Kumar Patil', 0, {}],
    ['into a field for barcodes', CODE, 8, { takesScans: true }],
  ])('stays there when it came %s', async (_case, typed, pauseMs, props) => {
    expect(await enter(typed, pauseMs, props)).toEqual({ held: `Ramesh${typed}`, isSent: true, scanned: [] });
  });
});
