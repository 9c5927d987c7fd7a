/*
 * Answers what the reminders that a branch sent in a period brought back, in total, by kind and as
 * a list of sales. Reminders are picked by the day they were sent, wonBackSale looks for the sale
 * of each, and one map by invoice feeds both the figures and the list.
 */
import type { ReminderSummary } from '@/features/reports/reminders/reminderSummary';
import { todayIst } from '@/format/dates';

import { checkPeriod } from './reportPeriod';
import { wonBackSale, type WonBack } from './wonBackSale';
import type { Reminder } from '../customers/sentReminder';
import { sumInPaise, toRupees } from '../money/amounts';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

/** What came of the reminders that a branch has sent its customers. */
export function reminderResultRoutes({ get }: Api, service: Service): void {
  const { state } = service;

  get('/customers/reminders/summary', 'reports.view', ({ branch, query }): ReminderSummary => {
    const { from, to } = checkPeriod(query, service);
    const sent = state.reminders.where({ branchId: branch.id }).filter(({ sentAt }) => {
      // The day is the Indian one: a reminder sent at 20:00 UTC on 9 March counts for 10 March.
      const day = todayIst(sentAt);
      return day >= from && day <= to;
    });
    const bills = new Map<string, WonBack>();
    for (const reminder of sent) {
      const sale = wonBackSale(state, reminder);
      // A customer reminded twice still brought only one bill.
      if (sale && !bills.has(sale.invoiceId)) bills.set(sale.invoiceId, sale);
    }
    const wonBack = [...bills.values()];
    // A bill counts for the kind of the reminder that claimed it first. A customer with bills
    // under both kinds is counted in each, but once in the total.
    const count = (kind?: Reminder['kind']) => {
      const isCounted = (row: { kind: Reminder['kind'] }) => kind === undefined || row.kind === kind;
      const sales = wonBack.filter(isCounted);
      return {
        messages: sent.filter(isCounted).length,
        customersBack: new Set(sales.map(({ customerId }) => customerId)).size,
        sales: toRupees(sumInPaise(sales.map(({ payable }) => payable))),
      };
    };
    return {
      total: count(),
      refill: count('Refill'),
      stopped: count('Stopped'),
      wonBack: wonBack.map(({ kind: _kind, customerId: _customerId, ...sale }) => sale),
    };
  });
}
