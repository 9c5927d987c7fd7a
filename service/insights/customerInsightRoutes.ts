import type { CustomerInsight, CustomerInsightPage } from '@/features/insights/customers/customerInsight';
import { dayText, todayIst } from '@/format/dates';

import { churnReason, scoredCustomers, summaryOf } from './customerInsight';
import { toRupees } from '../money/amounts';
import type { Api } from '../server/api';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';

/** How the customers of a branch buy, and whom it may lose. */
export function customerInsightRoutes({ get }: Api, { state, now }: Service): void {
  const scored = (branch: Branch) => scoredCustomers(state, branch, todayIst(now()));

  get('/customer-insights/summary', 'ai.customer_insights', ({ branch }) => summaryOf(scored(branch)));

  get(
    '/customer-insights/customers',
    'ai.customer_insights',
    ({ branch, query, may, language }): CustomerInsightPage => {
      const { asOf, today, customers, isEnough } = scored(branch);
      const customerDetailsShown = may('customers.view');
      const wanted = customers.filter(
        ({ segment, churn }) =>
          (!query.segment || (isEnough && segment === query.segment)) &&
          (!query.churnRisk || churn.risk === query.churnRisk),
      );
      const rows = wanted.map((customer) => ({ ...customer, id: customer.customerId }));
      const { items, page, totalCount } = pageOf(rows, query);
      return {
        page,
        totalCount,
        totalPages: Math.ceil(totalCount / Math.max(1, Number(query.pageSize) || totalCount)),
        asOf,
        customerDetailsShown,
        items: items.map((customer): CustomerInsight => {
          const { customerId, days, paise, segment, churn } = customer;
          const { name, mobile } = state.customers.get(customerId) ?? {};
          return {
            customerId,
            ...(customerDetailsShown && { name, mobile }),
            segment: isEnough ? segment : null,
            visits: days.length,
            lastPurchase: dayText(days.at(-1) ?? today),
            value: toRupees(paise),
            churn: { ...churn, explanation: churnReason(customer, today, language) },
          };
        }),
      };
    },
  );
}
