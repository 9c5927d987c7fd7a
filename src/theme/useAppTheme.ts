import { useTheme } from 'react-native-paper';

import type { AppTheme } from './theme';

/** The theme in force where the component stands. */
export function useAppTheme(): AppTheme {
  return useTheme<AppTheme>();
}
