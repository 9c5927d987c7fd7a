import type { PrintedDocument, PrintedItem } from './printedDocument';
import { given, labelled, rupees } from './printedTexts';

/** The document as text for a receipt printer, which fits so many characters on a line. */
export function documentOnReceipt(document: PrintedDocument, width: number): string {
  const { from, fromDetails, title, number, date, to, isForBusiness, items, sums, total, notes } = document;
  const rule = '-'.repeat(width);
  const sum = ({ label, amount }: typeof total) => spread(label, rupees(amount), width);
  const lines = [
    ...[from, ...fromDetails, title].flatMap((text) => wrap(text, width)).map((text) => centred(text, width)),
    rule,
    ...spread(number, date, width),
    ...to.flatMap((text) => wrap(text, width)),
    rule,
    ...items.flatMap((item) => itemLines(item, isForBusiness, width)),
    rule,
    ...sums.flatMap(sum),
    ...sum(total),
    rule,
    ...notes.flatMap((text) => wrap(text, width)),
    ...(isForBusiness ? ['', '', '', 'Authorised signatory'.padStart(width)] : []),
  ];
  return `${lines.join('\n')}\n`;
}

function itemLines(
  { name, hsnCode, batch, expiry, quantity, price, discount, amount, ratePercent }: PrintedItem,
  withCode: boolean,
  width: number,
): string[] {
  const less = discount > 0 && `-${rupees(discount)}`;
  // Many receipt printers don't know the sign of multiplication either.
  const sold = given(quantity.replace('×', 'x'), '@', rupees(price), less);
  const details = given(
    labelled('B', batch),
    labelled('Exp', expiry),
    isService(hsnCode) ? labelled('SAC', hsnCode) : withCode && labelled('HSN', hsnCode),
    `GST ${ratePercent}%`,
  );
  return [
    ...wrap(name, width),
    ...spread(` ${sold.join(' ')}`, rupees(amount), width),
    ...wrap(details.join(' '), width - 1).map((text) => ` ${text}`),
  ];
}

/** The codes of services begin with these digits. */
function isService(code: string): boolean {
  return code.startsWith('99');
}

function centred(text: string, width: number): string {
  return ' '.repeat(Math.floor((width - text.length) / 2)) + text;
}

/** One text at each end of a line, or of two lines when they don't fit on one. */
export function spread(left: string, right: string, width: number): string[] {
  const lines = wrap(left, width);
  const last = lines.at(-1) ?? '';
  return last.length + 1 + right.length > width
    ? [...lines, right.padStart(width)]
    : [...lines.slice(0, -1), last + right.padStart(width - last.length)];
}

/** Breaks a text between words; only a word that is longer than a line is cut. */
export function wrap(text: string, width: number): string[] {
  const lines: string[] = [];
  let rest = text.trimEnd();
  while (rest.length > width) {
    const blank = rest.lastIndexOf(' ', width);
    const end = blank > 0 && rest.slice(0, blank).trim() ? blank : width;
    lines.push(rest.slice(0, end));
    rest = rest.slice(end).trimStart();
  }
  return [...lines, rest];
}
