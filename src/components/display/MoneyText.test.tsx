/*
 * Renders amounts inside the theme and checks what a reader sees: the font size after the box has
 * been measured, and the colour of a negative and a positive amount. No real layout happens in
 * these tests, so the box widths are sent in as layout events.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { setWindow } from '@/testing/setWindow';
import { lightTheme } from '@/theme/theme';

import { MoneyText } from './MoneyText';

/**
 * The style is a nested list in which later entries win, so it is flattened before the size is
 * read.
 */
const sizeOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).fontSize;

test('a key amount shrinks to its box, but stays readable', () => {
  setWindow({ width: 360, height: 800 });
  render(
    <PaperProvider theme={lightTheme}>
      <MoneyText amount={1234567.89} size="display" fit symbolScale testID="total" />
    </PaperProvider>,
  );
  const amount = screen.getByTestId('total');
  const sizes = [300, 180, 120].map((width) => {
    fireEvent(amount, 'layout', { nativeEvent: { layout: { width } } });
    // Fitted sizes can be long fractions; two decimals are enough to compare, as with 28.85 at a
    // width of 180.
    return Math.round(sizeOf('₹12,34,567.89') * 100) / 100;
  });
  expect(sizes).toEqual([36, 28.85, 20]);
});

test.each([
  { amount: -5000, shown: '-₹5,000.00', color: lightTheme.colors.error },
  { amount: '5000', shown: '₹5,000.00', color: lightTheme.colors.onSurface },
])('an amount below zero stands out: $shown', ({ amount, shown, color }) => {
  render(
    <PaperProvider theme={lightTheme}>
      <MoneyText amount={amount} size="headline" tone="auto" symbolScale />
    </PaperProvider>,
  );
  expect(screen.getByText(shown)).toHaveStyle({ color });
});
