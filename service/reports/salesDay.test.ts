/*
 * Puts bills, collections and credit notes straight into an empty state and checks the sums of two
 * neighbouring days in paise. Several of the records are there to be left out, because of their
 * branch, date or status.
 */
import { salesByDay } from './salesDay';
import type { Collection } from '../customers/customerAccount';
import type { LedgerEntry } from '../ledger/ledgerEntry';
import { createState } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';

it('sums what a branch sold and took back on each day, without what was cancelled', () => {
  const state = createState();
  // The cast allows a bill with few fields; changes come last, so they win over the defaults.
  const bill = (id: string, changes: Partial<Invoice>) =>
    state.invoices.put({
      id,
      branchId: 'kothrud',
      invoiceDate: '2026-02-28',
      status: 'Posted',
      payable: 0.1,
      creditAmount: 0,
      payments: [{ kind: 'Cash', methodName: 'Cash', amount: 0.1, reference: null, change: null }],
      ...changes,
    } as Invoice);
  bill('1', {});
  bill('2', {});
  // Wholly on account, so it adds to sales and creditSales but brings no payment.
  bill('3', { payable: 0.2, creditAmount: 0.2, payments: [] });
  bill('4', { status: 'Cancelled', payable: 500 });
  bill('5', { branchId: 'baner' });
  bill('6', { invoiceDate: '2026-03-02' });
  const receipt = { branchId: 'kothrud', receivedOn: '2026-03-01', status: 'Posted', amount: 250.5 };
  state.collections.put({ ...receipt, id: 'c' } as Collection);
  // One was cancelled on its own day; a cheque bounced in the next month, which changes nothing of this one.
  for (const [id, date] of [
    ['d', '2026-03-01'],
    ['e', '2026-04-02'],
  ]) {
    state.collections.put({ ...receipt, id, status: 'Cancelled' } as Collection);
    // The entry named after the collection with -undone tells on which day it was taken back.
    state.customerLedger.put({ id: `${id}-undone`, date } as LedgerEntry);
  }

  const note = {
    branchId: 'kothrud',
    returnDate: '2026-03-01',
    refund: 11,
    creditedToAccount: 1,
    refunds: [{ kind: 'Cash', methodName: 'Cash', amount: 10, reference: null }],
  };
  state.salesReturns.put({ ...note, id: 'n', invoiceId: '1' } as SalesReturn);
  // Bill 4 is cancelled, so this note is left out, though it is otherwise like the one before.
  state.salesReturns.put({ ...note, id: 'o', invoiceId: '4' } as SalesReturn);

  // Sales are 10 + 10 + 20 = 40 paise. Collections are c and e, 2 × 25,050 = 50,100, as d was
  // undone on its own day. The refund of 1100 is 100 to the account and 1000 in cash.
  expect(salesByDay(state, 'kothrud', '2026-02-28', '2026-03-01')).toEqual([
    {
      date: '2026-02-28',
      invoices: 3,
      cancelled: 1,
      sales: 40,
      creditSales: 20,
      collections: 0,
      returns: 0,
      refunds: 0,
      creditedRefunds: 0,
      payments: [{ method: 'Cash', kind: 'Cash', amount: 20 }],
      refundPayments: [],
    },
    {
      date: '2026-03-01',
      invoices: 0,
      cancelled: 0,
      sales: 0,
      creditSales: 0,
      collections: 50_100,
      returns: 1,
      refunds: 1100,
      creditedRefunds: 100,
      payments: [],
      refundPayments: [{ method: 'Cash', kind: 'Cash', amount: 1000 }],
    },
  ]);
});
