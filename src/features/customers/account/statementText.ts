/*
 * Builds the plain text of a customer's account: a heading, the balance, an empty line, then a
 * line for each of the latest entries. The kinds of entries are named through a translator that is
 * fixed to English.
 */
import type { Statement } from '@/features/ledger/statement';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { translate, type Translate } from '@/i18n/translate';

import { entryTypeLabel } from './customerAccount';

interface Account {
  customer: { name: string };
  statement: Pick<Statement, 'closingBalance' | 'lines'>;
}

const LATEST = 15;

const english: Translate = (key, options) => translate('en', key, options);

/** The account as a message to the customer, in English whatever the interface speaks. */
export function statementText({ customer, statement: { closingBalance, lines } }: Account): string {
  // A balance of -500 reads as an advance of 500; 0 counts as due.
  const balance =
    closingBalance < 0
      ? `Advance with us: ${formatInr(-closingBalance)}`
      : `Balance due: ${formatInr(closingBalance)}`;
  const entries = lines.slice(-LATEST).toReversed();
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
