/*
 * Checks the spoken names of the legend's rows.
 */
import { screen } from '@testing-library/react-native';

import { renderInApp } from '@/testing/renderInApp';

import { ChartLegend } from './ChartLegend';

test('each part is told with its share of what is above zero', async () => {
  // The total is 7 + 3 = 10: the refund adds nothing to it and gets no share, and a share given as
  // text is told as it stands.
  const items = [
    { key: 'cash', label: 'Cash', value: '7' },
    { key: 'card', label: 'Card', value: 3 },
    { key: 'refunds', label: 'Refunds', value: -2 },
    { key: 'tips', label: 'Tips', value: 0, share: '<0.1%' },
  ];
  await renderInApp(<ChartLegend items={items} format="count" />);
  for (const row of ['Cash, 70%, 7', 'Card, 30%, 3', 'Refunds, -2', 'Tips, <0.1%, 0']) {
    expect(screen.getByLabelText(row)).toBeOnTheScreen();
  }
});
