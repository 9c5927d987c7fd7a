/*
 * Wraps a card's content in what it needs to know of its surroundings: that it stands on a card,
 * how far it is inset, that it is in no grid cell, and, where the variant and tone call for one, a
 * recoloured theme. The theme is replaced innermost, so the contexts around it apply with or
 * without it.
 */
import { use, type ReactNode } from 'react';
import { ThemeProvider } from 'react-native-paper';

import { useAppTheme } from '@/theme/useAppTheme';

import { contentTheme, type CardVariant } from './cardVariant';
import type { StatusTone } from '../display/statusTone';
import { GridColumnsContext } from '../layout/gridColumns';
import { BaseThemeContext, ContainerPaddingContext, SurfaceContext } from '../layout/useSurface';

interface CardContextsProps {
  variant: CardVariant;
  tone: StatusTone;
  inset: number;
  children: ReactNode;
}

/** Tells everything in a card what it stands on. */
export function CardContexts({ variant, tone, inset, children }: CardContextsProps) {
  const theme = useAppTheme();
  // A card within a recoloured card passes on the base theme it was given, not the recoloured one
  // around it.
  const pageTheme = use(BaseThemeContext) ?? theme;
  const recoloured = contentTheme(theme, variant, tone);
  return (
    <SurfaceContext value="card">
      <ContainerPaddingContext value={inset}>
        <GridCellReset>
          {recoloured ? (
            <BaseThemeContext value={pageTheme}>
              <ThemeProvider theme={recoloured}>{children}</ThemeProvider>
            </BaseThemeContext>
          ) : (
            children
          )}
        </GridCellReset>
      </ContainerPaddingContext>
    </SurfaceContext>
  );
}

/** For a card's content: the card fills the grid's cell, what stands in the card does not. */
function GridCellReset({ children }: { children: ReactNode }) {
  // Zero means no grid: cards take flexGrow only when the count is above zero.
  return <GridColumnsContext value={0}>{children}</GridColumnsContext>;
}
