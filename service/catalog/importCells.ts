import type { ImportColumn } from '@/features/catalog/imports/importColumns';
import { SCHEDULE_META, type Schedule } from '@/features/catalog/products/schedules';
import type { Language } from '@/i18n/languages';
import { translate } from '@/i18n/translate';

import { fieldMessage, refuse } from '../server/refuse';

const YES = ['yes', 'y', 'true', '1'];
const NO = ['no', 'n', 'false', '0'];

/** Reads the cells of a product list. What is wrong with one names its column as the reader of `language` knows it. */
export function importCells(language: Language) {
  const invalid = (rule: 'notEmpty' | 'enum', column: ImportColumn): never => {
    const propertyName = translate(language, `catalog.import.columns.${column}`);
    return refuse('validation_failed', { detail: fieldMessage(rule, { propertyName }) });
  };

  const filledIn = (column: ImportColumn) => (text: string) => text || invalid('notEmpty', column);

  /** One of the values of a vocabulary, in capitals or not; null for none. */
  const choiceOf =
    <Value extends string>(values: Partial<Record<Value, unknown>>, column: ImportColumn) =>
    (text: string): Value | null => {
      if (!text) return null;
      const wanted = text.toLowerCase().replaceAll(' ', '');
      const value = (Object.keys(values) as Value[]).find((known) => known.toLowerCase() === wanted);
      return value ?? invalid('enum', column);
    };

  /** "H", "schedule H" and "ScheduleH" are the same; so are "None" and "NotScheduled". */
  const scheduleOf = (text: string): Schedule | null => {
    const short = text.toLowerCase().replace(/^schedule|\s/g, '');
    if (short === 'none') return 'NotScheduled';
    return choiceOf<Schedule>(
      SCHEDULE_META,
      'schedule',
    )(/^(g|h1?|x)$/.test(short) ? `schedule${short}` : text);
  };

  const yesOrNo = (column: ImportColumn) => (text: string) => {
    const word = text.toLowerCase();
    if (!word) return null;
    return YES.includes(word) || (NO.includes(word) ? false : invalid('enum', column));
  };

  return { filledIn, choiceOf, scheduleOf, yesOrNo };
}
