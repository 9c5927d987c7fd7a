import { useRef, useState } from 'react';

import type { ColumnMapping, ColumnSource } from './columnMapping';
import { pickTable, type PickedTable, type SheetReader, type TableReader } from './pickTable';
import { useFilePicker } from '../files/useFilePicker';

interface CsvImportOptions {
  read: TableReader;
  /** Proposes a source for each column of the import. */
  autoMap: (headers: string[]) => ColumnMapping;
  /** Lets the user pick workbooks too. */
  readSheet?: SheetReader;
}

interface CsvImport<Checked> {
  file: PickedTable | null;
  /** Why the last pick gave no file. */
  pickError: string | null;
  mapping: ColumnMapping;
  setColumn: (key: string) => (source: ColumnSource | null) => void;
  /** The screen's record of what it last checked or imported; a new file clears it. */
  checked: Checked | null;
  setChecked: (checked: Checked | null) => void;
  choose: () => Promise<void>;
}

/** The picked file of an import screen, and where each column of the import takes its values. */
export function useCsvImport<Checked>({ read, autoMap, readSheet }: CsvImportOptions): CsvImport<Checked> {
  const picker = useFilePicker();
  const [file, setFile] = useState<PickedTable | null>(null);
  const [pickError, setPickError] = useState<string | null>(null);
  const [mapping, setMapping] = useState<ColumnMapping>({});
  const [checked, setChecked] = useState<Checked | null>(null);

  /** The last pick that was begun, and the last that gave an answer: a workbook takes its time. */
  const picks = useRef({ begun: 0, answered: 0 });

  const choose = async () => {
    const pick = (picks.current.begun += 1);
    setPickError(null);
    const picked = await pickTable(picker, read, {}, readSheet);
    if (!picked || pick < picks.current.answered) return;
    picks.current.answered = pick;
    if ('error' in picked) return setPickError(picked.error);
    setFile(picked.file);
    setMapping(autoMap(picked.file.headers));
    setChecked(null);
  };

  const setColumn = (key: string) => (source: ColumnSource | null) =>
    setMapping((current) => ({ ...current, [key]: source }));

  return { file, pickError, mapping, setColumn, checked, setChecked, choose };
}
