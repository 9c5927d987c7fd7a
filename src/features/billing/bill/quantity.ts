import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

/** What is wrong with a typed quantity; a blank one is still to be typed. */
export function quantityError(typed: string): MessageDescriptor | null {
  const quantity = parseDecimal(typed);
  return quantity === null || quantity > 0 ? null : message('billing.line.quantityError');
}
