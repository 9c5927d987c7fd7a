/*
 * Follows one reminder through reminderSummary to the bill it won back, with a state that holds
 * only what the summary reads.
 */
import { reminderSummary } from './reminderSummary';
import type { Product } from '../catalog/product';
import { createState } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';
import type { Composition } from '../substitutes/composition';

it('wins back who buys the same from another maker, for what was kept of the bill', () => {
  const state = createState();
  // Dolo and Crocin have the same contents, so either answers a reminder for the other. Aspirin
  // doesn't.
  for (const [id, contents] of [
    ['Dolo', 'paracetamol'],
    ['Crocin', 'paracetamol'],
    ['Aspirin', 'aspirin'],
  ]) {
    state.products.put({ id, name: id, composition: null, dosageForm: 'Tablet' } as Product);
    state.compositions.put({ id, contents, releaseType: 'Immediate', labelText: null } as Composition);
  }
  const sell = (id: string, invoiceDate: string, productName: string) =>
    state.invoices.put({
      id,
      branchId: 'kothrud',
      number: id,
      invoiceDate,
      createdAt: `${invoiceDate}T06:00:00Z`,
      status: 'Posted',
      customerId: 'asha',
      customerName: 'Asha',
      payable: 100,
      lines: [{ productId: productName, productName, baseUnits: 10, returnedUnits: 0 }],
    } as Invoice);
  // This bill comes first and is within the seven days, but must be passed over for its contents.
  sell('1', '2026-03-02', 'Aspirin');
  sell('2', '2026-03-03', 'Crocin');
  // Of the 100 paid, 40 went back, so the reminder brought 60.
  state.salesReturns.put({ id: 'n', invoiceId: '2', refund: 40 } as SalesReturn);
  state.reminders.put({
    id: 'r',
    branchId: 'kothrud',
    customerId: 'asha',
    kind: 'Refill',
    productIds: ['Dolo'],
    sentAt: '2026-03-01T06:00:00Z',
  });

  const { total, wonBack } = reminderSummary(state, 'kothrud', { from: '2026-03-01', to: '2026-03-10' });
  expect(total).toEqual({ messages: 1, customersBack: 1, sales: 60 });
  // The product named is the one reminded of, not the Crocin that was bought.
  expect(wonBack).toMatchObject([{ invoiceNumber: '2', productName: 'Dolo', payable: 60 }]);
});
