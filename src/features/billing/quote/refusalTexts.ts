import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { capitalize } from '@/format/words';
import { t } from '@/i18n/translate';

import type { BillLine } from '../bill/bill';

/** "Line 2: …", as every refusal begins that is about one line. */
const LINE = /^\S+ (\d+): /;

/** The line that a refusal is about, counted from 0; -1 when it is about the whole bill. */
export function refusedLineIn(error: unknown): number {
  const [, number = 0] = (error instanceof ApiError && LINE.exec(error.detail)) || [];
  return Number(number) - 1;
}

/** Whether a sale was refused because its discount is more than the cashier may give. */
export function isAboveLimit(error: unknown): boolean {
  return error instanceof ApiError && error.code === 'sales.discount_above_limit';
}

/** The words for what is wrong with a line, where it is plain which one is meant. */
export function lineRefusal(error: Error | null): string {
  return capitalize(reasonIn(error));
}

/** The words for what is wrong with a line, with the name of its product. */
export function namedRefusal(error: Error | null, name: string): string {
  const reason = reasonIn(error);
  return reason.includes(name) ? capitalize(reason) : `${name}: ${reason}`;
}

const reasonIn = (error: Error | null) => (formMessage(error) ?? '').replace(LINE, '');

/** One line of a sale that the server refused for want of stock. */
interface Shortage {
  /** From 0. */
  lineIndex: number;
  isSoldOut: boolean;
  /** "4 tablets"; null when the server doesn't say. */
  left: string | null;
}

/** The server says one shortage a line, in English whatever the interface language. */
const SHORTAGES = /^Line (\d+):(?: only (\S+) (\S+) of )?/gm;

/** The lines that are short, as a refusal names them; none for every other failure. */
export function shortagesIn(error: unknown): Shortage[] {
  if (!(error instanceof ApiError) || error.code !== 'stock.insufficient') return [];
  return [...error.detail.matchAll(SHORTAGES)].map(([, line, count, unit]) => ({
    lineIndex: Number(line) - 1,
    isSoldOut: Number(count) === 0,
    left: count && unit ? `${count} ${unit}` : null,
  }));
}

/** Tells a cashier what somebody else has sold in the meantime; `lines` are those that the server refused. */
export function stockChangedMessage(shortages: readonly Shortage[], lines: readonly BillLine[]): string {
  const parts = shortages.flatMap(({ lineIndex, isSoldOut, left }) => {
    const name = lines[lineIndex]?.product.name;
    if (left === null) return [];
    if (isSoldOut) {
      return name ? t('billing.stockChanged.none', { name }) : t('billing.stockChanged.noneUnknown');
    }
    return t('billing.stockChanged.only', { amount: left, name: name ?? t('billing.stockChanged.anItem') });
  });
  return t('billing.stockChanged.message', { parts: parts.join(t('billing.stockChanged.joiner')) });
}
