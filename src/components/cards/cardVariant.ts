/*
 * Gives a card its surface style and, for hero and tonal cards, a changed copy of the theme for
 * its content. Tonal cards draw both halves from one toneColors pair, container for the background
 * and onContainer for the text, which keeps them matched as long as both functions get the same
 * tone.
 */
import type { ViewStyle } from 'react-native';

import type { AppTheme } from '@/theme/theme';
import { radius } from '@/theme/tokens';

import { toneColors, type StatusTone } from '../display/statusTone';

export type CardVariant = 'elevated' | 'outlined' | 'tonal' | 'hero';

/** What a card is made of. */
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
    // Elevated cards end up here. The radius follows the spread, so it wins over a radius in the
    // theme's own surface.
    default:
      return { ...app.surfaces.card, borderRadius: radius.card };
  }
}

/** The theme in which a card's content can be read on the card's colour; none where the page's own does. */
export function contentTheme(theme: AppTheme, variant: CardVariant, tone: StatusTone): AppTheme | undefined {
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
  if (variant !== 'tonal') return undefined;
  // Normal and muted text share this one colour on a tonal card, while primary and outline keep
  // the theme's values.
  const { onContainer } = toneColors(colors, tone);
  return { onSurface: onContainer, onBackground: onContainer, onSurfaceVariant: onContainer };
}
