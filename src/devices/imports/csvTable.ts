import { t } from '@/i18n/translate';

import { parseCsv } from './parseCsv';

/** A file whose first record names its columns. */
export interface CsvTable {
  headers: string[];
  rows: CsvRecord[];
}

export interface CsvRecord {
  /** Where the record begins in the file: a quoted field may hold line breaks. */
  line: number;
  fields: string[];
  /** There are more cells than columns, so that nobody knows what stands in which: a text has commas but no quotes. */
  isTorn?: boolean;
  /** What the user says in place of the file, by the import's columns; with a false among it the row is left out. */
  answers?: Readonly<Record<string, string | false>>;
}

/** Why a file can't be read, in words for the user. */
export interface Unreadable {
  error: string;
}

/** Old software prints its lists into a file, with page ends and what it carries over to the next page. */
const NO_ROW = [
  /^page\s*(?:no\.?)?\s*:?\s*\d{1,4}(?:\s*(?:of|\/)\s*\d{1,4})?$/i,
  /^(?:no\.?|number) of /i,
  /^\P{L}*(?:continued|contd|carried (?:over|forward)|brought forward|[bc]\/[df]|printed (?:on|by)|end of (?:list|report))(?!\p{L})/iu,
];
const RULED_LINE = /^[-=_*+|\s\p{Cc}]*$/u;

/** A sum says nothing but these, while a medicine may be called "Total Care" and a customer योगेश. */
const SUMS = wordsOf('total totals gtotal subtotal outstanding कुल योग महायोग जोड़');
const SAID_OF_SUMS = wordsOf(
  `grand g sub page net rs inr no nos number of in for all as on items item records record count qty quantity stock value
  amount amt balance bal due dues opening closing dr cr debit credit receivable payable parties party
  customers suppliers accounts ledgers debtors creditors बकाया राशि रु रुपये शेष ग्राहक पार्टी`,
);

function wordsOf(text: string): string[] {
  return (
    text
      .normalize()
      .toLowerCase()
      .match(/[\p{L}\p{M}]+/gu) ?? []
  );
}

function isSum(text: string): boolean {
  const words = wordsOf(text.replace(/ [dc]$/i, ''));
  return (
    words.some((word) => SUMS.includes(word)) &&
    words.every((word) => SUMS.includes(word) || SAID_OF_SUMS.includes(word))
  );
}

/** The columns are named near the beginning, if anywhere. */
const FIRST_RECORDS = 20;

/** Reads a file as a table; `message` says what is wrong with one that lacks a header or a row under it. */
export function readTable(text: string | null, message: string): CsvTable | Unreadable {
  const beginning = beginningOf(text ?? '');
  const separator = separatorOf(beginning);
  if (isSpaced(beginning, separator)) return { error: t('imports.csv.spaced') };
  const parsed = parseCsv(text, separator);
  if ('error' in parsed) return parsed;
  const records = parsed.records.filter((record) => !RULED_LINE.test(textOf(record)));
  const start = startOf(records.slice(0, FIRST_RECORDS));
  const { headers, height } = headerOf(records.slice(start));
  const head = records.slice(0, start + height).map(onAnyPage);
  const rows = records.slice(start + height);
  if (rows.length === 0) return { error: message };
  const items = rows.filter((row) => !head.includes(onAnyPage(row)) && isItem(row, headers));
  const mayBeTorn = separator === ',' && !/(?:^|,)"/m.test(text ?? '');
  return { headers, rows: mayBeTorn ? withWholeTexts(items, headers.length) : items };
}

/** "AREA : KOTHRUD" alone on its line is a heading. */
function isItem(row: CsvRecord, headers: string[]): boolean {
  const text = textOf(row);
  const isHeading = headers.length > 1 && cellsOf(row).length === 1 && /^\p{L}+\s*:/u.test(text);
  return !isHeading && !isSum(text) && !NO_ROW.some((end) => end.test(text));
}

/** The rows of a program that puts no text in quotes: a comma with a blank behind it belongs to an address. */
function withWholeTexts(rows: CsvRecord[], named: number): CsvRecord[] {
  const width = rows.reduce((least, { fields }) => Math.min(least, fields.length), Infinity);
  const columns = Math.max(named, width);
  return rows.map((row) => {
    if (row.fields.length <= columns) return row;
    const fields: string[] = [];
    for (const field of row.fields) {
      if (/^\s+\S/.test(field)) fields.push(`${fields.pop() ?? ''},${field}`);
      else fields.push(field);
    }
    return fields.length === columns ? { ...row, fields } : { ...row, isTorn: true };
  });
}

/** Each printed page begins with the same lines, but for its number and the time. */
function onAnyPage(record: CsvRecord): string {
  return textOf(record).replace(/\bpage\b(?:\s*no\b)?|[\d\s.:]/gi, '');
}

/** Where the columns are named, or else the rows begin: the shop's name stands alone above them, or with a date. */
function startOf(beginning: CsvRecord[]): number {
  // An address may hold a separator that belongs to it.
  const width = mostUsual(beginning.map(({ fields }) => fields.length)).value;
  const counts = beginning.map((record) => Math.min(cellsOf(record).length, width));
  const fullest = Math.max(...counts);
  const start = beginning.findIndex((record, place) => {
    const count = counts[place] ?? 0;
    return 2 * count >= fullest && (count > 1 || fullest === 1) && !hasData(record);
  });
  const isAmongRows = beginning.slice(0, Math.max(start, 0)).filter(hasData).length > 1;
  return start < 0 || isAmongRows ? Math.max(beginning.findIndex(hasData), 0) : start;
}

/** Whether a phone number or an amount is among the cells: no column is called so, though by a year or "30" days. */
function hasData(record: CsvRecord): boolean {
  return cellsOf(record).some((cell) => /^(?:\d{5,}|\d[\d,]*\.\d+\s*(?:[dc]r?\.?)?)$/i.test(cell));
}

/** The names of the columns. A second line may say more of some, as "Debit" and "Credit" below "Balance". */
function headerOf([first, second, third]: CsvRecord[]): { headers: string[]; height: number } {
  // Some lists name no columns.
  if (first && second && hasData(first)) return { headers: first.fields.map(() => ''), height: 0 };
  const names = first?.fields.map((name) => name.trim()) ?? [];
  const more = second?.fields.map((name) => name.trim()) ?? [];
  const hasDigits = (record?: CsvRecord) => /\d/.test(record?.fields.join() ?? '');
  const isHeader =
    !more[names.findIndex(Boolean)] &&
    more.some((name, place) => name && !names[place]) &&
    !hasDigits(second) &&
    hasDigits(third);
  if (!isHeader) return { headers: names, height: 1 };
  const headers = Array.from({ length: Math.max(names.length, more.length) }, (_, place) =>
    [names[place], more[place]].filter(Boolean).join(' '),
  );
  return { headers, height: 2 };
}

function cellsOf({ fields }: CsvRecord): string[] {
  return fields.map((field) => field.trim()).filter(Boolean);
}

function textOf(record: CsvRecord): string {
  return cellsOf(record).join(' ');
}

/** The first lines without what stands in quotes. */
function beginningOf(text: string): string[] {
  const lines = text
    .slice(0, 20_000)
    .replace(/"[^"]*"/g, '')
    .split(/[\r\n]+/);
  return lines.filter((line) => !RULED_LINE.test(line));
}

/** The rarer in texts come first: addresses hold commas too. */
const SEPARATORS = ['\t', '|', ';', ','];

/** What stands equally often in more lines than the others do. */
function separatorOf(lines: readonly string[]): string {
  const found = SEPARATORS.map((separator) => {
    const counts = lines.map((line) => line.split(separator).length - 1);
    return { separator, lines: mostUsual(counts.filter(Boolean)).times };
  });
  return found.reduce((best, other) => (other.lines > best.lines ? other : best)).separator;
}

function mostUsual(numbers: readonly number[]): { value: number; times: number } {
  const times = (value: number) => numbers.filter((number) => number === value).length;
  const [value = 0] = [...new Set(numbers)].sort((a, b) => times(b) - times(a));
  return { value, times: times(value) };
}

/** Blanks between two columns; beside a separator they only fill one up. */
const GAP = /(?<=[^\s,;|]) {2,}(?=[^\s,;|])/g;
const COMMA_IN_NUMBER = /(?<=\d),(?=\d)/g;

/** Whether only blanks keep the columns apart, as DOS programs print them: nobody can tell then which cells are empty. */
function isSpaced(lines: readonly string[], separator: string): boolean {
  const spaced = lines.filter((line) => {
    const gaps = line.match(GAP)?.length ?? 0;
    return gaps >= line.replace(COMMA_IN_NUMBER, '').split(separator).length;
  });
  return 2 * spaced.length > lines.length;
}

/** Whether a file is a web page. Old software saves its lists as such, under the name .xls. */
export function isWebPage(text: string): boolean {
  return /^\s*</.test(text);
}
