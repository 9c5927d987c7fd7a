/*
 * Turns pharmacy records into the texts that the platform screens show: a summary of all, a line
 * about the staff and a list of labelled facts. These are pure functions apart from the current
 * language, and the caller passes in `now`, so relative times can agree across a screen. Missing
 * values are left out, counted as zero or given a text of their own.
 */
import { formatBusinessDate, formatRelative } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import { formatSize, type PlatformCustomer } from './platformCustomer';

/** All pharmacies in one line, whatever the list shows of them. */
export function summaryOf(customers: readonly PlatformCustomer[]): string {
  // The active ones are the total less this number, so the two parts always add up to the count.
  const blocked = customers.filter((customer) => customer.blocked).length;
  // A null size or cost adds nothing to its sum. With no pharmacies the sums are 0, and
  // `formatSize` then writes 1 KB, its smallest value.
  return t('platform.customers.summary', {
    count: customers.length,
    active: customers.length - blocked,
    blocked,
    data: formatSize(customers.reduce((sum, { dataBytes }) => sum + (dataBytes ?? 0), 0)),
    ai: formatInr(customers.reduce((sum, { aiCostThisMonthInr }) => sum + (aiCostThisMonthInr ?? 0), 0)),
  });
}

/** How many work there, and when one of them last signed in. */
export function staffLine({ activeUsers, lastSignInAt }: PlatformCustomer, now: Date): string {
  return joined(
    t('platform.organizations.users', { count: activeUsers }),
    lastSignInAt
      ? t('platform.customers.lastSeen', { when: formatRelative(lastSignInAt, { now }) })
      : t('platform.customers.neverSignedIn'),
  );
}

interface CustomerFact {
  /**
   * Has to differ from the other labels, because the sheet uses it as the key of its row.
   */
  label: string;
  value: string;
  testID?: string;
}

/**
 * The order of this array is the order on the sheet.
 */
export function customerFacts(customer: PlatformCustomer, now: Date): CustomerFact[] {
  const { ownerName, ownerUsername, lastSignInAt } = customer;
  // An owner without a user name is shown by name alone, since `filter(Boolean)` drops the null,
  // and one with neither gives an empty string. The joining date is the first ten characters of
  // `createdAt`, so `2026-04-01T02:00:00+05:30` gives 2026-04-01 whatever time zone the device is
  // in.
  return [
    { label: t('platform.customers.legalName'), value: customer.legalName },
    {
      label: t('platform.customers.owner'),
      value: [ownerName, ownerUsername && `(${ownerUsername})`].filter(Boolean).join(' '),
      testID: 'customer-owner',
    },
    { label: t('platform.customers.contact'), value: joined(customer.phone, customer.email) },
    { label: t('platform.customers.joined'), value: formatBusinessDate(customer.createdAt?.slice(0, 10)) },
    {
      label: t('platform.customers.usersBranches'),
      value: t('platform.customers.usersBranchesValue', {
        users: customer.activeUsers,
        branches: customer.branches,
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
        month: formatQuantity(customer.billsThisMonth),
        total: formatQuantity(customer.billsTotal),
      }),
      testID: 'customer-bills',
    },
    { label: t('platform.customers.data'), value: formatSize(customer.dataBytes), testID: 'customer-data' },
    {
      label: t('platform.customers.aiMonth'),
      value: t('platform.customers.aiValue', {
        calls: customer.aiCallsThisMonth,
        cost: formatInr(customer.aiCostThisMonthInr),
      }),
      testID: 'customer-ai-month',
    },
    {
      label: t('platform.customers.aiTotal'),
      value: t('platform.customers.aiTotalValue', {
        calls: customer.aiCallsTotal,
        cost: formatInr(customer.aiCostTotalInr),
        input: formatQuantity(customer.aiInputTokens),
        output: formatQuantity(customer.aiOutputTokens),
      }),
      testID: 'customer-ai-total',
    },
  ];
}

/**
 * Drops null and empty texts before joining, so no separator is left hanging: a phone without an
 * e-mail address gives the phone alone, and neither gives an empty string.
 */
function joined(...texts: (string | null)[]): string {
  return texts.filter(Boolean).join(' · ');
}
