import { readFileSync } from 'node:fs';
import { inflateSync } from 'node:zlib';

/** The fonts of Android, Latin and Hindi, in the weights that the app uses. */
export const FACES = [400, 500, 700].flatMap((weight) => [
  { family: 'Roboto', weight, file: `@fontsource/roboto/files/roboto-latin-${weight}-normal.woff` },
  { family: 'Roboto', weight, file: `@fontsource/roboto/files/roboto-latin-ext-${weight}-normal.woff` },
  {
    family: 'Noto Sans Devanagari',
    weight,
    file: `@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari-${weight}-normal.woff`,
  },
]);

export const ICON_FONT = '@react-native-vector-icons/material-design-icons/fonts/MaterialDesignIcons.ttf';

const OTHER_LETTER = 0.6;
const ICON = 1;
const FIRST_ICON = 0xf0000;
/** Joins two consonants into one sign, the first of which then takes about two thirds of its room. */
const JOINER = 0x94d;
const JOINED = 0.65;
/** R is the exception: joined it stands above or below its neighbour, and it grows with a u. */
const R = 0x930;
const WIDTHS_OF_RU = new Map([
  [0x941, 0.19],
  [0x942, 0.37],
]);

const widths = new Map<number, Map<number, number>>();

export function weightOf(fontFamily = '', fontWeight: string | number = 400): number {
  if (fontFamily === 'sans-serif-medium') return 500;
  const weight = fontWeight === 'bold' ? 700 : Number(fontWeight) || 400;
  return weight >= 600 ? 700 : weight >= 500 ? 500 : 400;
}

/** The width of a text, as a multiple of its font size. */
export function textWidth(text: string, weight: number): number {
  if (!widths.has(weight)) widths.set(weight, readWidths(weight));
  const letters = widths.get(weight)!;
  const codes = Array.from(text, (letter) => letter.codePointAt(0)!);
  return codes.reduce((width, code, index) => {
    const [before, after] = [codes[index - 1], codes[index + 1]];
    const own = letters.get(code) ?? (code >= FIRST_ICON ? ICON : OTHER_LETTER);
    if (code === R && (after === JOINER || before === JOINER)) return width;
    if (before === R && WIDTHS_OF_RU.has(code)) return width + WIDTHS_OF_RU.get(code)!;
    const isJoined = after === JOINER && codes[index + 2] !== R;
    return width + (isJoined ? own * JOINED : own);
  }, 0);
}

function readWidths(weight: number): Map<number, number> {
  const letters = new Map([0x200b, 0x200c, 0x200d, 0x2060].map((invisible) => [invisible, 0]));
  for (const face of FACES.filter((one) => one.weight === weight)) {
    const font = readTables(readFileSync(require.resolve(face.file)));
    const unitsPerEm = font('head').readUInt16BE(18);
    const lastWidth = font('hhea').readUInt16BE(34) - 1;
    for (const [code, glyph] of glyphsOf(font('cmap')))
      if (!letters.has(code))
        letters.set(code, font('hmtx').readUInt16BE(4 * Math.min(glyph, lastWidth)) / unitsPerEm);
  }
  return letters;
}

/** The tables of a font in the Web Open Font Format, each packed by itself. */
function readTables(file: Buffer): (name: string) => Buffer {
  const tables = new Map<string, Buffer>();
  for (let at = 44, left = file.readUInt16BE(12); left > 0; at += 20, left--) {
    const [start = 0, packed = 0, full = 0] = [4, 8, 12].map((offset) => file.readUInt32BE(at + offset));
    const table = file.subarray(start, start + packed);
    tables.set(file.toString('latin1', at, at + 4), packed < full ? inflateSync(table) : table);
  }
  return (name) => tables.get(name)!;
}

/** Which glyph draws which letter, from the table of segments that every font has. */
function glyphsOf(cmap: Buffer): [code: number, glyph: number][] {
  const starts = Array.from({ length: cmap.readUInt16BE(2) }, (_, index) => cmap.readUInt32BE(8 + 8 * index));
  const start = starts.find((offset) => cmap.readUInt16BE(offset) === 4)!;
  const size = cmap.readUInt16BE(start + 6);
  return Array.from({ length: size / 2 }, (_, index) => {
    const end = start + 14 + 2 * index;
    const [last = 0, first = 0, shift = 0, offset = 0] = [0, size + 2, 2 * size + 2, 3 * size + 2].map(
      (part) => cmap.readUInt16BE(end + part),
    );
    return Array.from({ length: last - first + 1 }, (_, step): [number, number] => {
      const code = first + step;
      const glyph = offset ? cmap.readUInt16BE(end + 3 * size + 2 + offset + 2 * step) : code;
      return [code, (glyph + shift) & 0xffff];
    });
  }).flat();
}
