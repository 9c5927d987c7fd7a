import { columnOf, type ImportColumn } from '@/features/catalog/imports/importColumns';
import { SCHEDULE_META, type Schedule } from '@/features/catalog/products/schedules';
import type { Language } from '@/i18n/languages';
import { translate } from '@/i18n/translate';

import { fieldMessage, refuse } from '../server/refuse';
import { hsnDigits } from '../tax/hsnCode';

const YES = ['yes', 'y', 'true', '1'];
const NO = ['no', 'n', 'false', '0'];

/** How lists say that a medicine is sold without a prescription. */
const NOT_SCHEDULED = ['none', 'otc', 'notscheduled', 'nonscheduled'];

/** Reads the cells of a product list. What is wrong with one names its column as the reader of `language` knows it. */
export function importCells(language: Language) {
  const missing = (column: ImportColumn): never => {
    const propertyName = translate(language, `catalog.import.columns.${column}`);
    return refuse('validation_failed', { detail: fieldMessage('notEmpty', { propertyName }) });
  };

  const unknown = (written: string, column: ImportColumn): never => {
    const { fixed = [] } = columnOf(column);
    const values = typeof fixed === 'string' ? fixed : fixed.join(', ');
    return refuse('validation_failed', { detail: fieldMessage('isNoneOf', { written, values }) });
  };

  const filledIn = (column: ImportColumn) => (text: string) => text || missing(column);

  /** One of the values of a vocabulary, in capitals or not; null for none. */
  const choiceOf =
    <Value extends string>(
      values: Partial<Record<Value, unknown>>,
      column: ImportColumn,
      otherwise?: (text: string) => Value | undefined,
    ) =>
    (text: string): Value | null => {
      if (!text) return null;
      const wanted = text.toLowerCase().replaceAll(' ', '');
      const value = (Object.keys(values) as Value[]).find((known) => known.toLowerCase() === wanted);
      return value ?? otherwise?.(text) ?? unknown(text, column);
    };

  /** "H", "Sch. H", "schedule H" and "ScheduleH" are the same; so are "None", "OTC" and "NotScheduled". */
  const scheduleOf = (text: string): Schedule | null => {
    const short = text.toLowerCase().replace(/^sch(edule)?|[^a-z\d]/g, '');
    if (!short) return null;
    if (NOT_SCHEDULED.includes(short)) return 'NotScheduled';
    const isKnown = /^(g|h1?|x)$/.test(short);
    return choiceOf<Schedule>(SCHEDULE_META, 'schedule')(isKnown ? `schedule${short}` : text);
  };

  const yesOrNo = (column: ImportColumn) => (text: string) => {
    const word = text.toLowerCase();
    if (!word) return null;
    return YES.includes(word) || (NO.includes(word) ? false : unknown(text, column));
  };

  return { missing, filledIn, choiceOf, scheduleOf, yesOrNo };
}

/** What a spreadsheet makes of a long number: its last digits are gone. */
const ROUNDED_NUMBER = /^\d[\d.,]*E\+?\d+$/i;

export function checkNotRounded(code: string): void {
  if (!ROUNDED_NUMBER.test(code)) return;
  refuse('barcode.gtin_format', { detail: fieldMessage('theSpreadsheetHasRoundedThisBarcode', { code }) });
}

/**
 * Whether an HSN code says that a product is no medicine: only chapters 28 to 30 of the tariff hold
 * medicines, none toothpaste, soap or devices.
 */
export function isNoMedicine(hsnCode: string): boolean {
  return /^(?!28|29|30)\d{4}/.test(hsnDigits(hsnCode));
}
