/*
 * Cuts text into records and remembers the line on which each begins. A line without quotes is
 * split at once; any other is read field by field, and a quoted field may push the record's end to
 * a later line. The finders share the work of searching and rely on positions that never go back.
 */
import { t } from '@/i18n/translate';

import type { CsvRecord, Unreadable } from './csvTable';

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
    // Without a closing quote the finder gives the text's length, which ends this loop and is what
    // the caller tests for.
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
          // Breaks in earlier fields of the record are already counted, so this is the line of the
          // opening quote.
          if (closing === source.length) return { error: t('imports.csv.openQuote', { line }) };
          quoted = source.slice(position + 1, closing);
          // The line end found before lay inside the quotes, so it is looked up again behind them.
          if (closing > lineEnd) {
            line += quoted.match(LINE_BREAK)?.length ?? 0;
            lineEnd = nextLineEnd(closing);
          }
          if (quoted.includes('"')) quoted = quoted.replaceAll('""', '"');
          position = closing + 1;
        }
        const fieldEnd = Math.min(nextSeparator(position), lineEnd);
        record.fields.push(quoted + source.slice(position, fieldEnd));
        // A separator at the very end leaves the position equal to lineEnd, and one more turn adds
        // the empty last field: "a", gives two.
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
    // An earlier hit still ahead is used again. A smaller position than before would get a hit
    // that is too late.
    if (found < from) {
      const next = text.indexOf(character, from);
      found = next < 0 ? text.length : next;
    }
    return found;
  };
}
