import { read, type CellObject, type WorkSheet } from '@e965/xlsx';
import { unzipSync, zipSync } from 'fflate';

import { csvOf, type Cell } from './csvOf';
import { Refusal, refuse } from '../server/refuse';

/** What the imports read of a workbook. */
export interface SheetText {
  csv: string;
  /** The names of the other sheets that aren't empty; they aren't read. */
  otherSheets: string[];
}

/** The fullest sheet of a workbook as CSV: a cover or notes may stand before the list. */
export function csvOfWorkbook(content: Buffer): SheetText {
  const { SheetNames: names, Sheets: sheets } = open(content);
  const [fullest, ...others] = names
    .map((name) => {
      const rows = rowsOf(sheets[name]);
      return { name, rows, size: rows.flat().filter(Boolean).length };
    })
    .filter(({ size }) => size > 0)
    .sort((a, b) => b.size - a.size);
  return { csv: csvOf(fullest?.rows ?? []), otherSheets: others.map(({ name }) => name) };
}

/** More than any import takes, though a sheet may claim a million. */
const MOST_ROWS = 20_000;
const MOST_COLUMNS = 200;

const OPTIONS = {
  dense: true,
  raw: true,
  cellDates: true,
  cellNF: true,
  cellFormula: true,
  cellHTML: false,
  // Without these, a formula that was saved without its result would be an empty cell.
  sheetStubs: true,
  sheetRows: MOST_ROWS,
};

/** How packed workbooks and the older .xls files begin, with those that programs for DOS still write. */
const PACKED = '504b0304';
const OLD = /^(?:d0cf11e0|090[024]0[46]00)$/;

function open(content: Buffer) {
  const beginning = content.toString('hex', 0, 4);
  // Old software saves a web page under the name of a workbook.
  const isText = /^\s*</.test(content.toString('utf8', 0, 100));
  if (!isText && beginning !== PACKED && !OLD.test(beginning)) refuse('import.workbook_unreadable');
  try {
    if (isText) return read(spelledOut(content.toString('utf8')), { ...OPTIONS, type: 'string' });
    return read(beginning === PACKED ? unpacked(content) : content, { ...OPTIONS, type: 'buffer' });
  } catch (error) {
    if (error instanceof Refusal) throw error;
    const isLocked = /password|encrypt/i.test(String(error));
    return refuse(isLocked ? 'import.workbook_locked' : 'import.workbook_unreadable');
  }
}

/**
 * A web page with its cells as they read: it may leave their ends to the reader, mark letters and blanks in them, and
 * write Hindi, ₹ and apostrophes as numbers, as "&#8377;".
 */
function spelledOut(page: string): string {
  return page
    .replace(/<\/?(?:a|b|em|font|i|span|strong|u)\b[^<>]*>/gi, '')
    .replace(/(?<!<tr[^<>]*>\s*)<t[dh]\b/gi, '</td>$&')
    .replace(/&#(?:x([\da-f]{1,5})|(\d{1,6}));/gi, (_, hex: string | undefined, decimal: string) => {
      const letter = String.fromCodePoint(hex ? parseInt(hex, 16) : Number(decimal));
      return MARKS[letter] ?? letter;
    });
}

/** Written as themselves, these signs would be taken for tags of the page. */
const MARKS: Partial<Record<string, string>> = { '<': '&lt;', '>': '&gt;', '&': '&amp;', '"': '&quot;' };

/** A few packed megabytes may be more than this machine can hold. */
const MOST_BYTES = 64 * 1024 * 1024;

/** The longest list that an import takes, with 60 columns; to read more takes longer than a second. */
const MOST_CELLS = 300_000;

/** The workbook with its sheets unpacked and its pictures left out; fails when they would be too large. */
function unpacked(workbook: Buffer): Uint8Array {
  let bytes = 0;
  const files = unzipSync(workbook, {
    filter({ name, originalSize }) {
      const isPicture = !/\.(?:xml|rels|bin)$/.test(name);
      if (!isPicture) bytes += originalSize;
      if (bytes > MOST_BYTES) throw new Error('Too large');
      return !isPicture;
    },
  });
  const cells = Object.entries(files).reduce((sum, [name, file]) => sum + cellsIn(name, file), 0);
  if (cells > MOST_CELLS) refuse('request_too_large');
  return zipSync(files, { level: 0 });
}

/** In XML each cell is an element "c"; in a binary sheet a text of twenty letters has 50 bytes. */
function cellsIn(name: string, file: Uint8Array): number {
  if (/sheet\d*\.bin$/.test(name)) return file.length / 50;
  if (!name.endsWith('.xml')) return 0;
  const found = Buffer.from(file)
    .toString('latin1')
    .matchAll(/<(?:\w+:)?c[\s/>]/g);
  let cells = 0;
  while (cells <= MOST_CELLS && !found.next().done) cells += 1;
  return cells;
}

/** Each row has the number that it has in the workbook, and as many cells as the others: notes may stand beside a list. */
function rowsOf(sheet: WorkSheet | undefined): Cell[][] {
  const cells: (CellObject | undefined)[][] = sheet?.['!data'] ?? [];
  const rows = Array.from(cells, (row = []) => Array.from(row.slice(0, MOST_COLUMNS), asShown));
  const widths = rows.map((row) => row.findLastIndex((cell) => cell !== '') + 1);
  const widest = widths.reduce((most, width) => Math.max(most, width), 0);
  return rows.map((row, place) =>
    widths[place] ? Array.from({ length: widest }, (_, column) => row[column] ?? '') : [],
  );
}

/** What a person reads in the cell, as far as it matters. */
function asShown({
  t: type,
  v: value = '',
  z: format = '',
  w: shown = '',
  f: formula,
}: Partial<CellObject> = {}): Cell {
  if (type === 'e') return shown;
  if (type === 'z') return formula ? '#N/A' : '';
  if (typeof value === 'string')
    return value
      .split(/[\r\n]+/)
      .map((line) => line.trim())
      .join(' ');
  if (typeof value !== 'number') return value;
  // Books write on which side a balance stands only into its format.
  if (/\d *[dc]r\b/i.test(shown)) return shown.trim();
  // A cell that shows "10%" holds 0.1.
  const isPercent = String(format).includes('%');
  // 15 digits are kept: 12.3 may be written as 12.300000000000001.
  const written = Number((isPercent ? 100 * value : value).toPrecision(15));
  return isPercent ? `${written}%` : String(written);
}
