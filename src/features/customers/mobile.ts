import { message, type MessageDescriptor } from '@/i18n/message';

const INDIAN_MOBILE = /^(?:\+91|0)?([6-9]\d{9})$/;

/** What is wrong with a mobile number as it was typed; a customer may have none. */
export function mobileProblem(text: string): MessageDescriptor | null {
  return !text.trim() || mobileDigits(text) ? null : message('billing.customerPicker.mobileInvalid');
}

/** The ten digits that tell whether two numbers are the same, however they were written; null for any other text. */
export function mobileDigits(text: string | null | undefined): string | null {
  return INDIAN_MOBILE.exec((text ?? '').replace(/[\s-]/g, ''))?.[1] ?? null;
}
