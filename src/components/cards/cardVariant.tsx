/*
 * Styles a card's surface and prepares the surroundings of its content. The surface style is a
 * plain function of theme, variant and tone; CardContexts wraps the children in contexts for the
 * kind of surface, the inset and the grid columns. Hero and tonal cards add a recoloured theme,
 * and the page's theme is then kept in a context of its own, so that content can still get at it.
 */
import { use, type ReactNode } from 'react';
import type { ViewStyle } from 'react-native';
import { ThemeProvider } from 'react-native-paper';

import type { AppTheme } from '@/theme/theme';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { toneColors, type StatusTone } from '../display/statusTone';
import { GridColumnsContext } from '../layout/gridColumns';
import { BaseThemeContext, ContainerPaddingContext, SurfaceContext } from '../layout/useSurface';

export type CardVariant = 'elevated' | 'outlined' | 'tonal' | 'hero';

/** The colours, border and shadow of a card. */
export function cardSurface({ colors, app }: AppTheme, variant: CardVariant, tone: StatusTone): ViewStyle {
  switch (variant) {
    case 'hero':
      return { ...app.surfaces.hero, borderRadius: radius.hero };
    case 'tonal':
      return { backgroundColor: toneColors(colors, tone).container, borderRadius: radius.card };
    case 'outlined':
      return {
        backgroundColor: colors.surface,
        borderWidth: 1,
        borderColor: colors.outlineVariant,
        borderRadius: radius.card,
      };
    // Covers elevated cards, whose look comes from the theme apart from the radius set last.
    default:
      return { ...app.surfaces.card, borderRadius: radius.card };
  }
}

/** The theme in which a card's content can be read on the card's colour; none where the page's own does. */
function contentTheme(theme: AppTheme, variant: CardVariant, tone: StatusTone): AppTheme | undefined {
  const recoloured = contentColors(theme.colors, variant, tone);
  return recoloured && { ...theme, colors: { ...theme.colors, ...recoloured } };
}

function contentColors(colors: AppTheme['colors'], variant: CardVariant, tone: StatusTone) {
  if (variant === 'hero') {
    return {
      onSurface: colors.onHero,
      onBackground: colors.onHero,
      onSurfaceVariant: colors.onHeroVariant,
      primary: colors.onHero,
      onPrimary: colors.hero,
      outline: colors.onHeroVariant,
    };
  }
  // Elevated and outlined cards need no recolouring; undefined makes CardContexts leave out the
  // theme provider.
  if (variant !== 'tonal') return undefined;
  const { onContainer } = toneColors(colors, tone);
  return { onSurface: onContainer, onBackground: onContainer, onSurfaceVariant: onContainer };
}

interface CardContextsProps {
  variant: CardVariant;
  tone: StatusTone;
  inset: number;
  children: ReactNode;
}

/** Tells the fields and texts in a card which background they stand on. */
export function CardContexts({ variant, tone, inset, children }: CardContextsProps) {
  const theme = useAppTheme();
  // A card inside a recoloured card finds the page's theme already stored and passes that one on.
  // Taking the current theme first would hand down the outer card's colours as if they were the
  // page's.
  const pageTheme = use(BaseThemeContext) ?? theme;
  // Whether this is defined decides the tree around the children, so a card that changes from
  // outlined to tonal mounts its content anew and local state in it is lost.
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
  // Zero replaces the column count of a surrounding grid for everything inside the card.
  return <GridColumnsContext value={0}>{children}</GridColumnsContext>;
}
