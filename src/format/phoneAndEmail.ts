/** Ten digits in two groups, "98200 12345"; any other number as it was entered. */
export function formatMobile(mobile: string | null | undefined): string {
  const digits = (mobile ?? '').replace(/\D/g, '');
  return digits.length === 10 ? `${digits.slice(0, 5)} ${digits.slice(5)}` : (mobile ?? '');
}

/** Whether a search looks for a phone number and not for a name. */
export function looksLikePhone(text: string): boolean {
  return /^[\d\s+-]+$/.test(text) && /\d/.test(text);
}

/** Whether a text is a whole phone number, mobile or not, also written "+91 98200-12345". */
export function isPhone(text: string): boolean {
  return /^\d{10,15}$/.test(text.replace(/[\s()+-]/g, ''));
}

/** The digits of a phone number without the code for India: "+91 98200-12345" gives 9820012345. */
export function phoneDigits(written: string): string {
  const digits = written.replace(/\D/g, '');
  return digits.length > 10 ? digits.replace(/^(91|0)/, '') : digits;
}

const INDIAN_MOBILE = /^(?:\+91|0)?([6-9]\d{9})$/;

/** The ten digits that tell whether two mobile numbers are the same, however they were written; null for any other text. */
export function mobileDigits(text: string | null | undefined): string | null {
  return INDIAN_MOBILE.exec((text ?? '').replace(/[\s-]/g, ''))?.[1] ?? null;
}

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export function isEmail(text: string): boolean {
  return EMAIL.test(text);
}
