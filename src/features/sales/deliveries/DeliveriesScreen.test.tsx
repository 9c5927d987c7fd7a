/*
 * Moves home deliveries through the screen against a fake server that can change behind its back.
 * The tests keep the server's record in a variable, alter it between two presses and check that
 * the card ends up with the server's state. They cover the normal path, a refused move after a
 * colleague's change, and a list answer that arrives too late.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { DeliveriesScreen } from './DeliveriesScreen';
import type { HomeDelivery } from './homeDelivery';

const delivery: HomeDelivery = {
  id: 'd1',
  version: 1,
  invoiceNumber: 'SI/1',
  customerName: 'Baban Wagle',
  address: '4 Paud Road',
  phone: null,
  deliveredBy: null,
  collectAmount: 0,
  status: 'Pending',
};

/**
 * Waits for the button, since a move or a load may have to finish before it appears.
 */
const press = async (name: string) => {
  const button = await screen.findByRole('button', { name });
  await act(async () => void fireEvent.press(button));
};

it('moves a delivery step by step, and shows what a colleague has done before', async () => {
  // The server's record. Replacing it stands for a change the screen has not heard of yet.
  let kept = delivery;
  const server = fakeServer({
    'GET /api/v1/sales/deliveries': () => [kept],
    'POST /api/v1/sales/deliveries/d1/status': ({ body }) => {
      const { status, version } = body as HomeDelivery;
      // A move is accepted only with the current version, and each accepted one raises it by one.
      if (version !== kept.version) throw refusal(409, { code: 'concurrency_conflict', detail: 'Changed.' });
      return (kept = { ...kept, status, version: version + 1 });
    },
  });
  const { hub } = await renderInApp(DeliveriesScreen, { server });
  await press('Out for delivery');
  expect(screen.getByText('Cancel delivery')).toBeOnTheScreen();

  // Some of the goods come back at the counter.
  kept = { ...kept, collectAmount: 145 };
  // The version stays 2 while the amount changes, so the next move is refused only because of the
  // change that follows.
  await act(async () => hub.notify({ type: 'invoice.posted', branchId: 'branch-1' }));
  expect(await screen.findByText('₹145.00')).toBeOnTheScreen();

  // The screen still holds version 2, so pressing sends 2 against 7 and is refused. It must then
  // show the colleague's name and the reason.
  kept = { ...kept, deliveredBy: 'Ganesh', version: 7 };
  await press('Delivered');
  expect(await screen.findByText('Ganesh')).toBeOnTheScreen();
  expect(screen.getByText('Changed.')).toBeOnTheScreen();
  // Now version 7 is sent and accepted. A delivered one is no longer open, so the list becomes
  // empty.
  await press('Delivered');
  expect(await screen.findByText('No deliveries')).toBeOnTheScreen();
});

it('says that a delivery was cancelled, and not that it was made', async () => {
  let kept = delivery;
  const server = fakeServer({
    'GET /api/v1/sales/deliveries': ({ path }) =>
      [kept].filter(({ status }) => path.includes('open=false') || status !== 'Cancelled'),
    'POST /api/v1/sales/deliveries/d1/status': () => {
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Changed.' });
    },
  });
  await renderInApp(DeliveriesScreen, { server });
  await screen.findByTestId('delivery-d1');
  kept = { ...kept, status: 'Cancelled', version: 2 };
  await press('Out for delivery');
  // The refused card stays in sight with its new status, although the open filter is set.
  expect(await screen.findByText('Cancelled')).toBeOnTheScreen();
  expect(screen.getByText('Changed.')).toBeOnTheScreen();
});

it('is not undone on screen by a list that was asked for before', async () => {
  // Holds back the second list, the one asked for by changing the filter, until the test answers
  // it.
  let answerLate: (rows: HomeDelivery[]) => void = () => {};
  let loads = 0;
  const server = fakeServer({
    'GET /api/v1/sales/deliveries': () => {
      loads += 1;
      if (loads === 2) return new Promise((resolve) => (answerLate = resolve));
      return loads === 1 ? [delivery] : [{ ...delivery, status: 'OutForDelivery', version: 2 }];
    },
    'POST /api/v1/sales/deliveries/d1/status': () => ({ ...delivery, status: 'OutForDelivery', version: 2 }),
  });
  await renderInApp(DeliveriesScreen, { server });
  const list = await screen.findByTestId('delivery-d1');
  expect(list).toBeOnTheScreen();
  await press('All recent');
  await press('Out for delivery');
  // This late answer still says Pending. The button for the next step proves that the move was not
  // overwritten.
  await act(async () => answerLate([delivery]));
  expect(await screen.findByRole('button', { name: 'Delivered' })).toBeOnTheScreen();
});
