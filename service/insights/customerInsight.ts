import {
  SEGMENTS,
  type CustomerChurn,
  type CustomerInsight,
  type CustomerInsightPage,
  type CustomerInsightsSummary,
  type Segment,
} from '@/features/insights/customers/customerInsight';
import { addDays, dayNumber, dayText } from '@/format/dates';
import type { Paise } from '@/format/money';
import type { Language } from '@/i18n/languages';

import { toPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { daysOf } from '../reports/reportPeriod';
import { returnsOn } from '../reports/salesDay';
import { isKept, type Invoice } from '../sales/salesInvoice';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';

const SEGMENTS_IN_ORDER = Object.keys(SEGMENTS) as Segment[];

const LOOK_BACK_DAYS = 364;
/**
 * How many customers have to have bought something before they are divided into groups: among fewer nobody stands
 * out.
 */
const REQUIRED_CUSTOMERS = 20;
/** From so many visits on somebody is a regular; with fewer nobody can tell when they come back. */
const REGULAR_VISITS = 3;
const OFTEN_VISITS = 5;
/** Days since the last visit. */
const RECENT = 30;
const SLOWING = 60;
const LONG_AGO = 120;

/** Nobody is sure to come, so no chance is higher than this. */
const HIGHEST_CHANCE = 0.99;
const HIGH_RISK = 0.9;
const MEDIUM_RISK = 0.75;

/** Changes whenever customers are scored in another way. */
const MODEL_VERSION = 'rfm-1';

/** Everybody who bought at a branch within a year, the highest value first. */
export function scoredCustomers(state: State, { id: branchId, organizationId }: Branch, asOf: string) {
  if (!settingsOf(state, organizationId).customerInsightsEnabled) refuse('customer_insights.disabled');
  const from = addDays(asOf, -LOOK_BACK_DAYS);
  const today = dayNumber(asOf) ?? 0;
  const { buyers, walkInInvoices } = buyersAt(state, branchId, from, asOf);
  const leastOfBest = buyers[Math.floor(buyers.length / 5)]?.paise ?? 0;
  const customers = buyers.map((buyer) => ({
    ...buyer,
    segment: segmentOf(buyer, today, leastOfBest),
    churn: churnOf(buyer, today),
  }));
  return { from, asOf, today, walkInInvoices, customers, isEnough: customers.length >= REQUIRED_CUSTOMERS };
}

/** How many customers belong to each group, and how many the branch may lose. */
export function summaryOf(scored: ReturnType<typeof scoredCustomers>): CustomerInsightsSummary {
  const { from, asOf, walkInInvoices, customers, isEnough } = scored;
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
      ? SEGMENTS_IN_ORDER.map((segment) => {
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
}

interface Reader {
  language: Language;
  /** Whether the reader may see who the customers are. */
  showsDetails: boolean;
}

/**
 * One page of the customers of a group or risk. Too few customers aren't divided into groups, but each can
 * still be lost.
 */
export function customerPage(
  state: State,
  { asOf, today, customers, isEnough }: ReturnType<typeof scoredCustomers>,
  query: Record<string, string | undefined>,
  { language, showsDetails }: Reader,
): CustomerInsightPage {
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
    customerDetailsShown: showsDetails,
    items: items.map((customer): CustomerInsight => {
      const { customerId, days, paise, segment, churn } = customer;
      const { name, mobile } = state.customers.get(customerId) ?? {};
      return {
        customerId,
        ...(showsDetails && { name, mobile }),
        segment: isEnough ? segment : null,
        visits: days.length,
        lastPurchase: dayText(days.at(-1) ?? today),
        value: toRupees(paise),
        churn: { ...churn, explanation: churnReason(customer, today, language) },
      };
    }),
  };
}

function valueOf(buyers: Buyer[]): number {
  return toRupees(buyers.reduce((sum, { paise }) => sum + paise, 0));
}

/**
 * The group of a customer, by how lately and how often they came, and whether they spend at least
 * `leastOfBest` paise, as the best fifth does.
 */
export function segmentOf({ days, paise }: Buyer, today: number, leastOfBest: number): Segment {
  const sinceLast = today - (days.at(-1) ?? 0);
  const isRegular = days.length >= REGULAR_VISITS;
  if (sinceLast > LONG_AGO) return 'Lost';
  if (isRegular) {
    if (sinceLast > SLOWING) return 'AtRisk';
    if (sinceLast > RECENT) return 'NeedsAttention';
    return days.length >= OFTEN_VISITS && paise >= leastOfBest ? 'Champions' : 'Loyal';
  }
  if (sinceLast > SLOWING) return 'Hibernating';
  return today - (days[0] ?? 0) <= RECENT ? 'New' : 'Promising';
}

/** How long the customer usually stays away, in days. */
function averageGap(days: number[]): number {
  return ((days.at(-1) ?? 0) - (days[0] ?? 0)) / (days.length - 1);
}

/**
 * How likely a branch has lost a customer. `overdueProbability`, from 0 to 1, is the chance that somebody who
 * comes as often, but at random, would have been back by now. Too few visits tell nothing.
 */
export function churnOf({ days }: Buyer, today: number): CustomerChurn & { risk: string | null } {
  if (days.length < REGULAR_VISITS) return { status: 'InsufficientHistory', risk: null };
  const sinceLast = today - (days.at(-1) ?? 0);
  const overdueProbability = Math.min(HIGHEST_CHANCE, 1 - Math.exp(-sinceLast / averageGap(days)));
  const risk =
    overdueProbability >= HIGH_RISK ? 'High' : overdueProbability >= MEDIUM_RISK ? 'Medium' : 'Low';
  return { status: 'Scored', risk, overdueProbability };
}

/** How often a customer comes, and when they last did, both in days. */
const VISITS: Record<Language, (gap: number, sinceLast: number) => string> = {
  en: (gap, sinceLast) => {
    const last = sinceLast === 1 ? 'last came yesterday' : `last came ${sinceLast} days ago`;
    return `Usually comes every ${gap === 1 ? 'day' : `${gap} days`}; ${sinceLast === 0 ? 'came today' : last}.`;
  },
  hi: (gap, sinceLast) => {
    const last = sinceLast === 1 ? 'पिछली बार कल आए थे' : `पिछली बार ${sinceLast} दिन पहले आए थे`;
    return `आम तौर पर ${gap === 1 ? 'रोज़' : `हर ${gap} दिन में`} आते हैं; ${sinceLast === 0 ? 'आज आए थे' : last}।`;
  },
};

/** Why somebody was scored like that, in the reader's language. */
function churnReason({ days }: Buyer, today: number, language: Language): string | null {
  if (days.length < REGULAR_VISITS) return null;
  return VISITS[language](Math.max(1, Math.round(averageGap(days))), today - (days.at(-1) ?? 0));
}

/** How a customer bought at a branch. */
interface Buyer {
  customerId: string;
  /** The day numbers of the visits, the first one first. */
  days: number[];
  /** What was bought, less what was given back. */
  paise: Paise;
}

/** Everybody who bought at a branch in a period, the highest value first. */
function buyersAt(state: State, branchId: string, from: string, to: string) {
  const buyers = new Map<string, Buyer>();
  let walkInInvoices = 0;
  for (const date of daysOf({ from, to })) {
    const { walkIns, spent } = state.invoices.digest({ branchId, invoiceDate: date }, spentOn);
    walkInInvoices += walkIns;
    for (const [customerId, { paise, hasKept }] of spent) {
      const buyer: Buyer = buyers.get(customerId) ?? { customerId, days: [], paise: 0 };
      if (hasKept) buyer.days.push(dayNumber(date) ?? 0);
      buyer.paise += paise;
      buyers.set(customerId, buyer);
    }
    for (const { invoiceId, refund } of returnsOn(state, branchId, date)) {
      const buyer = buyers.get(state.invoices.get(invoiceId)?.customerId ?? '');
      if (buyer) buyer.paise -= toPaise(refund);
    }
  }
  const came = [...buyers.values()].filter(({ days }) => days.length > 0);
  return { walkInInvoices, buyers: came.sort((a, b) => b.paise - a.paise) };
}

/** What each customer spent on a day, whether they have kept any of it, and how many bills were made out to nobody. */
function spentOn(bills: Invoice[]) {
  const spent = new Map<string, { paise: Paise; hasKept: boolean }>();
  let walkIns = 0;
  for (const { customerId, status, payable, lines } of bills) {
    if (status !== 'Posted') continue;
    if (!customerId) {
      walkIns += 1;
      continue;
    }
    const { paise, hasKept } = spent.get(customerId) ?? { paise: 0, hasKept: false };
    spent.set(customerId, { paise: paise + toPaise(payable), hasKept: hasKept || lines.some(isKept) });
  }
  return { walkIns, spent };
}
