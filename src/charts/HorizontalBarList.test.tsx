/*
 * Checks that a pressable row is a button with a full spoken name.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { renderInApp } from '@/testing/renderInApp';

import { HorizontalBarList } from './HorizontalBarList';

/**
 * The productId goes beyond BarListRow: the list is generic over its rows, so the handler gets
 * such extra fields back with the record.
 */
const PARACETAMOL = {
  key: 'p1',
  rank: 2,
  title: 'Paracetamol 500',
  valueText: '₹12,500.00',
  caption: '42 bills',
  fraction: 0.8,
  productId: 'p1',
};

test('a row tells its place and figure, and hands back its record when it is pressed', async () => {
  const openProduct = jest.fn();
  await renderInApp(<HorizontalBarList rows={[PARACETAMOL]} onPressRow={openProduct} />);
  fireEvent.press(screen.getByRole('button', { name: '2. Paracetamol 500, ₹12,500.00, 42 bills' }));
  expect(openProduct).toHaveBeenCalledWith(PARACETAMOL);
});
