/*
 * Checks which single reason wins, and where it points, when a bill can't be paid. Each row lays
 * its changes over a sound bill of two lines, dolo at 0 and zinc at 1, and over a price without
 * errors, then compares the whole result. Several rows carry two obstacles at once, so they also
 * pin down the order of the checks.
 */
import { ApiError } from '@/api/ApiError';
import { testProduct } from '@/testing/products';

import { whyPayIsDisabled } from './whyPayIsDisabled';
import { newLine } from '../bill/addToBill';
import type { Bill, BillLine } from '../bill/bill';
import { newBill } from '../bill/openBills';
import type { QuoteState } from '../quote/createQuoteLoop';

const dolo = newLine(testProduct({ id: 'dolo', name: 'Dolo 650' }));
const zinc = newLine(testProduct({ id: 'zinc', name: 'Zinc 20' }));
const syrup = newLine(testProduct({ id: 'syrup', name: 'Cough Syrup', requiresPrescription: true }));
const sedative = newLine(
  testProduct({ id: 'alp', name: 'Alp 0.5', requiresPrescription: true, schedule: 'ScheduleH1' }),
);
const named = { doctorName: 'Dr Rao', registration: '', patientName: 'Anita' };
/**
 * No row gets as far as comparing the quote with the request, so it only has to be something other
 * than null.
 */
const request = {} as QuoteState['request'];
/**
 * Has no status, so it doesn't count as a refusal: its row expects quoteFailed although zinc is
 * short as well.
 */
const unanswered = new ApiError({ code: 'timeout' });
const refused = new ApiError({ status: 422, code: 'sales.pack_invalid' });
const aboveLimit = new ApiError({ status: 422, code: 'sales.discount_above_limit' });

/**
 * Spoils only the second line; the expected place 1 then shows that the line was searched for, not
 * assumed.
 */
const second = (change: Partial<BillLine>): Partial<Bill> => ({ lines: [dolo, { ...zinc, ...change }] });

test.each<[string, Partial<Bill>, Partial<QuoteState>, unknown]>([
  ['needRx', { lines: [syrup] }, {}, 'prescription'],
  ['needRegistration', { lines: [sedative], prescription: named }, {}, 'prescription'],
  ['pricing', {}, { isPricing: true }, undefined],
  ['notEnoughStock', {}, { error: refused, shortProducts: ['zinc'] }, 1],
  ['quoteFailed', {}, { error: unanswered, shortProducts: ['zinc'] }, 'messages'],
  ['refused', {}, { error: refused, refusedLine: zinc.key }, 1],
  ['refused', {}, { error: refused }, 'messages'],
  ['fixDiscount', {}, { error: aboveLimit, refusedLine: zinc.key }, 1],
  ['fixDiscount', second({ discount: '5%' }), { request: null }, 1],
  ['enterQuantity', second({ quantity: '' }), { request: null }, 1],
  ['enterQuantity', second({ quantity: '0' }), { request: null }, 1],
  ['fixDelivery', { delivery: { charge: 'free' } }, { request: null }, 'details'],
])('%s: %j', (reason, bill, price, place) => {
  const situation = {
    canSell: true,
    isOffline: false,
    bill: { ...newBill(1), lines: [dolo, zinc], ...bill },
    price: {
      request,
      quote: null,
      quotedRequest: null,
      quotedLines: {},
      error: null,
      refusedLine: null,
      isPricing: false,
      shortProducts: [],
      stockMessage: null,
      ...price,
    },
  };
  // toEqual treats an undefined place like an absent one, which the pricing row relies on.
  expect(whyPayIsDisabled(situation)).toEqual({ reason: `billing.payReason.${reason}`, place });
});
