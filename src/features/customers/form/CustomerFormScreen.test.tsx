/*
 * Runs the customer form against a fake server and checks both the requests that it sends and the
 * texts that it shows. Each test opens the form through openForm, which can replace an answer to
 * make a save fail, then fills it in and reads back what the server was sent.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { CustomerFormScreen } from './CustomerFormScreen';
import type { Customer } from '../customer';

/**
 * The GSTIN typed further down begins with this code, so the form can name its state.
 */
const STATES = [{ code: '29', name: 'Karnataka', isCurrent: true }];

/**
 * She has no limit of her own but 5000 in force, which is what makes the form mention the business
 * default.
 */
const ASHA: Customer = {
  id: 'asha',
  version: 3,
  name: 'Asha Kulkarni',
  mobile: '9823011223',
  email: null,
  gstin: null,
  address: null,
  creditLimit: null,
  effectiveCreditLimit: 5000,
  balance: 0,
  notes: 'Pays on Mondays',
};

/**
 * Opens the form to edit when the params have an id, otherwise for a new customer. The given
 * answers are spread last, so they win over the usual ones. It waits for the name field because
 * the form is drawn only after its data has loaded.
 */
async function openForm(params: object, answers: Answers = {}) {
  const server = fakeServer(
    {
      'GET /api/v1/reference/gst-states': () => STATES,
      'GET /api/v1/customers/asha': () => ASHA,
      'PUT /api/v1/customers/asha': () => ASHA,
      'POST /api/v1/customers': () => ASHA,
      ...answers,
    },
    { ...CASHIER, orgWidePermissions: ['customers.manage'] },
  );
  await renderInApp(CustomerFormScreen, { server, params, routes: ['CustomerDetail'] });
  await screen.findByTestId('customer-name');
  return server;
}

const type = (field: string, text: string) => fireEvent.changeText(screen.getByTestId(field), text);
/**
 * The async act lets promises that a press starts, such as a save, move on before the test does.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

it('sends no limit that it can not read, and keeps the notes that it does not show', async () => {
  const server = await openForm({ id: 'asha' });
  expect(screen.getByText('Leave blank to use the business default (₹5,000.00)')).toBeOnTheScreen();
  type('customer-creditLimit', '10,000');
  await press('customer-save');
  expect(screen.getByText('Credit limit must be 0 or more, in rupees and paise.')).toBeOnTheScreen();
  // "10,000" is stopped in the form, before any request; "10000" below goes out as a number.
  expect(server.sent('PUT')).toEqual([]);

  type('customer-creditLimit', '10000');
  await press('customer-save');
  expect(server.sent('PUT')[0]?.body).toMatchObject({
    version: 3,
    customer: { creditLimit: 10_000, notes: 'Pays on Mondays', address: null },
  });
});

it('takes a state alone for no address, and shows the fields of one that is at fault', async () => {
  const server = await openForm(
    { name: 'Ravi' },
    {
      'POST /api/v1/customers': () => {
        // The fault is named without "customer." in front, since a new customer's fields are sent
        // bare.
        throw refusal(422, {
          code: 'address.pin_code_invalid',
          detail: 'PIN code is wrong.',
          errors: { 'address.pinCode': ['PIN code is wrong.'] },
        });
      },
    },
  );
  await press('customer-add-address');
  await press('address-state');
  await act(async () => void fireEvent.press(await screen.findByText('Karnataka (29)')));
  // Folds the address away again, so that the PIN field seen at the end must have been opened by
  // the server's fault.
  await press('customer-add-address');
  await press('customer-save');
  expect(server.sent('POST /api/v1/customers')[0]?.body).toMatchObject({ name: 'Ravi', address: null });
  expect(screen.getByTestId('address-pin')).toBeOnTheScreen();
});

it('takes a business to be where its GSTIN says', async () => {
  const server = await openForm({ name: 'Shree Clinic' });
  await act(async () => void fireEvent.press(screen.getByRole('switch')));
  // Small letters, and one character short: the form counts 14 and later sends capitals.
  type('customer-gstin', '29aaqfs4410m1z');
  expect(screen.getByText('14 of 15 characters')).toBeOnTheScreen();
  type('customer-gstin', '29aaqfs4410m1zn');
  expect(screen.getByText('State: Karnataka')).toBeOnTheScreen();
  type('address-line1', '8 MG Road');
  await press('customer-save');
  // The state arrives within the address, though nobody picked it; the code beside the GSTIN stays
  // null.
  expect(server.sent('POST /api/v1/customers')[0]?.body).toMatchObject({
    gstin: '29AAQFS4410M1ZN',
    stateCode: null,
    address: { line1: '8 MG Road', stateCode: '29' },
  });
  expect(await screen.findByText('CustomerDetail')).toBeOnTheScreen();
});

it('tells who corrects a customer after a lost answer where to look', async () => {
  await openForm(
    { name: 'Ravi' },
    {
      'POST /api/v1/customers': () => {
        // A key that was used before means that an earlier request got through, so the form has to
        // hint that the customer may exist already.
        throw refusal(409, { code: 'idempotency.key_reused', detail: 'Use a new key.' });
      },
    },
  );
  await press('customer-save');
  expect(screen.getByText(/^This customer may already be added/)).toBeOnTheScreen();
});
