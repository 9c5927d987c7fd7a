import { COLUMN_LABELS, type ImportColumn } from '@/features/catalog/imports/importColumns';
import { SCHEDULE_META, type Schedule } from '@/features/catalog/products/schedules';

import { fieldMessage, refuse } from '../server/refuse';

const YES = ['yes', 'y', 'true', '1'];
const NO = ['no', 'n', 'false', '0'];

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
