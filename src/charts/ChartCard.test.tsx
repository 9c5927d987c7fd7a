/*
 * Tests the card around a chart: the summary it lends to the chart inside, the table of values
 * that the user can open, and the retry after a failed load.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { renderInApp } from '@/testing/renderInApp';

import { ChartCard } from './ChartCard';
import { StackedBar } from './StackedBar';

/**
 * The second row has no caption, so its spoken label must end after the value.
 */
const TABLE = [
  { label: 'Cash', value: '₹700.00', caption: '3 bills' },
  { label: 'UPI', value: '₹300.00' },
];

test('the chart speaks with the words of its card', async () => {
  await renderInApp(
    <ChartCard title="How customers paid" accessibilitySummary="Cash leads.">
      <StackedBar segments={[{ key: 'cash', label: 'Cash', value: 700 }]} />
    </ChartCard>,
  );
  // The chart has its own segments to describe, yet the card's summary is the name that counts.
  expect(screen.getByRole('img', { name: 'Cash leads.' })).toBeOnTheScreen();
});

test('an open table outlasts a reload, but not a card that went away', async () => {
  // Keeps one card mounted and changes only its status, so whatever is remembered or lost is the
  // card's own doing.
  function Payments() {
    const [status, setStatus] = useState<'ready' | 'loading' | 'unavailable'>('ready');
    return (
      <>
        {(['ready', 'loading', 'unavailable'] as const).map((next) => (
          <AppButton key={next} title={next} onPress={() => setStatus(next)} />
        ))}
        <ChartCard title="Payments" status={status} table={TABLE} />
      </>
    );
  }
  await renderInApp(<Payments />);
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  // The table starts closed.
  expect(screen.queryByLabelText('Cash, ₹700.00, 3 bills')).toBeNull();

  // The table is opened once, and still open after loading, without a second press.
  press('Show values');
  press('loading');
  press('ready');
  expect(screen.getByLabelText('Cash, ₹700.00, 3 bills')).toBeOnTheScreen();
  expect(screen.getByLabelText('UPI, ₹300.00')).toBeOnTheScreen();

  press('unavailable');
  expect(screen.queryByText('Payments')).toBeNull();
  press('ready');
  // The button offers to show the values again, so the open state was dropped while the card was
  // unavailable.
  expect(screen.getByRole('button', { name: 'Show values' })).toBeOnTheScreen();
});

test('a chart that could not be loaded can be tried again', async () => {
  const onRetry = jest.fn();
  await renderInApp(<ChartCard title="Payments" status="error" onRetry={onRetry} />);
  expect(screen.getByText("Couldn't load this chart.")).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  expect(onRetry).toHaveBeenCalled();
});
