import { isIsoDate } from './dates';

const PLAIN_DECIMAL = /^\d+(\.\d+)?$/;
const DAY_FIRST = /^(\d{1,2})[./-](\d{1,2})[./-](\d{4}|\d{2})$/;
const DEVANAGARI_ZERO = '०'.charCodeAt(0);

/** A typed text without the blanks around it; null when nothing is left. */
export function optional(typed: string | number | null | undefined): string | null {
  return String(typed ?? '').trim() || null;
}

/** The number typed into a field: null when it was left empty, NaN when it is not a plain decimal. */
export function parseDecimal(typed: string | number | null | undefined): number | null {
  const text = optional(typed);
  if (text === null) return null;
  return PLAIN_DECIMAL.test(text) ? Number(text) : NaN;
}

/** A number where one was typed, null for nothing, else the text itself: the server says what is wrong with it. */
export function numberOrNull(typed: string | number | null | undefined): number | string | null {
  const text = optional(typed);
  return text !== null && Number.isFinite(Number(text)) ? Number(text) : text;
}

/** The number typed for "how many"; 0 when there is none, which the server refuses in its own words. */
export function typedCount(typed: string | undefined): number {
  return parseDecimal(typed) || 0;
}

/** A number as the text to start a field with, which `parseDecimal` reads back. */
export function decimalText(value: number | null | undefined): string {
  return String(value ?? '');
}

/**
 * Turns a date with its day first, "15/12/2026" or "5-1-26", into "2026-12-15". Anything else stays as typed.
 */
export function normalizeDate(typed: string): string {
  const written = asciiDigits(typed).trim();
  const [, day = '', month = '', year = ''] = DAY_FIRST.exec(written) ?? [];
  const date = `${year.padStart(4, '20')}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  return isIsoDate(date) ? date : typed;
}

/** Turns Hindi digits into English ones: "६५०" gives "650". */
export function asciiDigits(text: string | null | undefined): string {
  return (text ?? '').replace(/[०-९]/g, (digit) => String(digit.charCodeAt(0) - DEVANAGARI_ZERO));
}

/** The digits of a typed or pasted text, for fields of whole numbers: "30 days" gives "30". */
export function digitsOf(typed: string): string {
  return asciiDigits(typed).replace(/\D/g, '');
}
