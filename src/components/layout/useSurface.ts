import { createContext, use } from 'react';

import type { AppTheme } from '@/theme/theme';
import { layout, spacing } from '@/theme/tokens';

import { useResponsive } from './useResponsive';

/** The kinds of background that a component can stand on. */
export type Surface = 'page' | 'card' | 'sheet';

export const SurfaceContext = createContext<Surface | undefined>(undefined);

export function useSurface(): Surface | undefined {
  return use(SurfaceContext);
}

/**
 * The colour of a surface. Fields paint their background in it, so that their label can interrupt the
 * outline.
 */
export function surfaceColor(theme: AppTheme, surface: Surface | undefined): string {
  if (surface === 'page') return theme.colors.background;
  if (surface === 'sheet') return theme.app.surfaces.sheet.backgroundColor;
  return theme.colors.surface;
}

/** The page's theme inside a card that recolours its content; what opens from such a card returns to it. */
export const BaseThemeContext = createContext<AppTheme | null>(null);

export const ContainerPaddingContext = createContext<number>(spacing.lg);

/** Side padding of the enclosing card, sheet or page; rows cancel it to run from edge to edge. */
export function useContainerPadding(): number {
  return use(ContainerPaddingContext);
}

/** How far a card's content stands from its edges. */
export function useCardPadding(): number {
  const { sizeClass } = useResponsive();
  return sizeClass === 'compact' ? layout.cardPaddingPhone : layout.cardPaddingTablet;
}
