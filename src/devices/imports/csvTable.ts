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

/** Old software prints its lists into a file, with sums and page ends; a medicine may still be called "Total Care". */
const NO_ROW = [
  /^(?:grand|sub|page|net)?[\s-]*total(?!\p{L})(?:\P{L}+(?:no|nos|number|of|items?|records?|count|qty|amount|balance|dr|cr)(?!\p{L}))*\P{L}*$/iu,
  /^page\s*(?:no\.?)?\s*:?\s*\d{1,4}(?:\s*(?:of|\/)\s*\d{1,4})?$/i,
  /^\P{L}*(?:continued|contd|printed (?:on|by)|end of (?:list|report))(?!\p{L})/iu,
  /^[-=_*\s\p{Cc}]+$/u,
];

/** The columns are named near the beginning, if anywhere. */
const FIRST_RECORDS = 20;

/** Reads a file as a table; `message` says what is wrong with one that lacks a header or a row under it. */
export function readTable(text: string | null, message: string): CsvTable | Unreadable {
  const parsed = parseCsv(text, separatorOf(text ?? ''));
  if ('error' in parsed) return parsed;
  const records = parsed.records.filter((record) => cellsOf(record).length > 0);
  const beginning = records.slice(0, FIRST_RECORDS).map((record) => cellsOf(record).length);
  const fullest = Math.max(...beginning);
  // The shop's name stands alone above the columns, or with a date.
  const start = Math.max(
    beginning.findIndex((count) => 2 * count >= fullest && (count > 1 || fullest === 1)),
    0,
  );
  const { headers, height } = headerOf(records.slice(start));
  // Each printed page begins with the same lines.
  const head = records.slice(0, start + height).map(textOf);
  const rows = records.slice(start + height);
  if (rows.length === 0) return { error: message };
  return {
    headers,
    rows: rows.filter((row) => !head.includes(textOf(row)) && !NO_ROW.some((end) => end.test(textOf(row)))),
  };
}

/** The names of the columns. A second line may say more of some, as "Debit" and "Credit" below "Balance". */
function headerOf([first, second, third]: CsvRecord[]): { headers: string[]; height: number } {
  const names = first?.fields.map((name) => name.trim()) ?? [];
  const more = second?.fields.map((name) => name.trim()) ?? [];
  const hasDigits = (record?: CsvRecord) => /\d/.test(record?.fields.join() ?? '');
  const isHeader =
    more.some((name, place) => name && !names[place]) && !hasDigits(second) && hasDigits(third);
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

/** What stands as often in the header as in the line below: addresses hold commas too, but the names of columns don't. */
function separatorOf(text: string): string {
  const lines = text
    .slice(0, 20_000)
    .replace(/"[^"]*"/g, '')
    .split(LINE_BREAK)
    .filter(Boolean);
  const found = [',', ';', '\t'].map((separator) => {
    const counts = lines.map((line) => line.split(separator).length - 1);
    const header = counts.findIndex((count, place) => count > 0 && count === (counts[place + 1] ?? count));
    return { separator, header: header < 0 ? lines.length : header, count: counts[header] ?? 0 };
  });
  const [best] = found.sort((a, b) => a.header - b.header || b.count - a.count);
  return best?.separator ?? ',';
}

/** Whether a file is a web page. Old software saves its lists as such, under the name .xls. */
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
