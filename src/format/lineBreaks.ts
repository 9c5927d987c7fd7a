import { MONTHS } from './dates';

/** A blank at which no line breaks. */
export const NBSP = '\u00a0';

/** Keeps a line from breaking, like `NBSP`, but without any width. */
const WORD_JOINER = '\u2060';

/** Lets a line break, without any width. */
const BREAK = '\u200b';

const months = Object.values(MONTHS).flat().join('|');
const UNITS = 'mg|mcg|g|kg|ml|cm|mm|ML|MG|IU|KB|MB|GB|AM|PM|IST|min|h|units?|days?|digits|to|मिनट|घंटे|दिन|अंक';
const BEFORE_UNIT = new RegExp(`(\\d) (?=(?:${UNITS}|${months})(?![a-z]))`, 'g');
const BEFORE_FIGURE = new RegExp(
  `(\\d${NBSP}(?:${months}|to)|HSN|≈|×|@|−|\\b(?:of|on|since|last)) (?=\\d|₹)`,
  'g',
);
const BEFORE_REST = / (?=[·×] |ago\b)/g;
/** In a line of small facts: "· 39 permissions". */
const AFTER_COUNT = /(· \d[\d,.]*) /g;
/** "· Out of stock": with so few letters it fits beside any amount, also in large type. */
const SHORT_FACT = /(· )([^·]{1,14})(?=[ \u00a0]·|$)/g;
/** "· credit limit ₹50,000.00", "· ₹800.00 due this week"; what is taken off may go to the next line. */
const AMOUNT_FACT = /(?<=· )[^·−]*₹[^·−]*(?=[ \u00a0][·−]|$)/g;
/** At the normal text size; a longer one may need more than a line. */
const MOST_HELD = 26;
/**
 * Keeps the last short word of a sentence with the one before it. Names are shorter and may have to break there; with
 * a long word before it, both might not fit.
 */
const BEFORE_SHORT_END = /^(.{24,} \S{1,8}) (?=\S{1,5}$)/;

/**
 * Lets no line break part "500 mg", "since 29 Dec 2026", "HSN 3004", "of 10" or "210 × 297", no line begin with a dot,
 * and no last line be a mere "है।". An amount takes its words and its minus along; in large letters there is room for fewer.
 */
export function withGoodBreaks(text: string, fontScale = 1): string {
  return text
    .replace(BEFORE_UNIT, `$1${NBSP}`)
    .replace(BEFORE_FIGURE, `$1${NBSP}`)
    .replace(BEFORE_REST, NBSP)
    .replace(AFTER_COUNT, `$1${NBSP}`)
    .replace(SHORT_FACT, (_, dot, fact) => dot + fact.replaceAll(' ', NBSP))
    .replace(AMOUNT_FACT, (fact) => (fact.length * fontScale > MOST_HELD ? fact : whole(fact)))
    .replaceAll('-₹', `-${WORD_JOINER}₹`)
    .replace(BEFORE_SHORT_END, `$1${NBSP}`);
}

const whole = (fact: string) => fact.replaceAll(' ', NBSP).replaceAll('-', `-${WORD_JOINER}`);

/** Keeps a date or a document's number on one line. */
export function unbroken(text: string): string {
  return text.replaceAll(' ', NBSP).replaceAll('-', '\u2011');
}

/** Longer words than the names of substances: a column of a printed page can't hold them. */
const LONG_WORDS = /\S{21,}/g;

/**
 * Lets a long name without blanks break on paper: after "+" and "/", and a word that is still too long between any
 * letters. Digits stay together: "500/125".
 */
export function withWordBreaks(text: string): string {
  return text.replace(LONG_WORDS, (run) =>
    run
      .replace(/(?<=[+/])(?!\d)|(?<=\D[+/])(?=\d)/g, BREAK)
      .replace(/[^\u200b]{21,}/g, (word) => word.replace(/(?<=\p{L})(?=\p{L})/gu, BREAK)),
  );
}

/** A document's long number that may break after a stroke, but not within its digits or before its year. */
export function breakable(number: string): string {
  return number.replace(/\/(?!\d+\/)/g, `/${BREAK}`);
}

/** A label and its value, never parted by a line break. */
export function held(label: string, value: string): string {
  return `${label}${NBSP}${value}`;
}
