import type {
  CustomerInsight,
  CustomerInsightPage,
  CustomerInsightsSummary,
} from '@/features/insights/customers/customerInsight';
import { todayIst } from '@/format/dates';
import { dayText } from '@/format/days';

import type { Buyer } from './buyers';
import { churnReason, REQUIRED_CUSTOMERS, scoredCustomers, SEGMENT_ORDER } from './customerScores';
import { toRupees } from '../money/amounts';
import type { Api } from '../server/api';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';

/** Changes whenever customers are scored in another way. */
const MODEL_VERSION = 'rfm-1';

/** How the customers of a branch buy, and whom it may lose. */
export function customerInsightRoutes({ get }: Api, { state, now }: Service): void {
  function scored(branch: Branch) {
    if (!settingsOf(state, branch.organizationId).customerInsightsEnabled)
      refuse('customer_insights.disabled');
    return scoredCustomers(state, branch.id, todayIst(now()));
  }

  get('/customer-insights/summary', 'ai.customer_insights', ({ branch }): CustomerInsightsSummary => {
    const { from, asOf, walkInInvoices, customers, isEnough } = scored(branch);
    const atRisk = (risk: string | null, among = customers) =>
      among.filter(({ churn }) => churn.risk === risk).length;
    return {
      status: isEnough ? 'Ready' : 'InsufficientCustomers',
      from,
      asOf,
      customers: customers.length,
      value: valueOf(customers),
      walkInInvoices,
      requiredCustomers: REQUIRED_CUSTOMERS,
      segments: isEnough
        ? SEGMENT_ORDER.map((segment) => {
            const members = customers.filter((customer) => customer.segment === segment);
            return {
              segment,
              customers: members.length,
              value: valueOf(members),
              highChurnRisk: atRisk('High', members),
            };
          })
        : [],
      churn: {
        high: atRisk('High'),
        medium: atRisk('Medium'),
        low: atRisk('Low'),
        insufficientHistory: atRisk(null),
      },
      modelVersion: MODEL_VERSION,
    };
  });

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

function valueOf(buyers: Buyer[]): number {
  return toRupees(buyers.reduce((sum, { paise }) => sum + paise, 0));
}
