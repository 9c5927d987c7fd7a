import { NBSP, withGoodBreaks } from '@/format/lineBreaks';

import type { PrintedDocument, PrintedItem } from './printedDocument';
import { given, labelled, priceText, rupees } from './printedTexts';
import { withoutControls } from '../server/checkTexts';

/** The document as text for a receipt printer, which fits so many characters on a line. */
export function documentOnReceipt(document: PrintedDocument, width: number): string {
  const { from, fromDetails, title, copy, number, date, to, toFill = [], isForBusiness } = document;
  const { gst, items, sums, total, notes, isOnPrescription } = document;
  const rule = '-'.repeat(width);
  const sum = ({ label, amount }: typeof total) => spread(label, rupees(amount), width);
  const signatures = given(
    isOnPrescription && 'Registered pharmacist',
    isForBusiness && 'Authorised signatory',
  );
  const lines = [
    ...given(from, ...fromDetails, title, copy)
      .flatMap((text) => wrap(text, width))
      .map((text) => centred(text, width)),
    rule,
    ...spread(number, date, width),
    ...to.flatMap((text) => wrap(text, width)),
    ...toFill.flatMap((label) => ['', `${label} `.padEnd(width, '_')]),
    rule,
    ...spread('Item', `Amount ${gst}`, width),
    ...items.flatMap((item) => itemLines(item, width)),
    rule,
    ...sums.flatMap(sum),
    ...sum(total),
    rule,
    ...notes.flatMap((text) => wrap(text, width)),
    ...signatures.flatMap((who) => ['', '', '', who.padStart(width)]),
  ];
  return withoutControls(`${lines.join('\n')}\n`);
}

function itemLines({ name, discount, amount, ...item }: PrintedItem, width: number): string[] {
  const { maker, hsnCode, batch, expiry, quantity, price, ratePercent } = item;
  const less = discount > 0 && `-${rupees(discount)}`;
  // Many receipt printers don't know the sign of multiplication either.
  const sold = given(quantity.replace('×', 'x'), '@', priceText(price), less);
  const details = given(
    labelled('Mfr', maker),
    labelled('B', batch),
    labelled('Exp', expiry),
    labelled(isService(hsnCode) ? 'SAC' : 'HSN', hsnCode),
    `GST ${ratePercent}%`,
  );
  const indented = [...spread(sold.join(' '), rupees(amount), width - 1), ...inLines(details, width - 1)];
  return [...wrap(name, width), ...indented.map((text) => ` ${text}`)];
}

/** The codes of services begin with these digits. */
function isService(code: string): boolean {
  return code.startsWith('99');
}

function centred(text: string, width: number): string {
  return ' '.repeat(Math.floor((width - text.length) / 2)) + text;
}

/** Small facts beside each other, none of them broken that fits on a line. */
function inLines(facts: string[], width: number): string[] {
  return facts.reduce<string[]>((lines, fact) => {
    const last = lines.at(-1);
    const longer = `${last} ${fact}`;
    return last && longer.length <= width
      ? [...lines.slice(0, -1), longer]
      : [...lines, ...wrap(fact, width)];
  }, []);
}

/** One text at each end of a line, or of two lines when they don't fit on one. */
function spread(left: string, right: string, width: number): string[] {
  const lines = wrap(left, width);
  const last = lines.at(-1) ?? '';
  return last.length + 1 + right.length > width
    ? [...lines, right.padStart(width)]
    : [...lines.slice(0, -1), last + right.padStart(width - last.length)];
}

/**
 * Breaks a text into lines of at most `width` letters: between words, but not within "500 mg" or a date. Only
 * a word that is longer than a line is cut.
 */
export function wrap(text: string, width: number): string[] {
  const lines: string[] = [];
  let rest = withGoodBreaks(text.trimEnd());
  while (rest.length > width) {
    const blank = rest.lastIndexOf(' ', width);
    const end = blank > 0 && rest.slice(0, blank).trim() ? blank : width;
    lines.push(rest.slice(0, end));
    rest = rest.slice(end).trimStart();
  }
  return [...lines, rest].map((line) => line.replaceAll(NBSP, ' '));
}
