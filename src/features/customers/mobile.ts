import { digitsOf } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';

import type { CustomerSummary } from './customer';

const MOBILE_DIGITS = 10;
const INDIAN_MOBILE = /^(?:\+91|0)?([6-9]\d{9})$/;

/** What is wrong with a mobile number as it was typed; a customer may have none. */
export function mobileProblem(text: string): MessageDescriptor | null {
  return !text.trim() || mobileDigits(text) ? null : message('billing.customerPicker.mobileInvalid');
}

/** Whether a number is typed to its end; until then it is short, not wrong. */
export function isMobileWhole(text: string): boolean {
  return digitsOf(text).length >= MOBILE_DIGITS;
}

/** The ten digits that tell whether two numbers are the same, however they were written; null for any other text. */
export function mobileDigits(text: string | null | undefined): string | null {
  return INDIAN_MOBILE.exec((text ?? '').replace(/[\s-]/g, ''))?.[1] ?? null;
}

/** The customer that a whole mobile number belongs to, unless several share it. */
export function ownerOfMobile(found: CustomerSummary[], typed: string): CustomerSummary | undefined {
  const digits = mobileDigits(typed);
  const owners = digits ? found.filter(({ mobile }) => mobileDigits(mobile) === digits) : [];
  return owners.length === 1 ? owners[0] : undefined;
}
