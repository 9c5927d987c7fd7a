import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, useState } from 'react';
import { Animated, type TextInput } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { message } from '@/i18n/message';
import { lightTheme } from '@/theme/theme';

import { AppTextInput, type AppTextInputProps } from './AppTextInput';
import { BillingPath } from '../motion/BillingPath';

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
  expect(screen.getByTestId('pin-message').props['aria-live']).toBeUndefined();

  rerender(inKit({ testID: 'pin', helper: 'Six digits', error: message('common.form.noMatches') }));
  expect(screen.getByTestId('pin-message')).toHaveTextContent('No matches');
  expect(screen.getByTestId('pin-message').props['aria-live']).toBe('polite');
  expect(screen.getByLabelText('Password').props.accessibilityHint).toBe('No matches');
});

test('a password is hidden until the user asks to see it', () => {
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
  const shake = jest.spyOn(Animated, 'sequence');
  const { rerender } = render(inKit({ error: 'There from the start' }));
  rerender(inKit({ error: 'In other words' }));
  rerender(inKit({}));
  expect(shake).not.toHaveBeenCalled();
  rerender(inKit({ error: 'New' }));
  expect(shake).toHaveBeenCalledTimes(1);

  rerender(<BillingPath>{inKit({})}</BillingPath>);
  rerender(<BillingPath>{inKit({ error: 'New' })}</BillingPath>);
  expect(shake).toHaveBeenCalledTimes(1);
});

test('forms move to a field through its handle, and a tap beside the text does the same', () => {
  const handle = createRef<TextInput>();
  const onFocus = jest.fn();
  render(inKit({ ref: handle, prefix: '₹', onFocus }));
  expect(handle.current).toHaveProperty('focus');
  const focus = jest.spyOn(handle.current as TextInput, 'focus');
  fireEvent.press(screen.getByText('₹'));
  expect(focus).toHaveBeenCalledTimes(1);
});

test.each([
  ['decimal-pad', '12.5'],
  ['default', '१२.५'],
] as const)('with the keyboard %p, "१२.५" is taken as %p', (keyboardType, taken) => {
  const onChangeText = jest.fn();
  render(inKit({ testID: 'field', keyboardType, onChangeText }));
  fireEvent.changeText(screen.getByTestId('field'), '१२.५');
  expect(onChangeText).toHaveBeenCalledWith(taken);
});
