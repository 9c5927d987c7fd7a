import { MONTHS } from './dates';
import { NBSP } from './words';

const months = Object.values(MONTHS).flat().join('|');
const BEFORE_UNIT = new RegExp(
  `(\\d) (?=(?:mg|mcg|g|kg|ml|cm|mm|ML|MG|IU|AM|PM|units?|days?|${months})(?![a-z]))`,
  'g',
);
const BEFORE_FIGURE = new RegExp(`(\\d${NBSP}(?:${months})|HSN|≈) (?=\\d|₹)`, 'g');
const BEFORE_DOT = / (?=· )/g;
/** Of a sentence, for a name may have to break there; a long word before it might not fit with it. */
const BEFORE_SHORT_END = /^(.{24,} \S{1,8}) (?=\S{1,5}$)/;

/**
 * Lets no line break part "500 mg", "29 Dec 2026" or "HSN 3004", no line begin with a dot, and no last line be a mere
 * "है।".
 */
export function withGoodBreaks(text: string): string {
  return text
    .replace(BEFORE_UNIT, `$1${NBSP}`)
    .replace(BEFORE_FIGURE, `$1${NBSP}`)
    .replace(BEFORE_DOT, NBSP)
    .replace(BEFORE_SHORT_END, `$1${NBSP}`);
}
