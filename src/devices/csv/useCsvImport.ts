import { useRef, useState } from 'react';

import type { BuiltCsv } from './buildCsv';
import type { ColumnMapping, ColumnSource } from './columnMapping';
import type { CsvTable } from './csvTable';
import { pickTable, type PickedTable, type SheetReader, type TableReader } from './pickTable';
import { useFilePicker } from '../files/useFilePicker';

interface CsvImportOptions {
  read: TableReader;
  /** Proposes a source for each column of the import. */
  autoMap: (headers: string[]) => ColumnMapping;
  /** Makes the file that the server reads. */
  build: (table: CsvTable, mapping: ColumnMapping) => BuiltCsv;
  /** Lets the user pick workbooks too. */
  readSheet?: SheetReader;
  /** The screen's own words for a failure of the file picker, by its code. */
  messages?: Readonly<Record<string, string | undefined>>;
}

export interface CsvImport {
  file: PickedTable | null;
  /** Why the last pick gave no file. */
  pickError: string | null;
  mapping: ColumnMapping;
  setColumn: (key: string) => (source: ColumnSource | null) => void;
  /** Made anew only when the file or a column changes. */
  built: BuiltCsv | null;
  choose: () => Promise<void>;
}

/** The picked file of an import screen, and where each column of the import takes its values. */
export function useCsvImport({ read, autoMap, build, readSheet, messages }: CsvImportOptions): CsvImport {
  const picker = useFilePicker();
  const [file, setFile] = useState<PickedTable | null>(null);
  const [pickError, setPickError] = useState<string | null>(null);
  const [mapping, setMapping] = useState<ColumnMapping>({});
  const built = file && build(file, mapping);

  /** The last pick that was begun, and the last that gave an answer: a workbook takes its time. */
  const picks = useRef({ begun: 0, answered: 0 });

  const choose = async () => {
    const pick = (picks.current.begun += 1);
    setPickError(null);
    const picked = await pickTable(picker, read, messages, readSheet);
    if (!picked || pick < picks.current.answered) return;
    picks.current.answered = pick;
    if ('error' in picked) return setPickError(picked.error);
    setFile(picked.file);
    setMapping(autoMap(picked.file.headers));
  };

  const setColumn = (key: string) => (source: ColumnSource | null) =>
    setMapping((current) => ({ ...current, [key]: source }));

  return { file, pickError, mapping, setColumn, built, choose };
}
