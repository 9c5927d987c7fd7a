/*
 * Drives the customer picker as a cashier would, inside a small counter that records which
 * customer was put on which bill. `openCounter` sets up the fake server and opens the picker, and
 * each test replaces just the answers it cares about. The tests cover picking by number or by tap,
 * adding somebody new, and failures on the way. Several depend on the order of typing, closing,
 * switching bills and late answers, so the presses are awaited one by one.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import type { Customer } from '../customer';
import { CustomerPicker } from './CustomerPicker';

const asha = { id: 'asha', name: 'Asha Rao', mobile: '+91 98200 12345' };
/**
 * The clinic and Ravi have the same ten digits in different spellings, while Asha's number is hers
 * alone. The tests for one owner and for two rest on this.
 */
const clinic = { id: 'clinic', name: 'City Clinic', mobile: '98200-54321', gstin: '27ABCDE1234F1Z5' };
const ravi = { id: 'ravi', name: 'Ravi Iyer', mobile: '9820054321' };

const MANAGER = { ...CASHIER, orgWidePermissions: ['customers.manage'] };

/** A counter with two bills: a picked customer goes on the one that was on screen at the tap. */
function Counter({ put }: { put: (bill: number, customer: Customer) => void }) {
  // The number is part of what `put` receives, so a customer on the wrong bill shows up in the
  // recorded calls.
  const [bill, setBill] = useState(1);
  const [isOpen, setIsOpen] = useState(true);
  return (
    <>
      <Text onPress={() => setIsOpen(true)}>Add customer</Text>
      <Text onPress={() => setBill(bill + 1)}>Next customer</Text>
      <CustomerPicker
        visible={isOpen}
        onPick={(customer) => {
          // Closing keeps the picker mounted with `visible` off, so the tests can check what it
          // still remembers when it is opened again.
          setIsOpen(false);
          put(bill, customer);
        }}
        onDismiss={() => setIsOpen(false)}
      />
    </>
  );
}

/**
 * `answers` is spread last and so overrides the default routes. The default user is a cashier
 * without the right to add customers.
 */
async function openCounter(answers: Answers = {}, user = CASHIER) {
  const put = jest.fn();
  const server = fakeServer(
    {
      'GET /api/v1/customers': () => pageOf([asha, clinic, ravi]),
      'GET /api/v1/customers/asha': () => asha,
      ...answers,
    },
    user,
  );
  await renderInApp(<Counter put={put} />, { server });
  await screen.findByTestId('customer-search');
  return { put, server };
}

/**
 * The async `act` lets promises that the press has started settle before the next step.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) => act(async () => fireEvent.press(target));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

test('a whole mobile number puts its only owner on the bill, however it is written', async () => {
  const { put, server } = await openCounter();
  type('customer-search', '98200-12345 ');
  await waitFor(() => expect(put).toHaveBeenCalledWith(1, asha));
  // The request carries the typed spelling without its trailing space; the hyphen stays, so
  // matching it with `+91 98200 12345` is not left to equal text.
  expect(server.sent('GET /api/v1/customers?pageSize=20&search=98200-12345')).toHaveLength(1);

  await press(screen.getByText('Add customer'));
  // After a pick the field has to start empty, or the old number would still stand there for the
  // next customer.
  await waitFor(() => expect(screen.getByTestId('customer-search')).toHaveDisplayValue(''));
});

test('of two customers with one number the cashier chooses', async () => {
  const { put, server } = await openCounter();
  type('customer-search', '98200 54321');
  // Two list requests are expected: one from opening the picker and one for the typed number.
  await waitFor(() => expect(server.sent('GET /api/v1/customers?')).toHaveLength(2));
  expect(await screen.findByText('98200 54321 · 27ABCDE1234F1Z5')).toBeOnTheScreen();
  // The slash after `customers` narrows this to single customers: nobody was fetched, so nobody
  // was chosen on the cashier's behalf.
  expect(server.sent('GET /api/v1/customers/')).toEqual([]);
  expect(put).not.toHaveBeenCalled();
});

test('a number that was typed for the last customer picks nobody for the next one', async () => {
  const { put, server } = await openCounter();
  // This whole number has one owner and would pick Asha by itself, but the picker is closed right
  // after the typing.
  type('customer-search', '9820012345');
  await press(screen.getByRole('button', { name: 'Close' }));
  await press(screen.getByText('Next customer', BEHIND_DIALOGS));
  await press(screen.getByText('Add customer'));
  await waitFor(() => expect(server.sent('GET /api/v1/customers?pageSize=20&search=')).toHaveLength(1));
  expect(await screen.findByTestId('customer-pick-asha')).toBeOnTheScreen();
  // Asha is listed again but must not have been fetched, as a fetch would mean that the old number
  // still picks.
  expect(server.sent('GET /api/v1/customers/asha')).toEqual([]);
  expect(put).not.toHaveBeenCalled();
});

test('a customer who arrives late goes on the bill of the tap, and nowhere once the picker was closed', async () => {
  // Holds the `resolve` of each request for Asha, so the test decides when an answer arrives:
  // index 0 belongs to the first tap, index 1 to the second.
  const arrivals: ((customer: object) => void)[] = [];
  const { put } = await openCounter({
    'GET /api/v1/customers/asha': () => new Promise((resolve) => arrivals.push(resolve)),
  });
  await press(await screen.findByTestId('customer-pick-asha'));
  await press(screen.getByRole('button', { name: 'Close' }));
  // The first answer comes after the picker was closed, and must be dropped.
  await act(async () => arrivals[0]?.(asha));
  expect(put).not.toHaveBeenCalled();

  await press(screen.getByText('Add customer'));
  await press(await screen.findByTestId('customer-pick-asha'));
  await press(screen.getByText('Next customer', BEHIND_DIALOGS));
  await act(async () => arrivals[1]?.(asha));
  // The counter stands at bill 2 by now, yet the one call names bill 1, where the second tap was
  // made. Comparing all calls also proves that the first answer stayed without effect.
  expect(put.mock.calls).toEqual([[1, asha]]);
});

test('who is not found is added with what was typed, and goes on the bill', async () => {
  const meera = { id: 'meera', name: 'Meera' };
  const { put, server } = await openCounter(
    { 'GET /api/v1/customers': () => pageOf([]), 'POST /api/v1/customers': () => meera },
    MANAGER,
  );
  type('customer-search', '+91 98765');
  await press(await screen.findByRole('button', { name: 'Add “+91 98765” as new customer' }));
  // "+91 98765" is too short to be read as a mobile number, so its bare digits are kept, with the
  // 91 still in front.
  expect(screen.getByTestId('new-customer-mobile')).toHaveDisplayValue('9198765');
  expect(screen.getByText('10 digits, no country code')).toBeOnTheScreen();
  // Ten digits are enough to be judged, and these begin with 5, so the hint gives way to an error.
  type('new-customer-mobile', '58765 43210');
  expect(screen.getByText('Enter a 10-digit mobile number')).toBeOnTheScreen();
  type('new-customer-name', ' Meera ');
  // The name is filled in by now, so it is the wrong number that blocks adding.
  expect(screen.getByRole('button', { name: 'Add' })).toBeDisabled();

  // A blank number is allowed and is sent as `null`, and the name loses its outer spaces.
  type('new-customer-mobile', ' ');
  await press(screen.getByRole('button', { name: 'Add' }));
  expect(put).toHaveBeenCalledWith(1, meera);
  const [added] = server.sent('POST /api/v1/customers');
  expect(added?.body).toEqual({
    name: 'Meera',
    mobile: null,
    email: null,
    gstin: null,
    stateCode: null,
    address: null,
    creditLimit: null,
    notes: null,
  });
});

test('a customer whose answer got lost is added once, however often it is pressed', async () => {
  let isCut = true;
  const meera = { id: 'meera', name: 'Meera' };
  const { put, server } = await openCounter(
    {
      'GET /api/v1/customers': () => pageOf([]),
      'POST /api/v1/customers': () => {
        // A `TypeError` is what `fetch` rejects with when the network fails, so the app can't tell
        // whether the customer was saved.
        if (isCut) throw new TypeError('Network request failed');
        return meera;
      },
    },
    MANAGER,
  );
  type('customer-search', 'Meera');
  await press(await screen.findByRole('button', { name: 'Add “Meera” as new customer' }));
  await press(screen.getByRole('button', { name: 'Add' }));
  expect(screen.getByText(/Can't reach the server/)).toBeOnTheScreen();
  isCut = false;
  await press(screen.getByRole('button', { name: 'Add' }));
  expect(put).toHaveBeenCalledWith(1, meera);
  const keys = server.sent('POST /api/v1/customers').map(({ headers }) => headers['Idempotency-Key']);
  // Without this check two missing keys would pass as well, since a set of two `undefined` has
  // size 1.
  expect(keys[0]).toBeTruthy();
  expect(new Set(keys).size).toBe(1);
});

test('only who manages customers may add one', async () => {
  await openCounter({ 'GET /api/v1/customers': () => pageOf([]) });
  // Waiting for this text first makes sure the search has been answered before the add button is
  // looked for.
  expect(await screen.findByText('No matching customers.')).toBeOnTheScreen();
  expect(screen.queryByTestId('customer-add')).toBeNull();
});

test('without a connection the same search can be tried again', async () => {
  let isOnline = false;
  await openCounter({
    'GET /api/v1/customers': () => {
      // The flag is read at each request, so the retry succeeds without a new server or a changed
      // search.
      if (!isOnline) throw new TypeError('Network request failed');
      return pageOf([ravi]);
    },
  });
  expect(await screen.findByText('Customer search needs a connection.')).toBeOnTheScreen();
  isOnline = true;
  await press(screen.getByRole('button', { name: 'Retry' }));
  expect(await screen.findByText('Ravi Iyer')).toBeOnTheScreen();
});

test('a customer who cannot be opened is told, and the picker stays', async () => {
  const { put } = await openCounter({
    'GET /api/v1/customers/asha': () => {
      throw refusal(404, { code: 'customer.not_found', detail: 'The customer no longer exists.' });
    },
  });
  await press(await screen.findByTestId('customer-pick-asha'));
  // The server's own `detail` is shown to the cashier, and no bill receives a customer.
  expect(screen.getByText('The customer no longer exists.')).toBeOnTheScreen();
  expect(put).not.toHaveBeenCalled();
});
