/*
 * Turns the light or dark flag into plain style objects. `surfaces` takes its shadow steps from
 * `elevation` and spreads them over palette colours and hairlines, so a change to one step reaches
 * the styles built on it. `makeTheme` calls both and stores the results in the theme.
 */
import type { ViewStyle } from 'react-native';

import { palette } from './palette';

/**
 * One object shared by both schemes as `e0`: spread it, never mutate it.
 */
const FLAT = {
  elevation: 0,
  shadowOpacity: 0,
  shadowRadius: 0,
  shadowOffset: { width: 0, height: 0 },
};

/**
 * Android draws its shadow from `elevation`, iOS from opacity, radius and offset, so a step sets
 * both. For `e2`, that is height 3 beside opacity 0.08, blur 6 and drop 2.
 */
function raised(height: number, shadowColor: string, opacity: number, blur: number, drop: number) {
  return {
    elevation: height,
    shadowColor,
    shadowOpacity: opacity,
    shadowRadius: blur,
    shadowOffset: { width: 0, height: drop },
  };
}

export function elevation(dark: boolean) {
  // `e4` skips the tint and is black in both schemes.
  const tint = dark ? '#000000' : '#0F3D31';
  return {
    e0: FLAT,
    e1: raised(1, tint, 0.06, 3, 1),
    e2: raised(3, tint, 0.08, 6, 2),
    e3: raised(6, tint, 0.12, 10, 4),
    e4: raised(8, '#000000', 0.16, 16, 6),
  };
}

/**
 * The colours and shadows of cards, bars and sheets. In the dark they stand apart by tone and hairline, not
 * shadow.
 */
export function surfaces(dark: boolean) {
  const colors = dark ? palette.dark : palette.light;
  const { e0, e1, e2, e3, e4 } = elevation(dark);
  const hairline = { borderWidth: 1, borderColor: colors.hairline };
  const topHairline = { borderTopWidth: 1, borderTopColor: colors.hairline };
  return {
    card: dark
      ? { backgroundColor: colors.surface, ...hairline, ...e0 }
      : { backgroundColor: colors.surface, ...e1 },
    well: { backgroundColor: dark ? colors.surfaceContainerHigh : colors.surfaceContainer },
    raised: dark
      ? { backgroundColor: colors.surfaceContainer, ...topHairline, ...e0 }
      : { backgroundColor: colors.surface, ...topHairline, ...e2 },
    fab: { backgroundColor: colors.primaryContainer, ...e3 },
    sheet: { backgroundColor: dark ? colors.surfaceContainerHigh : colors.surface, ...e4 },
    hero: { backgroundColor: colors.hero, ...(dark ? e0 : e2) },
    disabledField: {
      backgroundColor: colors.surfaceContainerHighest,
      borderWidth: 1,
      borderColor: colors.outlineVariant,
    },
  } satisfies Record<string, ViewStyle>;
}
