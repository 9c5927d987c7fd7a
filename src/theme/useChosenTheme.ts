import { useEffect } from 'react';
import { useColorScheme } from 'react-native';

import { dressPage } from '@/platform/browserPage';

import { darkTheme, lightTheme, makeTheme, type AppTheme } from './theme';
import { devanagariFonts } from './typeScale';

/**
 * The app's theme: dark when the phone is, with letters for the app's language; `still` when the system asks
 * for less motion.
 */
export function useChosenTheme(language: string, still: boolean): AppTheme {
  const scheme = useColorScheme();
  const prebuilt = scheme === 'dark' ? darkTheme : lightTheme;
  const theme = still ? makeTheme(scheme, { systemReducedMotion: true }) : prebuilt;
  useEffect(() => dressPage({ language, dark: theme.dark, colors: theme.colors }), [language, theme]);
  return language === 'hi' ? { ...theme, fonts: devanagariFonts } : theme;
}
