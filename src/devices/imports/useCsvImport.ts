import { useRef, useState } from 'react';

import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import { saysTheSame } from '@/data/keepUnchanged';
import { t } from '@/i18n/translate';
import { useAuth } from '@/session/useAuth';

import { mappedCell, type BuiltCsv, type ColumnMapping, type ColumnSource } from './columnMapping';
import { isWebPage, type CsvRecord, type CsvTable, type Unreadable } from './csvTable';
import { useFilePicker, type FilePicker, type PickedFile } from '../files/filePicker';

export interface PickedTable extends CsvTable {
  name: string;
  /** The names of a workbook's sheets that aren't read though something stands in them. */
  otherSheets?: readonly string[];
}

interface CsvImportOptions {
  read: (text: string) => CsvTable | Unreadable;
  /** Proposes a source for each column of the import. */
  autoMap: (headers: string[]) => ColumnMapping;
  /** Makes the file that the server reads. */
  build: (table: CsvTable, mapping: ColumnMapping) => BuiltCsv;
  /** Lets the user pick workbooks too, which the server reads. */
  takesSheets?: boolean;
  /** The screen's own words for a failure of the file picker, by its code. */
  messages?: Readonly<Record<string, string | undefined>>;
}

/** What the user says of rows in place of the file: a value, or false to leave them out; undefined for nothing. */
export type RowAnswer = string | false | undefined;

export interface CsvImport {
  file: PickedTable | null;
  /** Why the last pick gave no file. */
  pickError: string | null;
  mapping: ColumnMapping;
  setColumn: (key: string) => (source: ColumnSource | null) => void;
  /** What the file says in a column of the import; rows are named by their lines in the file that is built. */
  cellOf: (line: number, key: string) => string;
  answerOf: (line: number, key: string) => RowAnswer;
  /** The same answer for all these lines, or one for each. */
  setAnswer: (
    lines: readonly number[],
    key: string,
    answer: RowAnswer | ((line: number) => RowAnswer),
  ) => void;
  /** In how many rows the user's answers count. */
  answered: number;
  forgetAnswers: () => void;
  /** Made anew only when the file, a column or an answer changes. */
  built: BuiltCsv | null;
  choose: () => Promise<void>;
}

/** By all that stands in a row, so that they are kept when the corrected file is chosen. */
type Answers = Readonly<Record<string, CsvRecord['answers']>>;

interface Picked {
  file: PickedTable;
  mapping: ColumnMapping;
  answers: Answers;
}

/** The picked file of an import screen, and where each column of the import takes its values. */
export function useCsvImport({ read, autoMap, build, takesSheets, messages }: CsvImportOptions): CsvImport {
  const { api } = useAuth();
  const picker = useFilePicker();
  const [picked, setPicked] = useState<Picked | null>(null);
  const [pickError, setPickError] = useState<string | null>(null);
  const { file, mapping, answers } = picked ?? NONE;
  const rows = file?.rows.map((row) => withAnswers(row, answers)) ?? [];
  const built = file && build({ ...file, rows }, mapping);

  /** The last pick that was begun, and the last that gave an answer: a workbook takes its time. */
  const picks = useRef({ begun: 0, answered: 0 });

  const choose = async () => {
    const pick = (picks.current.begun += 1);
    setPickError(null);
    const chosen = await pickTable(picker, api, { read, takesSheets, messages });
    if (!chosen || pick < picks.current.answered) return;
    picks.current.answered = pick;
    if ('error' in chosen) return setPickError(chosen.error);
    const { headers } = chosen.file;
    setPicked((before) =>
      before && saysTheSame(before.file.headers, headers)
        ? { ...before, file: chosen.file }
        : { file: chosen.file, mapping: autoMap(headers), answers: {} },
    );
  };

  const setColumn = (key: string) => (source: ColumnSource | null) =>
    setPicked((before) => before && { ...before, mapping: { ...before.mapping, [key]: source } });

  // The header is line 1.
  const rowAt = (line: number) => rows[line - 2];

  const cellOf = (line: number, key: string) => {
    const row = rowAt(line);
    return row ? mappedCell(row, mapping[key]) : '';
  };

  const answerOf = (line: number, key: string) => rowAt(line)?.answers?.[key];

  const setAnswer: CsvImport['setAnswer'] = (lines, key, answer) => {
    const said = lines.flatMap((line) => {
      const row = rowAt(line);
      const given = typeof answer === 'function' ? answer(line) : answer;
      return row ? [[keyOf(row), withAnswer(row.answers, key, given)]] : [];
    });
    setPicked(
      (before) => before && { ...before, answers: { ...before.answers, ...Object.fromEntries(said) } },
    );
  };

  return {
    file,
    pickError,
    mapping,
    setColumn,
    cellOf,
    answerOf,
    setAnswer,
    answered: rows.filter(({ answers: said }) => Object.keys(said ?? {}).length > 0).length,
    forgetAnswers: () => setPicked((before) => before && { ...before, answers: {} }),
    built,
    choose,
  };
}

const NONE = { file: null, mapping: {} as ColumnMapping, answers: {} };

const keyOf = ({ fields }: CsvRecord) => fields.join('\n');

function withAnswers(row: CsvRecord, answers: Answers): CsvRecord {
  const said = answers[keyOf(row)];
  return said === undefined ? row : { ...row, answers: said };
}

function withAnswer(answers: CsvRecord['answers'], key: string, answer: RowAnswer): CsvRecord['answers'] {
  const others = Object.entries(answers ?? {}).filter(([column]) => column !== key);
  return Object.fromEntries(answer === undefined ? others : [...others, [key, answer]]);
}

/** Failures of the picker that have words of their own. */
const KNOWN_FAILURES = ['too_large', 'not_text', 'unavailable'] as const;

/** Lets the user pick a file and reads it as a table; null when none was picked. */
async function pickTable(
  picker: FilePicker,
  api: ApiClient,
  { read, takesSheets, messages = {} }: Pick<CsvImportOptions, 'read' | 'takesSheets' | 'messages'>,
): Promise<{ file: PickedTable } | Unreadable | null> {
  let picked: PickedFile | null;
  try {
    picked = await picker.pickText({ allowSheets: Boolean(takesSheets) });
  } catch (failure) {
    const { code = '' } = failure as { code?: string };
    const known = KNOWN_FAILURES.find((name) => name === code) ?? 'failed';
    return { error: messages[code] ?? t(`imports.pick.${known}`) };
  }
  if (!picked) return null;

  if ('text' in picked && isWebPage(picked.text) && !takesSheets) {
    return { error: messages.not_text ?? t('imports.pick.not_text') };
  }
  let sheet: Sheet;
  try {
    sheet = await readSheet(api, picked);
  } catch (failure) {
    return { error: formMessage(failure as Error) ?? '' };
  }
  const { csv, otherSheets } = sheet;
  const table = read(csv);
  return 'error' in table ? table : { file: { name: picked.name, otherSheets, ...table } };
}

interface Sheet extends Pick<PickedTable, 'otherSheets'> {
  csv: string;
}

/** Workbooks are read by the server, and so are the web pages that old software calls .xls. */
async function readSheet(api: ApiClient, picked: PickedFile): Promise<Sheet> {
  if ('text' in picked && !isWebPage(picked.text)) return { csv: picked.text };
  const content = 'text' in picked ? asBase64(picked.text) : picked.base64;
  return api.post('/api/v1/imports/sheet', { fileName: picked.name, content }, { asks: true });
}

function asBase64(text: string): string {
  const bytes = Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte));
  return btoa(bytes.join(''));
}
