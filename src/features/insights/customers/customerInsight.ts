import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import { statusTable } from '@/components/display/statusTexts';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';
import type { Rupees } from '@/format/money';
import type { ToneName } from '@/theme/tones';

/** The groups of customers, the best first. */
export const SEGMENTS = {
  Champions: 'green',
  Loyal: 'teal',
  New: 'blue',
  Promising: 'indigo',
  NeedsAttention: 'plum',
  AtRisk: 'rose',
  Hibernating: 'slate',
  Lost: 'slate',
} as const satisfies Record<string, ToneName>;

export type Segment = keyof typeof SEGMENTS;

export function isSegment(segment: string | null | undefined): segment is Segment {
  return Object.hasOwn(SEGMENTS, segment ?? '');
}

export const CHURN_RISKS = statusTable({
  High: { label: 'insights.data.churn.High', tone: 'error' },
  Medium: { label: 'insights.data.churn.Medium', tone: 'warning' },
  Low: { label: 'insights.data.churn.Low', tone: 'success' },
});

/** How many customers belong to one group, and what they bought. */
export interface CustomerSegmentSummary {
  segment: string;
  customers: number;
  value: Rupees;
  highChurnRisk: number;
}

/** The customers of a branch by how lately, how often and for how much they buy. */
export interface CustomerInsightsSummary {
  /** Only with "Ready" there are enough customers for segments. */
  status: string;
  from: string;
  asOf: string;
  /** How many customers have bought something. */
  customers: number;
  /** What these customers bought, less refunds. */
  value: Rupees;
  /** Bills without a customer. */
  walkInInvoices: number;
  /** How many customers have to have bought something before there are segments. */
  requiredCustomers?: number;
  segments?: CustomerSegmentSummary[];
  churn?: { high: number; medium: number; low: number; insufficientHistory: number };
  modelVersion: string;
}

export interface CustomerChurn {
  /** "High", "Medium" or "Low"; nothing when there were too few visits. */
  risk?: string | null;
  /** "Scored" when there is an estimate. */
  status: string;
  /** The chance, from 0 to 1, that the customer would have come back by now. */
  overdueProbability?: number | null;
  explanation?: string | null;
}

export interface CustomerInsight {
  customerId: string;
  /** Missing, like `mobile`, for users who may not see customers. */
  name?: string | null;
  mobile?: string | null;
  segment?: string | null;
  visits: number;
  lastPurchase: string;
  value: Rupees;
  churn?: CustomerChurn | null;
}

/** Part of a list of customers, those with the highest value first. */
export interface CustomerInsightPage {
  items: CustomerInsight[];
  page: number;
  totalPages: number;
  totalCount: number;
  asOf: string;
  customerDetailsShown: boolean;
}

/** Chooses the customers of a list: those of a segment or of a churn risk. */
export interface CustomerFilter {
  segment?: string;
  churnRisk?: string;
}

const CUSTOMERS = '/api/v1/customer-insights/customers';
const PAGE_SIZE = 25;
const MOST_AT_RISK = 5;

export function fetchInsights(api: ApiClient, branchId: string): Promise<CustomerInsightsSummary> {
  return api
    .get<CustomerInsightsSummary>(`/api/v1/customer-insights/summary?branchId=${branchId}`)
    .then(withoutNulls);
}

/** The first customers who will probably not come back. */
export function fetchMostAtRisk(api: ApiClient, branchId: string): Promise<CustomerInsightPage> {
  return api.get(`${CUSTOMERS}?branchId=${branchId}&churnRisk=High&page=1&pageSize=${MOST_AT_RISK}`);
}

export function customerPaths(branchId: string, { segment, churnRisk }: CustomerFilter) {
  return pagePaths(CUSTOMERS, { branchId, segment, churnRisk, pageSize: PAGE_SIZE });
}

type ListedCustomer = CustomerInsight & { id: string };

/**
 * One page of a list of customers. Each has an `id`, by which a customer who moves to another page meanwhile
 * isn't shown twice.
 */
export async function fetchCustomerPage(
  api: ApiClient,
  path: string,
): Promise<Omit<CustomerInsightPage, 'items'> & PagedResult<ListedCustomer>> {
  const page = await api.get<CustomerInsightPage>(path);
  return { ...page, items: page.items.map((customer) => ({ ...customer, id: customer.customerId })) };
}

/** Whether a request has failed because customer insights are off in this business. */
export function isSwitchedOff(error: Error | null): boolean {
  return error instanceof ApiError && error.code === 'customer_insights.disabled';
}
