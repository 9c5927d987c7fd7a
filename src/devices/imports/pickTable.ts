import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import { t } from '@/i18n/translate';

import type { Unreadable } from './parseCsv';
import { isWebPage, type CsvTable } from './readTable';
import { SHEET_TYPES, type FilePicker, type PickedFile } from '../files/filePicker';

export interface PickedTable extends CsvTable {
  name: string;
}

export type TableReader = (text: string) => CsvTable | Unreadable;

/** Turns a picked workbook into CSV text. */
export type SheetReader = (sheet: { name: string; base64: string }) => Promise<string>;

/** Workbooks are read by the server. */
export function sheetReader(api: ApiClient): SheetReader {
  return async ({ name, base64 }) => {
    const request = { fileName: name, content: base64 };
    const { csv } = await api.post<{ csv: string }>('/api/v1/imports/sheet', request, { asks: true });
    return csv;
  };
}

/** Failures of the picker that have words of their own. */
const KNOWN_FAILURES = ['too_large', 'not_text', 'unavailable'] as const;

/**
 * Lets the user pick a file and reads it as a table; null when none was picked. `messages` are the screen's own
 * words for a failure of the picker, by its code. Workbooks can be picked when there is a `readSheet`.
 */
export async function pickTable(
  picker: FilePicker,
  read: TableReader,
  messages: Readonly<Record<string, string | undefined>> = {},
  readSheet?: SheetReader,
): Promise<{ file: PickedTable } | Unreadable | null> {
  let picked: PickedFile | null;
  try {
    picked = await (readSheet
      ? picker.pickText({ mimeTypes: SHEET_TYPES, allowSheets: true })
      : picker.pickText());
  } catch (failure) {
    const { code = '' } = failure as { code?: string };
    const known = KNOWN_FAILURES.find((name) => name === code) ?? 'failed';
    return { error: messages[code] ?? t(`imports.pick.${known}`) };
  }
  if (!picked) return null;

  let text = '';
  try {
    text = 'base64' in picked ? ((await readSheet?.(picked)) ?? '') : picked.text;
  } catch (failure) {
    return { error: formMessage(failure as Error) ?? '' };
  }
  if (isWebPage(text)) return { error: messages.not_text ?? t('imports.pick.not_text') };
  const table = read(text);
  return 'error' in table ? table : { file: { name: picked.name, ...table } };
}
