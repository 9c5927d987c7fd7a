import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate';
import { readSheet } from 'read-excel-file/node';

import { csvOf } from './csvOf';
import { refuse } from '../server/refuse';

/** The first sheet of an Excel file as CSV, which is what the imports read. */
export async function csvOfExcel(content: Buffer): Promise<string> {
  const rows = await rowsOf(content).catch(() => refuse('import.workbook_unreadable'));
  return csvOf(rows.map((row) => row.map(onOneLine)));
}

async function rowsOf(workbook: Buffer) {
  return readSheet(Buffer.from(withPercents(workbook)), { parseNumber });
}

/** Workbooks keep 15 digits of a number: 12.3 may be written as 12.300000000000001. */
function parseNumber(written: string): string {
  return written.endsWith('%') ? written : String(Number(Number(written).toPrecision(15)));
}

/** So that a row has the same number in the workbook and in the CSV. */
function onOneLine<Cell>(cell: Cell): Cell | string {
  return typeof cell === 'string' ? cell.replace(/\s*[\r\n]+\s*/g, ' ') : cell;
}

/** "0%" and "0.00%", which every workbook has. */
const PERCENT_FORMATS = ['9', '10'];

const CELL = /(<(?:\w+:)?c\b([^>]*)>(?:<(?:\w+:)?f\b[^<]*(?:<\/(?:\w+:)?f>)?)?<(?:\w+:)?v>)([^<]+)/g;

/** The same workbook with "10%" where a cell says so: below its format stands 0.1, which a list would take as that. */
function withPercents(workbook: Uint8Array): Uint8Array {
  const files = unzipSync(workbook, { filter: ({ name }) => /\.(?:xml|rels)$/.test(name) });
  const styles = percentStyles(strFromU8(files['xl/styles.xml'] ?? new Uint8Array()));
  if (styles.length === 0) return workbook;

  for (const name of Object.keys(files).filter((path) => path.startsWith('xl/worksheets/'))) {
    const sheet = strFromU8(files[name] as Uint8Array);
    const written = sheet.replace(CELL, (cell, before: string, attributes: string, value: string) => {
      const isNumber = ['', 'n'].includes(valueOf(attributes, 't'));
      const isPercent = isNumber && styles.includes(Number(valueOf(attributes, 's') || NaN));
      const percent = Number((100 * Number(value)).toPrecision(15));
      return isPercent && Number.isFinite(percent) ? `${before}${percent}%` : cell;
    });
    files[name] = strToU8(written);
  }
  return zipSync(files, { level: 0 });
}

/** Cells name their style by its place in the workbook's list. */
function percentStyles(xml: string): number[] {
  const own = (xml.match(/<(?:\w+:)?numFmt\b[^>]*>/g) ?? [])
    .filter((format) => valueOf(format, 'formatCode').includes('%'))
    .map((format) => valueOf(format, 'numFmtId'));
  const [list = ''] = /<(?:\w+:)?cellXfs\b[\s\S]*?<\/(?:\w+:)?cellXfs>/.exec(xml) ?? [];
  return (list.match(/<(?:\w+:)?xf\b[^>]*>/g) ?? []).flatMap((style, place) =>
    [...PERCENT_FORMATS, ...own].includes(valueOf(style, 'numFmtId')) ? [place] : [],
  );
}

function valueOf(tag: string, attribute: string): string {
  return new RegExp(`\\s${attribute}="([^"]*)"`).exec(tag)?.[1] ?? '';
}
