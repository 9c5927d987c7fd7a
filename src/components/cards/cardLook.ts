/*
 * Turns a card's variant and tone into two matching results: the style of its surface and, where
 * that surface needs it, a theme whose text colours can be read on it. Both must be asked for with
 * the same theme, variant and tone, or text and background no longer belong together. Tone changes
 * the outcome for tonal cards alone.
 */
import type { ViewStyle } from 'react-native';

import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';
import { radius } from '@/theme/tokens';

export type CardVariant = 'elevated' | 'outlined' | 'tonal' | 'hero';
export type CardTone = 'primary' | 'success' | 'warning' | 'error' | 'info' | 'neutral';

/**
 * Holds names of palette colours, not values, so a lookup follows whichever theme is passed in.
 * The surface uses the container and the content theme its partner, so change the two together.
 */
const TONES: Record<CardTone, { container: ColorName; content: ColorName }> = {
  primary: { container: 'primaryContainer', content: 'onPrimaryContainer' },
  success: { container: 'successContainer', content: 'onSuccessContainer' },
  warning: { container: 'warningContainer', content: 'onWarningContainer' },
  error: { container: 'errorContainer', content: 'onErrorContainer' },
  info: { container: 'infoContainer', content: 'onInfoContainer' },
  neutral: { container: 'surfaceContainerHigh', content: 'onSurface' },
};

/** What a card is made of. */
export function cardSurface({ colors, app }: AppTheme, variant: CardVariant, tone: CardTone): ViewStyle {
  switch (variant) {
    case 'hero':
      return { ...app.surfaces.hero, borderRadius: radius.hero };
    case 'tonal':
      return { backgroundColor: colors[TONES[tone].container], borderRadius: radius.card };
    case 'outlined':
      return {
        backgroundColor: colors.surface,
        borderWidth: 1,
        borderColor: colors.outlineVariant,
        borderRadius: radius.card,
      };
    default:
      return { ...app.surfaces.card, borderRadius: radius.card };
  }
}

/** The theme in which a card's content can be read on the card's colour; none where the page's own does. */
export function contentTheme(theme: AppTheme, variant: CardVariant, tone: CardTone): AppTheme | undefined {
  const recoloured = contentColors(theme.colors, variant, tone);
  // Spreading both levels leaves the given theme untouched, and undefined passes straight through.
  return recoloured && { ...theme, colors: { ...theme.colors, ...recoloured } };
}

function contentColors(colors: AppTheme['colors'], variant: CardVariant, tone: CardTone) {
  // Primary and onPrimary are swapped round for a hero: whatever is filled with primary becomes
  // onHero, with the hero colour on top.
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
  const content = colors[TONES[tone].content];
  return { onSurface: content, onBackground: content, onSurfaceVariant: content };
}
