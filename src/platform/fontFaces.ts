/** Android's own fonts by weight: each weight of the system font is a family of its own. */
export const FONT_FACES = {
  regular: { fontFamily: 'sans-serif', fontWeight: '400' },
  medium: { fontFamily: 'sans-serif-medium', fontWeight: '500' },
  bold: { fontFamily: 'sans-serif', fontWeight: '700' },
} as const;
