/*
 * Condenses five lists into a single notification text. Receivables and payables are first cut
 * down to those with money due, then each list becomes one line with a count, a few names and, for
 * some, an amount. Empty lists give empty lines, which are filtered out; if none is left, there is
 * no message.
 */
import type { Receivable } from '@/features/customers/receivables/receivable';
import type { RefillDue } from '@/features/customers/refills/refill';
import type { Payable } from '@/features/purchasing/payables/payable';
import type { HomeDelivery } from '@/features/sales/deliveries/homeDelivery';
import { formatInr } from '@/format/money';
import { firstNames } from '@/format/words';
import { t } from '@/i18n/translate';

export const FOLLOW_UP_URL = 'tarvelo://refills';
export const HOME_URL = 'tarvelo://home';

export interface FollowUpMessage {
  title: string;
  /** One line for each kind of follow-up. */
  body: string;
  /** Where a tap on the notification leads. */
  link: string;
}

interface FurtherLists {
  deliveries?: HomeDelivery[];
  receivables?: Receivable[];
  payables?: Payable[];
}

/**
 * The kind is the last part of the translation key in line(), so a new kind needs a text of its
 * own under customers.followUp.
 */
type FollowUpKind = 'due' | 'stopped' | 'deliveries' | 'khata' | 'suppliers';

/** Sums up whom the pharmacy should call, visit or pay; undefined when there is nobody. */
export function followUpMessage(
  refills: RefillDue[],
  stopped: RefillDue[],
  { deliveries = [], receivables = [], payables = [] }: FurtherLists = {},
): FollowUpMessage | undefined {
  // Number(null) is 0, so a customer without an overdue amount is left out like one who owes 0.
  const overdue = receivables.filter((customer) => Number(customer.overdue) > 0);
  // Either amount is enough, and the total below adds both: 100000 overdue and 50000 due soon
  // count as 150000.
  const toPay = payables.filter((supplier) => supplier.overdue > 0 || supplier.dueWithin7Days > 0);
  // The order here is the order of the lines in the notification, most urgent first. A delivery
  // with a null or empty customer name goes by its invoice number.
  const lines = [
    line('due', refills.map(customerName)),
    line('stopped', stopped.map(customerName)),
    line(
      'deliveries',
      deliveries.map((delivery) => delivery.customerName || delivery.invoiceNumber),
    ),
    line('khata', overdue.map(customerName), total(overdue.map((customer) => customer.overdue))),
    line(
      'suppliers',
      toPay.map((supplier) => supplier.supplierName),
      total(toPay.flatMap((supplier) => [supplier.overdue, supplier.dueWithin7Days])),
    ),
  ].filter(Boolean);
  if (lines.length === 0) return undefined;
  return {
    title: t('customers.followUp.title'),
    body: lines.join('\n'),
    link: refills.length + stopped.length > 0 ? FOLLOW_UP_URL : HOME_URL,
  };
}

/**
 * The empty string marks a list with nothing to tell. The amount is passed for every kind, and is
 * 0 where the caller gives none.
 */
function line(kind: FollowUpKind, names: string[], rupees = 0): string {
  if (names.length === 0) return '';
  return t(`customers.followUp.${kind}`, {
    count: names.length,
    names: firstNames(names),
    amount: formatInr(rupees, { decimals: 0 }),
  });
}

function customerName(record: { customerName: string }): string {
  return record.customerName;
}

/**
 * A null amount adds 0, and an empty list gives 0.
 */
function total(amounts: (number | null)[]): number {
  return amounts.reduce<number>((sum, amount) => sum + Number(amount), 0);
}
