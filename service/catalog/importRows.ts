import type { ImportProblem } from '@/devices/csv/ImportProblems';
import { parseCsv } from '@/devices/csv/parseCsv';
import { COLUMN_LABELS, type ImportColumn } from '@/features/catalog/imports/importColumns';
import { SCHEDULE_META, type Schedule } from '@/features/catalog/products/schedules';

import { fieldMessage, refuse, Refusal } from '../server/refuse';

/** One row of a product list. */
export interface ImportRow {
  text: (column: ImportColumn) => string;
  /** Works with a cell; when it is refused that is noted, and the list is checked further all the same. */
  read: <Value>(column: ImportColumn, work: (text: string) => Value) => Value | undefined;
}

const YES = ['yes', 'y', 'true', '1'];
const NO = ['no', 'n', 'false', '0'];

/** The rows of a list, which note in `problems` what is wrong with them. */
export function importRows(csv: string, problems: ImportProblem[]): ImportRow[] {
  const parsed = parseCsv(csv);
  if ('error' in parsed) {
    problems.push({ line: 0, message: parsed.error });
    return [];
  }
  const [header, ...records] = parsed.records;
  return records.map(({ line, fields }) => {
    const text = (column: ImportColumn) => fields[header?.fields.indexOf(column) ?? -1]?.trim() ?? '';
    return {
      text,
      read(column, work) {
        try {
          return work(text(column));
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          problems.push({ line, column, message: error.message });
          return undefined;
        }
      },
    };
  });
}

export function filledIn(column: ImportColumn): (text: string) => string {
  return (text) => {
    const detail = fieldMessage('notEmpty', { propertyName: COLUMN_LABELS[column] });
    return text || refuse('validation_failed', { detail });
  };
}

/** One of the values of a vocabulary, in capitals or not; null for none. */
export function choiceOf<Value extends string>(
  values: Partial<Record<Value, unknown>>,
  column: ImportColumn,
): (text: string) => Value | null {
  return (text) => {
    if (!text) return null;
    const wanted = text.toLowerCase().replaceAll(' ', '');
    const value = (Object.keys(values) as Value[]).find((known) => known.toLowerCase() === wanted);
    return value ?? notAllowed(column);
  };
}

/** "H", "schedule H" and "ScheduleH" are the same; so are "None" and "NotScheduled". */
export function scheduleOf(text: string): Schedule | null {
  const short = text.toLowerCase().replace(/^schedule|\s/g, '');
  if (short === 'none') return 'NotScheduled';
  return choiceOf<Schedule>(SCHEDULE_META, 'schedule')(/^(g|h1?|x)$/.test(short) ? `schedule${short}` : text);
}

export function yesOrNo(column: ImportColumn): (text: string) => boolean | null {
  return (text) => {
    const word = text.toLowerCase();
    if (!word) return null;
    return YES.includes(word) || (NO.includes(word) ? false : notAllowed(column));
  };
}

function notAllowed(column: ImportColumn): never {
  return refuse('validation_failed', {
    detail: fieldMessage('enum', { propertyName: COLUMN_LABELS[column] }),
  });
}
