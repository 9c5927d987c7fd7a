import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

/** The server keeps quantities to three decimals. */
const DECIMALS = 3;

/** What is wrong with a typed quantity; a blank one is still to be typed. */
export function quantityError(typed: string): MessageDescriptor | null {
  const quantity = parseDecimal(typed);
  return quantity === null || quantity > 0 ? null : message('billing.line.quantityError');
}

/** A typed quantity and some more; what is no number counts as nothing. */
export function quantityPlus(typed: string, more: number): string {
  return String(Number(((parseDecimal(typed) || 0) + more).toFixed(DECIMALS)));
}
