import { addDays } from '@/format/days';

import type { Demo } from './demoPharmacy';
import { PHARMACY } from './organizations';
import { createRandom } from './random';
import { creditEntry } from '../sales/creditEntry';

/** Most old debts are paid; what is left is on its way, due this week or late. One business has paid ahead. */
export function demoCustomerAccounts({ state, today }: Demo): void {
  const random = createRandom('customer accounts');
  state.customerLedger.put({
    id: 'b-1-advance',
    organizationId: PHARMACY,
    branchId: 'kothrud',
    partyId: 'b-1',
    type: 'Collection',
    date: addDays(today, -2),
    dueDate: null,
    amount: -25_000,
    reference: null,
  });
  for (const invoice of state.invoices.filter(({ creditAmount }) => creditAmount > 0)) {
    const sale = state.customerLedger.put(creditEntry(PHARMACY, invoice));
    const date = addDays(sale.date, random.between(5, 35));
    if (!random.chance(80) || date > today) continue;
    state.customerLedger.put({
      ...sale,
      id: `${sale.id}-paid`,
      type: 'Collection',
      date,
      dueDate: null,
      amount: -sale.amount,
    });
  }
}
