/*
 * Ties figures to their units, months and codes in two replacements, whose order matters: the
 * second looks for a month already tied to its day.
 */
import { MONTHS } from './dates';
import { NBSP } from './words';

const months = Object.values(MONTHS).flat().join('|');
const BEFORE_UNIT = new RegExp(
  `(\\d) (?=(?:mg|mcg|g|kg|ml|ML|MG|IU|AM|PM|units?|days?|${months})(?![a-z]))`,
  'g',
);
const BEFORE_FIGURE = new RegExp(`(\\d${NBSP}(?:${months})|HSN) (?=\\d)`, 'g');

/** Lets no line break part "500 mg", "29 Dec 2026" or "HSN 3004". */
export function wholeFigures(text: string): string {
  return text.replace(BEFORE_UNIT, `$1${NBSP}`).replace(BEFORE_FIGURE, `$1${NBSP}`);
}
