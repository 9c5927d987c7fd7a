import { parseDecimal } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

/** What is wrong with a typed discount percent; a blank one means none. */
export function discountError(typed: string): MessageDescriptor | null {
  const percent = parseDecimal(typed) ?? 0;
  if (Number.isNaN(percent)) return message('billing.line.discountNumber');
  return percent > 100 ? message('billing.line.discountMax') : null;
}
