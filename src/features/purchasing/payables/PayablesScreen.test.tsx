/*
 * Renders the payables screen against a fake server and checks what a cashier sees: who can be
 * paid, how an advance is worded, and how an empty filter leads back to the full list. Each case
 * goes through openPayables, which sets the server's answer and the cashier's rights before the
 * screen is drawn.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { Payable } from './payable';
import { PayablesScreen } from './PayablesScreen';

/**
 * Without dues the balance alone decides the bucket: -500 is an advance and 900 falls due later,
 * so the overdue filter matches neither.
 */
const NO_DUES = { overdue: 0, dueWithin7Days: 0, oldestUnpaidDueDate: null };

const PAYABLES: Payable[] = [
  { supplierId: 'ahead', supplierName: 'Indrayani', balance: -500, ...NO_DUES },
  { supplierId: 'later', supplierName: 'Konkan', balance: 900, ...NO_DUES },
];

async function openPayables(payables: Payable[], ...rights: string[]) {
  const server = fakeServer(
    { 'GET /api/v1/purchasing/payables': () => payables },
    cashierWith('purchases.view', ...rights),
  );
  await renderInApp(PayablesScreen, { server, routes: ['SupplierAccount'] });
}

it('offers to pay only who is owed something, and only to who may pay', async () => {
  await openPayables(PAYABLES, 'purchases.payments');
  expect(await screen.findByLabelText('Pay Konkan')).toBeOnTheScreen();
  expect(screen.queryByLabelText('Pay Indrayani')).toBeNull();
  expect(screen.getByText('Advance ₹500.00')).toBeOnTheScreen();
  expect(screen.getByText('1 supplier with a balance')).toBeOnTheScreen();
  // The first screen has to go before the second is rendered, or its pay button could still be
  // found.
  screen.unmount();

  await openPayables(PAYABLES);
  // Waits for the row first; a missing pay button proves nothing while the list is still loading.
  expect(await screen.findByText('Konkan')).toBeOnTheScreen();
  expect(screen.queryByLabelText('Pay Konkan')).toBeNull();
});

it('says that nothing is late, and leads back to all suppliers', async () => {
  await openPayables(PAYABLES);
  const overdue = await screen.findByText('Overdue');
  await act(async () => void fireEvent.press(overdue));
  expect(screen.getByText('Nothing overdue')).toBeOnTheScreen();
  await act(async () => void fireEvent.press(screen.getByText('Show all')));
  expect(screen.getByText('Konkan')).toBeOnTheScreen();
});
