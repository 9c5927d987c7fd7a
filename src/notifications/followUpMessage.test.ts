/*
 * Checks the wording of the follow-up notification as a pure function of its lists, with no server
 * or device. One test fills all five lists and compares the whole message; the other covers where
 * the link leads and when there is no message.
 */
import type { Receivable } from '@/features/customers/receivables/receivable';
import type { RefillDue } from '@/features/customers/refills/refill';
import type { Payable } from '@/features/purchasing/payables/payable';
import type { HomeDelivery } from '@/features/sales/deliveries/homeDelivery';

import { followUpMessage } from './followUpMessage';

/**
 * The builders fill just the fields that the message reads and cast the rest away.
 */
const refills = (...names: string[]) => names.map((customerName) => ({ customerName }) as RefillDue);
const delivery = (customerName: string | null) => ({ customerName, invoiceNumber: 'INV-7' }) as HomeDelivery;
const receivable = (customerName: string, overdue: number | null) =>
  ({ customerName, overdue }) as Receivable;
const payable = (supplierName: string, overdue: number, dueWithin7Days: number) =>
  ({ supplierName, overdue, dueWithin7Days }) as Payable;

test('everything to follow up has its line, in order of urgency', () => {
  // Each list also holds a borderline entry: a fourth name that becomes an ellipsis, a delivery
  // without a customer that shows its invoice number, and overdue amounts of 0 and null that drop
  // out. The suppliers' sum is 100000 + 50000 + 0 + 2500 = 152500, written ₹1,52,500.
  const message = followUpMessage(refills('Asha', 'Bina', 'Chetan', 'Dev'), refills('Esha'), {
    deliveries: [delivery('Farhan'), delivery(null)],
    receivables: [receivable('Gita', 1200.4), receivable('Hari', 0), receivable('Indu', null)],
    payables: [
      payable('Jaya Pharma', 100000, 50000),
      payable('Kiran Medico', 0, 2500),
      payable('Lata', 0, 0),
    ],
  });
  expect(message).toEqual({
    title: 'Today at your pharmacy',
    body: [
      '4 refills due: Asha, Bina, Chetan…',
      '1 customer stopped buying their regular medicine: Esha',
      '2 home deliveries not delivered yet: Farhan, INV-7',
      '1 customer overdue on khata, ₹1,200: Gita',
      '₹1,52,500 to pay 2 suppliers, overdue or due this week: Jaya Pharma, Kiran Medico',
    ].join('\n'),
    link: 'tarvelo://refills',
  });
});

test('without refills the notification leads home, and without any work there is none', () => {
  expect(followUpMessage([], [], { deliveries: [delivery('Asha')] })?.link).toBe('tarvelo://home');
  expect(followUpMessage([], refills('Asha'))?.link).toBe('tarvelo://refills');
  // A customer who owes nothing overdue isn't work, so a list that isn't empty can still give no
  // message.
  expect(followUpMessage([], [], { receivables: [receivable('Hari', 0)] })).toBeUndefined();
});
