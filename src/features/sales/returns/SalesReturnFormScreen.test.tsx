/*
 * Checks the return form on two levels. The first tests call the draft functions directly with a
 * sample bill, and cover which lines come back, which refund method is picked, what is still
 * missing and what the confirmation says. The last one renders the screen against a fake server
 * and goes through a refund that changes before it is saved. Its helpers must run in order: the
 * form is opened and its quote awaited before anything is saved.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { invoiceWith } from '@/testing/invoice';
import { renderInApp } from '@/testing/renderInApp';

import { confirmationText } from './returnTexts';
import {
  BLANK_RETURN,
  changeLine,
  chooseReason,
  missingIn,
  refundMethod,
  refundMethods,
  requestOf,
  returnLines,
} from './salesReturn';
import { SalesReturnFormScreen } from './SalesReturnFormScreen';

/**
 * The id, the name and the kind are the same word, so the expected ids below can be read as kinds.
 */
const method = (kind: string, changes: Partial<PaymentMethod> = {}): PaymentMethod => ({
  id: kind,
  version: 1,
  name: kind,
  kind,
  requiresReference: false,
  sortOrder: 0,
  isActive: true,
  ...changes,
});
/**
 * Upi stands before Cash on purpose of the default: picking Cash shows that the kind decides and
 * not the position. Points is in the list although refunds leave it out.
 */
const METHODS = [method('Upi'), method('Cash'), method('Credit'), method('Points')];
const QUOTE = { total: 10.5, roundOff: 0.5, refund: 11 };

const withUnits = (units: string) => changeLine(BLANK_RETURN, 1, { units });

// Zero, too many units, a comma and a blank all give no line instead of an error. The quantity 11
// fails because it is more than the sample line has left.
it.each([
  ['5', [{ invoiceLineNumber: 1, units: 5, restock: true }]],
  ['0.5', [{ invoiceLineNumber: 1, units: 0.5, restock: true }]],
  ['0', []],
  ['11', []],
  ['1,0', []],
  [' ', []],
])('of the typed units %p comes back %j', (typed, lines) => {
  expect(returnLines(invoiceWith(), withUnits(typed))).toEqual(lines);
});

it('leaves damaged goods off the shelf, also when the reason is changed back', () => {
  const { lines } = invoiceWith();
  // Choosing damaged goods writes restock false into each line of the bill. The second choice
  // changes just the reason, so that answer remains.
  const damaged = chooseReason(withUnits('5'), 'Damaged', lines);
  const changed = chooseReason(damaged, 'NotNeeded', lines);
  expect(returnLines(invoiceWith(), changed)).toEqual([{ invoiceLineNumber: 1, units: 5, restock: false }]);
});

// With nothing chosen, a bill with a credit amount prefers the customer's account and others
// prefer cash. A chosen method that isn't offered gives undefined and doesn't fall back to cash,
// so the user has to choose again.
it.each([
  [{ creditAmount: 0, customerId: null }, null, 'Cash'],
  [{ creditAmount: 21, customerId: 'c1' }, null, 'Credit'],
  [{ creditAmount: 0, customerId: 'c1' }, 'Upi', 'Upi'],
  [{ creditAmount: 0, customerId: null }, 'Credit', undefined],
  [{ creditAmount: 0, customerId: undefined }, 'Credit', undefined],
])('money for the bill %j, with %p chosen, goes back by %p', (bill, chosen, wanted) => {
  const invoice = invoiceWith(bill);
  expect(refundMethod(invoice, refundMethods(invoice, METHODS), chosen)?.id).toBe(wanted);
});

it('asks for what is missing, one after the other', () => {
  const card = method('Card', { requiresReference: true });
  const other = { ...withUnits('5'), reason: 'Other' } as const;
  const keyOf = (...given: Parameters<typeof missingIn>) =>
    (missingIn(...given) as { key: string } | null)?.key;
  // The method is missing here as well, but the notes are checked first.
  expect(keyOf(other, QUOTE, undefined)).toBe('invoices.returns.otherNeedsNotes');
  expect(keyOf({ ...other, notes: 'Allergic' }, QUOTE, undefined)).toBe('invoices.returns.chooseMethod');
  expect(keyOf(withUnits('5'), QUOTE, card)).toBe('invoices.returns.enterReference');
  // With a refund of 0 the check ends before the method and the reference, and the request carries
  // no refunds even though a method is passed in.
  const nothingDue = { ...QUOTE, refund: 0 };
  expect(keyOf(withUnits('5'), nothingDue, undefined)).toBeUndefined();
  expect(requestOf(invoiceWith(), withUnits('5'), nothingDue, card).refunds).toEqual([]);
});

it('says what goes back as points, and what as money', () => {
  const said = (refund: number) =>
    confirmationText(
      returnLines(invoiceWith(), withUnits('5')),
      { ...QUOTE, asPoints: 50, refund },
      METHODS[1],
      null,
    );
  expect(said(5)).toMatch(/₹50\.00 goes back as loyalty points\. Refund by Cash\.$/);
  expect(said(0)).toMatch(/₹50\.00 goes back as loyalty points\. No money goes back\.$/);
});

/**
 * The given answers are spread last, so a test can replace a default route.
 */
async function openForm(answers: Answers) {
  const server = fakeServer(
    {
      'GET /api/v1/sales/invoices/i1': () => invoiceWith(),
      'GET /api/v1/payment-methods': () => METHODS,
      'POST /api/v1/sales/returns/quote': () => QUOTE,
      ...answers,
    },
    cashierWith('returns.create'),
  );
  await renderInApp(SalesReturnFormScreen, {
    server,
    params: { invoiceId: 'i1' },
    routes: ['SalesReturnDetail'],
  });
  fireEvent.changeText(await screen.findByTestId('return-units-1'), '5');
  // The save button stays disabled until the quote is current, so the helper waits for the amount.
  await screen.findByText('₹11.00');
  return server;
}

/**
 * The first press opens the confirmation, the second one sends the return.
 */
const save = async () => {
  await act(async () => void fireEvent.press(screen.getByTestId('return-save')));
  const confirm = screen.getByRole('button', { name: 'Save credit note' });
  await act(async () => void fireEvent.press(confirm));
};

it('asks for the new amount when something else has come back meanwhile', async () => {
  // The quote route answers with a copy, so changing this object later alters what the server
  // expects but not the quote that the form already holds.
  const due = { ...QUOTE };
  const server = await openForm({
    'POST /api/v1/sales/returns/quote': () => ({ ...due }),
    'POST /api/v1/sales/returns': ({ body }) => {
      const { expectedRefund } = body as { expectedRefund: number };
      if (expectedRefund === due.refund) return { id: 'n1', number: 'CN/1' };
      throw refusal(422, { code: 'sales_return.refund_changed', detail: '₹10.00 is due back now.' });
    },
  });
  // The form still expects 11, so the first save is refused; the second one sends the new amount
  // of 10 and passes.
  due.refund = 10;
  await save();
  await waitFor(() => expect(screen.queryByText(/^Give back ₹/)).not.toBeOnTheScreen());
  expect(await screen.findByText('₹10.00')).toBeOnTheScreen();
  expect(screen.getByText('₹10.00 is due back now.')).toBeOnTheScreen();

  await save();
  expect(await screen.findByText('SalesReturnDetail')).toBeOnTheScreen();
  // One quote for the typed units and one after the refusal.
  expect(server.sent('POST /api/v1/sales/returns/quote')).toHaveLength(2);
});
