const PLAIN_DECIMAL = /^\d+(\.\d+)?$/;

/** What was typed, without blanks around it; null when nothing is left. */
export function optional(typed: string | number | null | undefined): string | null {
  return String(typed ?? '').trim() || null;
}

/** The number typed into a field: null when it was left empty, NaN when it is not a plain decimal. */
export function parseDecimal(typed: string | number | null | undefined): number | null {
  const text = optional(typed);
  if (text === null) return null;
  return PLAIN_DECIMAL.test(text) ? Number(text) : NaN;
}

/** A number as the text to start a field with, which `parseDecimal` reads back. */
export function decimalText(value: number | null | undefined): string {
  return String(value ?? '');
}
