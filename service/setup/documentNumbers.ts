import type { Branch } from './branch';
import type { State } from '../records/state';

/** The last number that a series has given out. */
export interface NumberSeries {
  /** The organization and how its numbers begin: branches whose numbers begin alike count together. */
  id: string;
  lastNumber: number;
}

const MAX_LENGTH = 16;
const DIGITS = 5;
const APRIL = 4;

/** "2627" for any day from April 2026 to March 2027. */
export function financialYear(date: string): string {
  const [year = 0, month = 0] = date.split('-').map(Number);
  const start = month < APRIL ? year - 1 : year;
  return `${String(start).slice(-2)}${String(start + 1).slice(-2)}`;
}

/** How a branch's numbers begin: the longest form with which a number keeps to the 16 characters of GST law. */
export function seriesPrefix(document: string, branchCode: string, date: string): string {
  const year = financialYear(date);
  const forms = [`/${branchCode}/${year}/`, `${branchCode}/${year}/`, `${branchCode}${year}`, `/${year}/`];
  const fits = (form: string) => document.length + form.length + DIGITS <= MAX_LENGTH;
  return document + (forms.find(fits) ?? `/${year}/`);
}

export function documentNumber(prefix: string, count: number): string {
  return prefix + String(count).padStart(DIGITS, '0');
}

/** Numbers run without a gap and begin anew in every financial year. */
export function nextDocumentNumber(
  { numberSeries }: State,
  document: string,
  branch: Branch,
  date: string,
): string {
  const prefix = seriesPrefix(document, branch.code, date);
  const id = `${branch.organizationId} ${prefix}`;
  const lastNumber = (numberSeries.get(id)?.lastNumber ?? 0) + 1;
  numberSeries.put({ id, lastNumber });
  return documentNumber(prefix, lastNumber);
}
