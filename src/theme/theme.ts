/*
 * Joins palette, fonts, motion and surfaces into one Paper theme, with the app's own values
 * grouped under `app`. `AppTheme` is inferred from what `makeTheme` returns, so a key added there
 * is typed wherever the theme is read. `navigationTheme` works from a finished theme and
 * translates its colours into the navigator's names.
 */
import {
  DarkTheme as NavigationDark,
  DefaultTheme as NavigationLight,
  type Theme as NavigationTheme,
} from '@react-navigation/native';
import { DefaultTheme } from 'react-native-paper';

import { chart } from './chart';
import { motion } from './motion';
import { palette } from './palette';
import { elevation, surfaces } from './surfaces';
import { layout, radius, spacing } from './tokens';
import { tones } from './tones';
import { fonts } from './typeScale';

interface ThemeOptions {
  systemReducedMotion?: boolean;
}

/** Makes the theme, from which everything that is drawn takes its colours, type and sizes. */
export function makeTheme(scheme?: string | null, { systemReducedMotion = false }: ThemeOptions = {}) {
  // Null, undefined and any string but 'dark' give the light theme.
  const dark = scheme === 'dark';
  const name = dark ? 'dark' : 'light';
  // Later keys win over Paper's defaults. `colors` is replaced whole, not merged, so a colour
  // absent from the palette has no fallback here.
  return {
    ...DefaultTheme,
    dark,
    roundness: 3,
    fonts,
    colors: palette[name],
    animation: { scale: systemReducedMotion ? 0 : 1, defaultAnimationDuration: motion.duration.normal },
    app: {
      spacing,
      radius,
      layout,
      motion: { ...motion, reduced: systemReducedMotion },
      elevation: elevation(dark),
      surfaces: surfaces(dark),
      tones: tones[name],
      chart: chart(dark),
    },
  };
}

export type AppTheme = ReturnType<typeof makeTheme>;

/**
 * Built once at load, with full motion, so these keep one identity between renders.
 */
export const lightTheme = makeTheme('light');
export const darkTheme = makeTheme('dark');

/**
 * The colours of the navigator. Headers and pages share the background, so that nothing flashes between
 * screens.
 */
export function navigationTheme({ dark, colors }: AppTheme): NavigationTheme {
  const base = dark ? NavigationDark : NavigationLight;
  return {
    ...base,
    colors: {
      ...base.colors,
      primary: colors.primary,
      background: colors.background,
      card: colors.background,
      text: colors.onSurface,
      border: colors.hairline,
      notification: colors.error,
    },
  };
}
