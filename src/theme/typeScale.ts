/*
 * Defines the app's text styles and turns them into two Paper font sets. `typeScale` is the single
 * source: the Devanagari scale is derived from it entry by entry, and both pass through
 * `fontsFrom` while the module loads. `makeTheme` uses `fonts`; `useChosenTheme` swaps in
 * `devanagariFonts` for 'hi'.
 */
import type { TextStyle } from 'react-native';
import { configureFonts } from 'react-native-paper';

import { FONT_FACES } from '@/platform/fontFaces';

interface TypeStyle {
  fontFamily: string;
  fontWeight: '400' | '500' | '700';
  fontSize: number;
  lineHeight: number;
  letterSpacing: number;
  fontVariant?: TextStyle['fontVariant'];
  textTransform?: TextStyle['textTransform'];
}

const { regular, medium, bold } = FONT_FACES;
/**
 * Tabular digits share one width, so a changing number doesn't shift sideways.
 */
const figures = { ...bold, fontVariant: ['tabular-nums' as const] };

/**
 * `satisfies` checks each entry yet keeps the exact keys, from which `TextVariant` is made.
 */
export const typeScale = {
  kpiHero: { ...figures, fontSize: 36, lineHeight: 44, letterSpacing: -0.5 },
  kpiLarge: { ...figures, fontSize: 28, lineHeight: 36, letterSpacing: -0.25 },
  kpiMedium: { ...figures, fontSize: 20, lineHeight: 28, letterSpacing: 0 },
  overline: { ...medium, fontSize: 12, lineHeight: 16, letterSpacing: 0.8, textTransform: 'uppercase' },
  displaySmall: { ...regular, fontSize: 36, lineHeight: 44, letterSpacing: 0 },
  headlineMedium: { ...medium, fontSize: 28, lineHeight: 36, letterSpacing: 0 },
  headlineSmall: { ...medium, fontSize: 24, lineHeight: 32, letterSpacing: 0 },
  titleLarge: { ...medium, fontSize: 22, lineHeight: 28, letterSpacing: 0 },
  titleMedium: { ...medium, fontSize: 16, lineHeight: 24, letterSpacing: 0.15 },
  titleSmall: { ...medium, fontSize: 14, lineHeight: 20, letterSpacing: 0.1 },
  bodyLarge: { ...regular, fontSize: 16, lineHeight: 24, letterSpacing: 0.15 },
  bodyMedium: { ...regular, fontSize: 14, lineHeight: 20, letterSpacing: 0.25 },
  bodySmall: { ...regular, fontSize: 12, lineHeight: 16, letterSpacing: 0.4 },
  labelLarge: { ...medium, fontSize: 14, lineHeight: 20, letterSpacing: 0.1 },
  labelMedium: { ...medium, fontSize: 12, lineHeight: 16, letterSpacing: 0.4 },
  labelSmall: { ...medium, fontSize: 11, lineHeight: 16, letterSpacing: 0.5 },
} satisfies Record<string, TypeStyle>;

export type TextVariant = keyof typeof typeScale;
type TypeScale = Record<TextVariant, TypeStyle>;

const LARGEST_SMALL_TEXT = 16;

/** Devanagari writes above and below the line: small text needs more height, and no letter spacing. */
function forDevanagari(latin: TypeStyle): TypeStyle {
  // The maximum means a line never shrinks: size 14 with height 20 becomes 21, while 16 with 24
  // stays 24. Above the limit the Latin height stands, so size 22 keeps 28, not 33.
  const roomy = Math.max(latin.lineHeight, Math.ceil(latin.fontSize * 1.5));
  const lineHeight = latin.fontSize <= LARGEST_SMALL_TEXT ? roomy : latin.lineHeight;
  return { ...latin, letterSpacing: 0, lineHeight };
}

/**
 * `Object.fromEntries` loses the key names; the cast holds because the map keeps every variant.
 */
const devanagariScale = Object.fromEntries(
  Object.entries(typeScale).map(([variant, latin]) => [variant, forDevanagari(latin)]),
) as TypeScale;

function fontsFrom(scale: TypeScale) {
  // The cast adds the app's own variants, such as `kpiHero`, to Paper's type.
  return configureFonts({ config: scale }) as ReturnType<typeof configureFonts> & TypeScale;
}

export const fonts = fontsFrom(typeScale);
export const devanagariFonts = fontsFrom(devanagariScale);
