import type { ImportProblem } from '@/devices/imports/importProblem';
import { parseCsv } from '@/devices/imports/parseCsv';
import { dayText, isIsoDate, MONTHS } from '@/format/dates';
import { normalizeDate } from '@/format/typed';

import { withoutControls } from '../server/checkTexts';
import { fieldMessage, Refusal, refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';

/** One row of an imported list. */
export interface ImportRow<Column extends string> {
  /** The line in the file that was sent; its header is line 1. */
  line: number;
  text: (column: Column) => string;
  /** Nothing stands there but one text. */
  isBare: boolean;
  /** Works with a cell; when it is refused that is noted, and the list is checked further all the same. */
  read: <Value>(column: Column, work: (text: string) => Value) => Value | undefined;
  /** Works with the whole row, as `read` does with a cell; `columns` says where each field of a refusal came from. */
  check: <Value>(columns: Partial<Record<string, Column>>, work: () => Value) => Value | undefined;
}

/** What Excel shows in place of a value that it couldn't work out. */
const NO_VALUE = /^#(?:N\/A|[A-Z]+(?:\/0)?[!?])$/;

/** More than this takes too long at once. */
const MAX_ROWS = 5000;

/** The rows of a list, which note in `problems` what is wrong with them; none when there are too many. */
export function importRows<Column extends string>(
  csv: string,
  problems: ImportProblem[],
): ImportRow<Column>[] {
  const parsed = parseCsv(csv);
  if ('error' in parsed) {
    problems.push({ line: 0, message: parsed.error });
    return [];
  }
  const [header, ...records] = parsed.records;
  if (records.length > MAX_ROWS) {
    const message = fieldMessage('theFileHasRows', { rows: records.length, maxRows: MAX_ROWS });
    problems.push({ line: 0, message });
    return [];
  }
  const columns = header?.fields as Column[];
  return records.flatMap(({ line, fields }) => {
    if (fields.length > columns.length) {
      problems.push({ line, ...warn('import.row_torn', {}) });
      return [];
    }
    const text = (column: Column) => {
      const cell = withoutControls(fields[columns.indexOf(column)] ?? '').trim();
      return NO_VALUE.test(cell) ? '' : cell;
    };
    fields.forEach((cell, place) => {
      if (!NO_VALUE.test(cell)) return;
      const message = fieldMessage('excelHasNoValue', { written: cell });
      problems.push({ line, column: columns[place], code: 'validation_failed', message });
    });

    function noting<Value>(columnOf: (refusal: Refusal) => Column | undefined, work: () => Value) {
      try {
        return work();
      } catch (error) {
        if (!(error instanceof Refusal)) throw error;
        const code = error.problem.code as string;
        problems.push({ line, column: columnOf(error), code, message: error.message });
        return undefined;
      }
    }
    return {
      line,
      text,
      isBare: fields.filter((cell) => cell.trim()).length < 2,
      read: (column, work) =>
        noting(
          () => column,
          () => work(text(column)),
        ),
      check: (columns, work) =>
        noting(({ problem }) => columns[Object.keys(problem.errors as object)[0] ?? ''], work),
    };
  });
}

/** Runs an import. A check does the same and then takes everything back; so does a list with a fault. */
export function checkOrImport<Result extends { imported: boolean }>(
  { attempt }: Pick<Service, 'attempt'>,
  { dryRun }: { dryRun: boolean },
  run: () => Result,
): Result {
  let result: Result | undefined;
  try {
    return attempt(() => {
      result = run();
      if (dryRun || !result.imported) throw new Error('Taken back');
      return result;
    });
  } catch (error) {
    if (!result) throw error;
    return { ...result, imported: false };
  }
}

/** A name in Hindi that was saved in a character set without it arrives as question marks. */
const LOST_LETTERS = /\?\?|\uFFFD/;

export function checkReadable(name: string): string {
  return !name || (/\p{L}/u.test(name) && !LOST_LETTERS.test(name))
    ? name
    : refuse('validation_failed', { field: 'name', detail: fieldMessage('theLettersOfAreLost', { name }) });
}

/** The number of a month by its name, whole or short; 0 for another word. */
export function monthNamed(word: string): number {
  return MONTHS.en.findIndex((month) => word.toLowerCase().startsWith(month.toLowerCase())) + 1;
}

/** Spreadsheets keep a date as a number of days, and some save that number: these are the numbers of 2015 to 2036. */
const COUNTED_DAY = /^4(?:2[1-9]|[3-9]\d)\d\d$/;
const COUNTED_ON_1970 = 25_569;

/** A date with its time and a month in full has fewer letters. */
const LONGEST_DATE = 40;

/** The day that a cell names, as "2025-09-22", "22/9/25", "22-Sep-2025" or 45922; null when it is none. */
export function listedDate(cell: string): string | null {
  if (cell.length > LONGEST_DATE) return null;
  const written = cell.replace(/[T\s]+\d{1,2}:\d\d.*$/, '');
  if (COUNTED_DAY.test(written)) return dayText(Number(written) - COUNTED_ON_1970);
  const [, day, month, year] = /^(\d{1,2})[\s./-]*([a-z]{3,9})[\s.,/-]*(\d{4}|\d{2})$/i.exec(written) ?? [];
  const date = normalizeDate(month ? `${day}/${monthNamed(month)}/${year}` : written);
  return isIsoDate(date) ? date : null;
}
