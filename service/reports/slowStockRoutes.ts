/*
 * Serves the slow stock of the caller's branch at two addresses, as a report with totals and as a
 * CSV file. Both take the days from the query and get their items through one helper, so they
 * refuse the same input and list the same goods.
 */
import type { SlowStockReport } from '@/features/reports/slowStock/slowStock';
import { todayIst } from '@/format/dates';
import { addDays } from '@/format/days';

import { reportCsv } from './reportCsv';
import { unsoldSince } from './slowStock';
import { sumInPaise, toRupees } from '../money/amounts';
import type { Api, Call } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** What lies in a branch and nobody buys, the most valuable first. */
export function slowStockRoutes({ get }: Api, service: Service): void {
  function slowItems({ branch, query }: Pick<Call, 'branch' | 'query'>) {
    // Without days in the query this is NaN, which the next check refuses.
    const days = Number(query.days);
    if (!Number.isInteger(days) || days < 1) refuse('report.period_invalid');
    const since = addDays(todayIst(service.now()), -days);
    return { days, items: unsoldSince(service.state, branch.id, since) };
  }

  get('/reports/slow-stock', 'reports.view', (call): SlowStockReport => {
    const { days, items } = slowItems(call);
    const costs = items.map(({ valueAtCost }) => valueAtCost);
    // The total cost needs the further right to see finances, and a known cost for every item.
    const isCosted = costs.every((cost) => cost !== null) && call.may('reports.financial');
    return {
      days,
      valueAtMrp: toRupees(sumInPaise(items.map(({ valueAtMrp }) => valueAtMrp))),
      valueAtCost: isCosted ? toRupees(sumInPaise(costs)) : null,
      items: items.map(({ valueAtCost: _valueAtCost, ...item }) => item),
    };
  });

  // Cost has no column here, so the right to view reports is enough.
  get('/reports/slow-stock.csv', 'reports.view', (call): string =>
    reportCsv(
      call.reply,
      ['Item', 'On hand', 'Unit', 'Last sold', 'Nearest expiry', 'Value at MRP'],
      slowItems(call).items.map(({ name, onHand, baseUnit, lastSold, nearestExpiry, valueAtMrp }) => [
        name,
        onHand,
        baseUnit,
        lastSold,
        nearestExpiry,
        valueAtMrp,
      ]),
    ),
  );
}
