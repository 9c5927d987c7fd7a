/*
 * Rewrites percent cells inside the zipped XML of a workbook. `percentStyles` finds which style
 * places show a percentage, and `withPercents` then changes the matching values in each worksheet
 * and zips the parts again. Without such a style the workbook comes back untouched.
 */
import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate';

/** "0%" and "0.00%", which every workbook has. */
const PERCENT_FORMATS = ['9', '10'];

const CELL = /(<(?:\w+:)?c\b([^>]*)>(?:<(?:\w+:)?f\b[^<]*(?:<\/(?:\w+:)?f>)?)?<(?:\w+:)?v>)([^<]+)/g;

/** The same workbook with "10%" where a cell says so: below its format stands 0.1, which a list would take as that. */
export function withPercents(workbook: Uint8Array): Uint8Array {
  // Other parts, such as pictures, are dropped, so the result is fit for reading, not for saving.
  const files = unzipSync(workbook, { filter: ({ name }) => /\.(?:xml|rels)$/.test(name) });
  const styles = percentStyles(strFromU8(files['xl/styles.xml'] ?? new Uint8Array()));
  if (styles.length === 0) return workbook;

  for (const name of Object.keys(files).filter((path) => path.startsWith('xl/worksheets/'))) {
    const sheet = strFromU8(files[name] as Uint8Array);
    const written = sheet.replace(CELL, (cell, before: string, attributes: string, value: string) => {
      const isNumber = ['', 'n'].includes(valueOf(attributes, 't'));
      // A cell without a style must not count as style 0, which `Number('')` would give.
      const isPercent = isNumber && styles.includes(Number(valueOf(attributes, 's') || NaN));
      // Rounding hides the binary error: 100 × 0.07 is 7.000000000000001.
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
  // Only this list counts, since `cellStyleXfs` holds `xf` tags too and would shift the places.
  const [list = ''] = /<(?:\w+:)?cellXfs\b[\s\S]*?<\/(?:\w+:)?cellXfs>/.exec(xml) ?? [];
  return (list.match(/<(?:\w+:)?xf\b[^>]*>/g) ?? []).flatMap((style, place) =>
    [...PERCENT_FORMATS, ...own].includes(valueOf(style, 'numFmtId')) ? [place] : [],
  );
}

function valueOf(tag: string, attribute: string): string {
  return new RegExp(`\\s${attribute}="([^"]*)"`).exec(tag)?.[1] ?? '';
}
