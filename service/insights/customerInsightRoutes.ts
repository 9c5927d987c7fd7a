/*
 * Answers two requests about the customers of a branch, a summary and a list, both from the same
 * scoring as of today.
 */
import { todayIst } from '@/format/dates';

import { customerPage, scoredCustomers, summaryOf } from './customerInsight';
import type { Api } from '../server/api';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';

/** How the customers of a branch buy, and whom it may lose. */
export function customerInsightRoutes({ get }: Api, { state, now }: Service): void {
  const scored = (branch: Branch) => scoredCustomers(state, branch, todayIst(now()));

  get('/customer-insights/summary', 'ai.customer_insights', ({ branch }) => summaryOf(scored(branch)));

  // Lacking customers.view doesn't refuse the request; it only turns showsDetails off, so the list
  // comes without names.
  get('/customer-insights/customers', 'ai.customer_insights', ({ branch, query, may, language }) =>
    customerPage(state, scored(branch), query, { language, showsDetails: may('customers.view') }),
  );
}
