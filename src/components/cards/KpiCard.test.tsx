/*
 * Checks the card's figure at two levels: figureText alone, over formats and missing values, and
 * then whole cards by the label that a screen reader gets.
 */
import { screen } from '@testing-library/react-native';

import { renderInApp } from '@/testing/renderInApp';

import { KpiCard } from './KpiCard';
import { figureText } from './kpiFigure';

// What can't be written as a figure becomes a dash, not zero. Counts are rounded, so 41.6 gives
// 42, and digits are grouped in the Indian way.
it.each([
  [{ value: 53570 }, '₹53,570.00'],
  [{ value: null }, '—'],
  [{ value: 41.6, format: 'count' as const }, '42'],
  [{ value: 'soon', format: 'count' as const }, '—'],
  [{ value: 2.5, format: 'quantity' as const, unit: 'strips' }, '2.5 strips'],
  [{ value: '', format: 'quantity' as const, unit: 'strips' }, '—'],
  [{ value: 1234567, format: 'quantity' as const }, '12,34,567'],
  [{ value: '8 of 10', format: 'text' as const }, '8 of 10'],
])('writes the figure %j as %s', (figure, text) => expect(figureText(figure)).toBe(text));

it('is read out in one go, and names no figure while it loads', async () => {
  await renderInApp(
    <>
      <KpiCard label="Net sales" value={53570} caption="so far today" />
      <KpiCard label="Bills" value={42} format="count" caption="" loading />
      <KpiCard label="Batches" value={12} format="count" caption={3} />
    </>,
  );
  expect(screen.getByLabelText('Net sales, ₹53,570.00, so far today')).toBeOnTheScreen();
  // The empty caption adds no trailing comma, and the value 42 is neither spoken nor drawn.
  expect(screen.getByLabelText('Bills, loading')).toBeOnTheScreen();
  expect(screen.queryByText('42')).toBeNull();
  // The text runs together from the label, the figure 12 and the caption 3, which shows that a
  // caption given as a number is drawn too.
  expect(screen.getByLabelText('Batches, 12, 3')).toHaveTextContent('Batches123');
});
