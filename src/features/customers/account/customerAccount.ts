import type { ApiClient } from '@/api/createApiClient';
import type { IconName } from '@/components/display/icons';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { AccountPayment } from '@/features/ledger/accountPayment';
import type { Statement } from '@/features/ledger/statement';
import { fetchPaymentMethods, moneyMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { formatBusinessDate } from '@/format/dates';
import { formatInr, type Rupees } from '@/format/money';
import { translate, type Translate } from '@/i18n/translate';
import type { ToneName } from '@/theme/tones';

import { fetchCustomer, type Customer } from '../customer';

/** The kinds of lines in a customer's account. */
const ENTRY_TYPES = {
  OpeningBalance: { icon: 'book-open-outline', tone: 'slate' },
  CreditSale: { icon: 'cart-outline', tone: 'rose' },
  SaleCancelled: { icon: 'close-circle-outline', tone: 'slate' },
  Collection: { icon: 'cash', tone: 'green' },
  CollectionCancelled: { icon: 'cash-remove', tone: 'slate' },
  CreditNote: { icon: 'keyboard-return', tone: 'green' },
} as const satisfies Record<string, { icon: IconName; tone: ToneName }>;

type EntryType = keyof typeof ENTRY_TYPES;

/** The name of a kind of entry; one that we don't know is shown as the server calls it. */
export function entryTypeLabel(t: Translate, type: string): string {
  return t(`customers.entryType.${type as EntryType}`, { defaultValue: type });
}

/** The icon and colour of a kind of entry. */
export function entryLook(type: string): { icon: IconName; tone: ToneName } {
  return ENTRY_TYPES[type as EntryType] ?? { icon: 'circle-small', tone: 'slate' };
}

/** A payment received from a customer. */
export interface CustomerCollection {
  id: string;
  /** The number of the receipt. */
  number: string;
  status: 'Posted' | 'Cancelled';
  /** YYYY-MM-DD */
  receivedOn: string;
  amount: Rupees;
  methodName: string;
  /** UTR or cheque number. */
  reference: string | null;
  cancelReason: string | null;
}

/** Compares two receipts, to sort the latest payment first, whenever it was written down. */
export function latestFirst(a: CustomerCollection, b: CustomerCollection): number {
  return b.receivedOn.localeCompare(a.receivedOn);
}

/** The medicines that a customer has bought in the last year. */
export interface CustomerMedicines {
  /** The bill that "Repeat last bill" repeats. */
  lastInvoiceId: string | null;
  medicines: CustomerMedicine[];
}

export interface CustomerMedicine {
  productId: string;
  productName: string;
  /** On how many bills it was. */
  bills: number;
  /** YYYY-MM-DD */
  lastBought: string;
}

/** The parts of the page below the balance; the first is open from the start. */
export const ACCOUNT_SECTIONS = ['statement', 'payments', 'medicines'] as const;

export type AccountSection = (typeof ACCOUNT_SECTIONS)[number];

export type CustomerAccount = Awaited<ReturnType<typeof fetchCustomerAccount>>;

/** Loads all that the customer's page shows; without the medicines where the server doesn't give them. */
export async function fetchCustomerAccount(api: ApiClient, id: string) {
  const path = `/api/v1/customers/${id}`;
  const [customer, statement, collections, methods, medicines] = await Promise.all([
    fetchCustomer(api, id),
    api.get<Statement>(`${path}/statement`),
    api.get<PagedResult<CustomerCollection>>(`/api/v1/customers/collections?customerId=${id}&pageSize=20`),
    fetchPaymentMethods(api),
    api.get<CustomerMedicines>(`${path}/medicines`).catch(() => null),
  ]);
  return { customer, statement, collections: collections.items, methods: moneyMethods(methods), medicines };
}

interface SentAccount {
  customer: Pick<Customer, 'name'>;
  statement: Pick<Statement, 'closingBalance' | 'lines'>;
}

const MOST_SENT = 15;

const english: Translate = (key, options) => translate('en', key, options);

/**
 * The account as a message to the customer: the balance and the latest entries, in English whatever the
 * interface speaks.
 */
export function statementText({ customer, statement: { closingBalance, lines } }: SentAccount): string {
  const balance =
    closingBalance < 0
      ? `Advance with us: ${formatInr(-closingBalance)}`
      : `Balance due: ${formatInr(closingBalance)}`;
  const entries = lines.slice(-MOST_SENT).toReversed();
  return [
    `Statement for ${customer.name}`,
    balance,
    '',
    ...entries.map((entry) => {
      const what = [entryTypeLabel(english, entry.type), entry.reference].filter(Boolean).join(' ');
      const after = `(balance ${formatInr(entry.balance)})`;
      return [formatBusinessDate(entry.date, 'en'), what, formatInr(entry.amount), after].join('  ');
    }),
  ].join('\n');
}

/** Records money from a customer. The answer has the number of the receipt. */
export function recordCollection(
  api: ApiClient,
  at: { branchId: string; customerId: string },
  { date: receivedOn, ...payment }: AccountPayment,
  idempotencyKey: string,
): Promise<CustomerCollection> {
  const collection = { ...at, receivedOn, ...payment, notes: null };
  return api.post('/api/v1/customers/collections', collection, { idempotencyKey });
}

/** Takes a customer's payment back: the amount is owed again. */
export function cancelReceipt(
  api: ApiClient,
  id: string,
  { reason, idempotencyKey }: { reason: string; idempotencyKey: string },
): Promise<true> {
  return api.send('POST', `/api/v1/customers/collections/${id}/cancel`, { reason }, { idempotencyKey });
}
