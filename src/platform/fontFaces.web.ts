/**
 * One font stack for browsers, in which the weight alone tells the faces apart.
 */
const fontFamily = 'Roboto, "Noto Sans Devanagari", system-ui, sans-serif';

export const FONT_FACES = {
  regular: { fontFamily, fontWeight: '400' },
  medium: { fontFamily, fontWeight: '500' },
  bold: { fontFamily, fontWeight: '700' },
} as const;
