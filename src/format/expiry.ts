const MMYY = /^(\d{2})(\d{2})$/;
const MMYYYY = /^(\d{2})(\d{4})$/;
const MONTH_AND_YEAR = /^(\d{1,2})\s*\/\s*(\d{4}|\d{2})$/;

/** The expiry month as it stands on the pack, such as "03/25"; empty without a date. */
export function formatExpiry(date: string | null | undefined): string {
  const [, year, month] = /^\d{2}(\d{2})-(\d{2})/.exec(date ?? '') ?? [];
  return year ? `${month}/${year}` : '';
}

/** Digits alone as month and year: "0826" and "082026" are "08/2026". Anything else stays as typed. */
export function normalizeExpiry(typed = ''): string {
  const digits = typed.trim();
  if (MMYY.test(digits)) return digits.replace(MMYY, '$1/20$2');
  return MMYYYY.test(digits) ? digits.replace(MMYYYY, '$1/$2') : typed;
}

/**
 * The last day of the month typed into an `ExpiryField`, null when it is none. Save may be pressed before the field
 * is left, and then its digits have no slash yet.
 */
export function parseExpiry(typed: string): string | null {
  return expiryToIsoDate(normalizeExpiry(typed));
}

/** The last day of a typed expiry month such as "4/25" or "04 / 2025", as "YYYY-MM-DD". */
export function expiryToIsoDate(typed: string): string | null {
  const [, month = '', year = ''] = MONTH_AND_YEAR.exec(typed.trim()) ?? [];
  if (Number(month) < 1 || Number(month) > 12) return null;
  const fullYear = year.length === 2 ? `20${year}` : year;
  const lastDay = new Date(Date.UTC(Number(fullYear), Number(month), 0)).getUTCDate();
  return `${fullYear}-${month.padStart(2, '0')}-${lastDay}`;
}
