/*
 * Fills the state with a closed branch's records from six financial years back. Cash bills already
 * in the state are copied under old dates, daily summaries are computed from the copies, and
 * counts and cancelled orders follow. Invoices and suppliers must therefore be there beforehand.
 */
import { currentStartYear } from '@/features/setup/years/financialYear';
import { addDays } from '@/format/dates';

import type { Demo } from './demo';
import { salesByDay } from '../reports/salesDay';

const YEARS_AGO = 6;
const BILLS = 500;
const DAYS = 300;
const COUNTS = 40;
const ORDERS = 12;

/** The records of a branch that has closed since, from a year old enough to be archived. */
export function demoOldYear({ state, now }: Demo): void {
  const branchId = 'camp';
  const startYear = currentStartYear(now) - YEARS_AGO;
  // Bill 300 falls on 1 April again, so with all 500 bills the first 200 days have two each.
  const dayOf = (index: number) => addDays(`${startYear}-04-01`, index % DAYS);

  // Only posted bills without credit or customer serve as models, so a copy leaves no debt and
  // concerns no customer.
  const models = state.invoices.filter(
    ({ creditAmount, customerId, status }) => creditAmount === 0 && !customerId && status === 'Posted',
  );
  for (const [index, model] of models.slice(0, BILLS).entries()) {
    const invoiceDate = dayOf(index);
    const number = `CMP/${startYear}/${String(index + 1).padStart(5, '0')}`;
    // Keeps the model's time of day: the first ten characters of the timestamp are its date.
    const createdAt = `${invoiceDate}${model.createdAt.slice(10)}`;
    state.invoices.put({
      ...model,
      id: `${branchId}-bill-${index}`,
      branchId,
      number,
      invoiceDate,
      createdAt,
    });
  }
  // Must follow the loop above, whose bills it adds up.
  for (const day of salesByDay(state, branchId, dayOf(0), dayOf(DAYS - 1))) {
    state.salesSummaries.put({ id: `${branchId} ${day.date}`, branchId, ...day });
  }
  for (let index = 0; index < COUNTS; index++) {
    state.counts.put({
      id: `${branchId}-count-${index}`,
      branchId,
      locationId: `${branchId}-store`,
      status: 'Submitted',
      startedAt: `${dayOf(index * 7)}T15:00:00.000Z`,
      adjustmentId: null,
      lines: [],
    });
  }
  const supplierId = state.suppliers.all()[0]?.id ?? '';
  for (let index = 0; index < ORDERS; index++) {
    state.purchaseOrders.put({
      id: `${branchId}-order-${index}`,
      branchId,
      version: 1,
      number: `PO/${startYear}/${String(index + 1).padStart(5, '0')}`,
      status: 'Cancelled',
      supplierId,
      expectedOn: null,
      sentOn: dayOf(index * 20),
      notes: null,
      lines: [],
    });
  }
}
