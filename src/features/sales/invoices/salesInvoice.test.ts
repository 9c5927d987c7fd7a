/*
 * Checks the arithmetic and the fallbacks of bills: what came back, what may still come back, how
 * a status reads, and which icon a payment gets.
 */
import { paymentIcon } from '@/features/setup/paymentMethods/paymentMethod';
import { t } from '@/i18n/translate';

import { invoiceStatus } from './InvoiceStatusChip';
import { mayReturn, returnableUnits, unitsBack, type InvoiceLine, type SalesInvoice } from './salesInvoice';

/**
 * Each number makes one line of 10 base units with that many returned. The cast covers the fields
 * left out.
 */
const bill = (status: SalesInvoice['status'], ...returned: number[]) =>
  ({ status, lines: returned.map((returnedUnits) => ({ baseUnits: 10, returnedUnits })) }) as SalesInvoice;

// One line with units left is enough: 10 and 4 back leave 6 on the second.
test.each([
  [bill('Posted', 0, 0), 0, true],
  [bill('Posted', 10, 4), 14, true],
  [bill('Posted', 10, 10), 20, false],
  [bill('Cancelled', 0), 0, false],
])('goods come back until nothing is left of a posted bill: %j', (invoice, cameBack, moreCanCome) => {
  expect([unitsBack(invoice), mayReturn(invoice)]).toEqual([cameBack, moreCanCome]);
});

test('what is left of a line is exact', () => {
  expect(returnableUnits({ baseUnits: 10, returnedUnits: 9.9 } as InvoiceLine)).toBe(0.1);
});

// A status that isn't known, such as 'Archived', falls back to the look of a posted bill.
test.each([
  ['Posted', undefined, 'Paid', 'soft'],
  ['Posted', 0, 'Paid', 'soft'],
  ['Posted', 120.5, 'Part on credit', 'soft'],
  ['Cancelled', 120.5, 'Cancelled', 'outline'],
  ['Archived', 0, 'Paid', 'soft'],
])('a bill that is %s with %p on credit reads "%s"', (status, credit, label, variant) => {
  expect(invoiceStatus(t, status, credit)).toMatchObject({ label, variant });
});

test('a payment of a new kind has an icon too', () => {
  expect(['Upi', 'Points'].map(paymentIcon)).toEqual(['qrcode', 'cash-multiple']);
});
