/*
 * Checks the step arithmetic on its own through `stepValue`, then the buttons and typing together
 * in a rendered stepper whose value lives in `Quantity`.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { NumberStepper, stepValue } from './NumberStepper';

it.each([
  { from: '', direction: 1, limits: {}, to: 1 },
  { from: 'two', direction: 1, limits: { min: 5 }, to: 6 },
  { from: '0.5', direction: -1, limits: {}, to: 0 },
  { from: '9.5', direction: 1, limits: { max: 10 }, to: 10 },
  { from: '0.1', direction: 1, limits: { step: 0.2 }, to: 0.3 },
  { from: '40', direction: -1, limits: { max: 10 }, to: 10 },
] as const)(
  'from "$from" one step of $direction within $limits leads to $to',
  ({ from, direction, limits, to }) => {
    expect(stepValue(from, direction, limits)).toBe(to);
  },
);

function Quantity({ start = '' }) {
  const [quantity, setQuantity] = useState(start);
  return (
    <PaperProvider theme={lightTheme}>
      <NumberStepper label="Quantity" value={quantity} onChangeText={setQuantity} max={2} />
    </PaperProvider>
  );
}

test('the buttons count within the limits, and typed text stays as it is', () => {
  render(<Quantity />);
  const [less, more] = ['Decrease Quantity', 'Increase Quantity'].map((name) =>
    screen.getByRole('button', { name }),
  );
  expect(less).toBeDisabled();
  fireEvent.press(more!);
  fireEvent.press(more!);
  expect(screen.getByLabelText('Quantity')).toHaveDisplayValue('2');
  expect(more).toBeDisabled();

  fireEvent.changeText(screen.getByLabelText('Quantity'), '07');
  expect(screen.getByLabelText('Quantity')).toHaveDisplayValue('07');
  // Thirteen digits are refused whole, so the field keeps its earlier text.
  fireEvent.changeText(screen.getByLabelText('Quantity'), '8904510210176');
  expect(screen.getByLabelText('Quantity')).toHaveDisplayValue('07');
  // "07" reads as 7, and 7 - 1 = 6 is cut to the maximum of 2.
  fireEvent.press(less!);
  expect(screen.getByLabelText('Quantity')).toHaveDisplayValue('2');
});
