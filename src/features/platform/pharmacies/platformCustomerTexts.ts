/*
 * Turns pharmacy records into translated texts: one line of totals, one line about staff, and a
 * list of labelled facts. Nothing is fetched or kept here, so each result depends on the records
 * passed in and the current language. The two functions that speak of elapsed time take `now` from
 * the caller instead of reading the clock. Amounts, dates and sizes are formatted first and then
 * placed into the translated sentence.
 */
import { formatBusinessDate, formatRelative } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import { formatSize, type PlatformCustomer } from './platformCustomer';

/** The totals of all pharmacies in one line, whatever the list shows of them. */
export function summaryOf(pharmacies: readonly PlatformCustomer[]): string {
  const blocked = pharmacies.filter((pharmacy) => pharmacy.blocked).length;
  // Active is whatever is left after the blocked ones, so the two add up to the count: 12
  // pharmacies with 3 blocked give 9 active. A missing size or cost counts as 0, because a single
  // undefined would turn the whole sum into NaN.
  return t('platform.customers.summary', {
    count: pharmacies.length,
    active: pharmacies.length - blocked,
    blocked,
    data: formatSize(pharmacies.reduce((sum, { dataBytes }) => sum + (dataBytes ?? 0), 0)),
    ai: formatInr(pharmacies.reduce((sum, { aiCostThisMonthInr }) => sum + (aiCostThisMonthInr ?? 0), 0)),
  });
}

/** How many people work in a pharmacy, and when one of them last signed in. */
export function staffLine({ activeUsers, lastSignInAt }: PlatformCustomer, now: Date): string {
  return joined(
    t('platform.organizations.users', { count: activeUsers }),
    lastSignInAt
      ? t('platform.customers.lastSeen', { when: formatRelative(lastSignInAt, { now }) })
      : t('platform.customers.neverSignedIn'),
  );
}

interface PharmacyFact {
  label: string;
  value: string;
  /**
   * Set on just some of the facts; the others carry no test handle.
   */
  testID?: string;
}

/**
 * The array order is the order of the facts. An owner with both names reads "Name (username)"; a
 * missing one is filtered out together with its brackets and space. The joining date uses the
 * first ten characters of `createdAt`, so "2024-05-09T18:30" is formatted as 2024-05-09 and the
 * time of day plays no part.
 */
export function pharmacyFacts(pharmacy: PlatformCustomer, now: Date): PharmacyFact[] {
  const { ownerName, ownerUsername, lastSignInAt } = pharmacy;
  return [
    { label: t('platform.customers.legalName'), value: pharmacy.legalName },
    {
      label: t('platform.customers.owner'),
      value: [ownerName, ownerUsername && `(${ownerUsername})`].filter(Boolean).join(' '),
      testID: 'customer-owner',
    },
    { label: t('platform.customers.contact'), value: joined(pharmacy.phone, pharmacy.email) },
    { label: t('platform.customers.joined'), value: formatBusinessDate(pharmacy.createdAt?.slice(0, 10)) },
    {
      label: t('platform.customers.usersBranches'),
      value: t('platform.customers.usersBranchesValue', {
        users: pharmacy.activeUsers,
        branches: pharmacy.branches,
      }),
    },
    {
      label: t('platform.customers.lastSignIn'),
      value: lastSignInAt
        ? formatRelative(lastSignInAt, { now, long: true })
        : t('platform.customers.neverSignedIn'),
    },
    {
      label: t('platform.customers.bills'),
      value: t('platform.customers.billsValue', {
        month: formatQuantity(pharmacy.billsThisMonth),
        total: formatQuantity(pharmacy.billsTotal),
      }),
      testID: 'customer-bills',
    },
    { label: t('platform.customers.data'), value: formatSize(pharmacy.dataBytes), testID: 'customer-data' },
    {
      label: t('platform.customers.aiMonth'),
      value: t('platform.customers.aiValue', {
        calls: pharmacy.aiCallsThisMonth,
        cost: formatInr(pharmacy.aiCostThisMonthInr),
      }),
      testID: 'customer-ai-month',
    },
    {
      label: t('platform.customers.aiTotal'),
      value: t('platform.customers.aiTotalValue', {
        calls: pharmacy.aiCallsTotal,
        cost: formatInr(pharmacy.aiCostTotalInr),
        input: formatQuantity(pharmacy.aiInputTokens),
        output: formatQuantity(pharmacy.aiOutputTokens),
      }),
      testID: 'customer-ai-total',
    },
  ];
}

function joined(...texts: (string | null)[]): string {
  // Null and empty texts are dropped before joining, so no separator is left dangling: a null
  // phone with an email gives the email alone, and two nulls give an empty string.
  return texts.filter(Boolean).join(' · ');
}
