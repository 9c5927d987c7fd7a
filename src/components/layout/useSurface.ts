import { createContext, use } from 'react';

import type { AppTheme } from '@/theme/theme';

/** What a component stands on. */
export type Surface = 'page' | 'card' | 'sheet';

export const SurfaceContext = createContext<Surface | undefined>(undefined);

export function useSurface(): Surface | undefined {
  return use(SurfaceContext);
}

/** Fields paint their background in the colour of what they stand on. */
export function surfaceColor(theme: AppTheme, surface: Surface | undefined): string {
  if (surface === 'page') return theme.colors.background;
  if (surface === 'sheet') return theme.app.surfaces.sheet.backgroundColor;
  return theme.colors.surface;
}
