import { t } from '@/i18n/translate';

/** A file whose first record names its columns. */
export interface CsvTable {
  headers: string[];
  rows: CsvRecord[];
}

export interface CsvRecord {
  /** Where the record begins in the file: a quoted field may hold line breaks. */
  line: number;
  fields: string[];
  /** What the user says in place of the file, by the import's columns; with a false among it the row is left out. */
  answers?: Readonly<Record<string, string | false>>;
}

/** Why a file can't be read, in words for the user. */
export interface Unreadable {
  error: string;
}

/** Old software prints its lists into a file: the shop's name above the columns, the sum below them. */
const TOTAL = /^(?:grand|sub)?[\s-]*total\s*:?$/i;

/** The columns are named near the beginning, if anywhere. */
const FIRST_RECORDS = 20;

/** Reads a file as a table; `message` says what is wrong with one that lacks a header or a row under it. */
export function readTable(text: string | null, message: string): CsvTable | Unreadable {
  const parsed = parseCsv(text, separatorOf(text ?? ''));
  if ('error' in parsed) return parsed;
  const records = parsed.records.filter((record) => cellsOf(record).length > 0);
  const beginning = records.slice(0, FIRST_RECORDS).map((record) => cellsOf(record).length);
  const fullest = Math.max(...beginning);
  // A title stands alone in its line, or with a date.
  const start = beginning.findIndex((count) => 2 * count >= fullest && (count > 1 || fullest === 1));
  const [header, ...rows] = records.slice(Math.max(start, 0));
  if (!header || rows.length === 0) return { error: message };
  return {
    headers: header.fields.map((name) => name.trim()),
    rows: rows.filter((row) => !TOTAL.test(cellsOf(row)[0] ?? '')),
  };
}

function cellsOf({ fields }: CsvRecord): string[] {
  return fields.map((field) => field.trim()).filter(Boolean);
}

/** What stands most often between the cells of the first lines. */
function separatorOf(text: string): string {
  const lines = text.slice(0, 5000).replace(/"[^"]*"/g, '');
  const [first = ','] = [',', ';', '\t'].sort((a, b) => lines.split(b).length - lines.split(a).length);
  return first;
}

/** Old software saves its lists as these, too, and calls them .xls. */
export function isWebPage(text: string): boolean {
  return /^\s*</.test(text);
}

const BYTE_ORDER_MARK = /^\uFEFF/;
const LINE_BREAK = /\r\n|\r|\n/g;

/** The records of separated text. Empty lines are no records, but they count as lines. */
export function parseCsv(text: string | null, separator = ','): { records: CsvRecord[] } | Unreadable {
  const source = (text ?? '').replace(BYTE_ORDER_MARK, '');
  const nextSeparator = finder(source, separator);
  const nextQuote = finder(source, '"');
  const nextReturn = finder(source, '\r');
  const nextLineFeed = finder(source, '\n');
  const nextLineEnd = (from: number) => Math.min(nextReturn(from), nextLineFeed(from));

  /** Two quotes in a row stand for one and close nothing. */
  function closingQuote(from: number): number {
    let quote = nextQuote(from);
    while (source[quote + 1] === '"') quote = nextQuote(quote + 2);
    return quote;
  }

  const records: CsvRecord[] = [];
  let line = 1;
  let position = 0;

  while (position < source.length) {
    const record: CsvRecord = { line, fields: [] };
    let lineEnd = nextLineEnd(position);

    if (nextQuote(position) > lineEnd) {
      record.fields = source.slice(position, lineEnd).split(separator);
    } else {
      do {
        let quoted = '';
        if (source[position] === '"') {
          const closing = closingQuote(position + 1);
          if (closing === source.length) return { error: t('imports.csv.openQuote', { line }) };
          quoted = source.slice(position + 1, closing);
          if (closing > lineEnd) {
            line += quoted.match(LINE_BREAK)?.length ?? 0;
            lineEnd = nextLineEnd(closing);
          }
          if (quoted.includes('"')) quoted = quoted.replaceAll('""', '"');
          position = closing + 1;
        }
        const fieldEnd = Math.min(nextSeparator(position), lineEnd);
        record.fields.push(quoted + source.slice(position, fieldEnd));
        position = fieldEnd + 1;
      } while (position <= lineEnd);
    }

    if (record.fields.length > 1 || record.fields[0] !== '') records.push(record);
    position = lineEnd + (source.startsWith('\r\n', lineEnd) ? 2 : 1);
    line += 1;
  }
  return { records };
}

/** Finds a character from ever later positions; all its calls together read the text once. */
function finder(text: string, character: string): (from: number) => number {
  let found = -1;
  return (from) => {
    if (found < from) {
      const next = text.indexOf(character, from);
      found = next < 0 ? text.length : next;
    }
    return found;
  };
}
