import type { CustomerChurn } from '@/features/insights/customers/customerInsight';
import { addDays, dayNumber } from '@/format/days';
import type { Language } from '@/i18n/languages';

import { buyersAt, type Buyer } from './buyers';
import { VISITS } from './customerTexts';
import type { State } from '../records/state';

/** Among fewer nobody stands out. */
export const REQUIRED_CUSTOMERS = 20;
const LOOK_BACK_DAYS = 364;
/** From so many visits on somebody is a regular; with fewer nobody can tell when they come back. */
const REGULAR_VISITS = 3;
const OFTEN_VISITS = 5;
/** Days since the last visit. */
const RECENT = 30;
const SLOWING = 60;
const LONG_AGO = 120;

/** Nobody is sure to come. */
const HIGHEST_CHANCE = 0.99;
const HIGH_RISK = 0.9;
const MEDIUM_RISK = 0.75;

/** The best first, as lists show them. */
export const SEGMENT_ORDER = [
  'Champions',
  'Loyal',
  'New',
  'Promising',
  'NeedsAttention',
  'AtRisk',
  'Hibernating',
  'Lost',
] as const;

type Segment = (typeof SEGMENT_ORDER)[number];

/** Everybody who bought at a branch within a year, the highest value first. */
export function scoredCustomers(state: State, branchId: string, asOf: string) {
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

/** By how lately and how often a customer came, and whether they are among the fifth that spends most. */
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

/** Who comes at random, but every so many days on average, would have come back by now with this chance. */
export function churnOf({ days }: Buyer, today: number): CustomerChurn & { risk: string | null } {
  if (days.length < REGULAR_VISITS) return { status: 'InsufficientHistory', risk: null };
  const sinceLast = today - (days.at(-1) ?? 0);
  const overdueProbability = Math.min(HIGHEST_CHANCE, 1 - Math.exp(-sinceLast / averageGap(days)));
  const risk =
    overdueProbability >= HIGH_RISK ? 'High' : overdueProbability >= MEDIUM_RISK ? 'Medium' : 'Low';
  return { status: 'Scored', risk, overdueProbability };
}

/** Why somebody was scored like that, in the reader's language. */
export function churnReason({ days }: Buyer, today: number, language: Language): string | null {
  if (days.length < REGULAR_VISITS) return null;
  return VISITS[language](Math.max(1, Math.round(averageGap(days))), today - (days.at(-1) ?? 0));
}
