/*
 * Checks which colours reach the content of a card and which are kept for dialogs opened from it.
 * A small probe writes both into a text, and each case looks for that text.
 */
import { screen } from '@testing-library/react-native';
import { use } from 'react';

import { Text } from '@/components/display/Text';
import { BaseThemeContext } from '@/components/layout/useSurface';
import { renderInApp } from '@/testing/renderInApp';
import { lightTheme } from '@/theme/theme';
import { useAppTheme } from '@/theme/useAppTheme';

import { AppCard } from './AppCard';

const { colors } = lightTheme;

/** Shows the text colour here, and that of a dialog opened from here. */
function TextColors() {
  const here = useAppTheme().colors.onSurface;
  // With no base theme set, as on an elevated card, a dialog has the colours found here.
  const dialog = use(BaseThemeContext)?.colors.onSurface ?? 'as here';
  return <Text>{`${here}, dialog ${dialog}`}</Text>;
}

// In the nested case the tonal card changes the text colour once more, but the dialog colour is
// still that of the page and not of the hero card.
it.each([
  {
    card: (
      <AppCard>
        <TextColors />
      </AppCard>
    ),
    shown: `${colors.onSurface}, dialog as here`,
  },
  {
    card: (
      <AppCard variant="hero">
        <TextColors />
      </AppCard>
    ),
    shown: `${colors.onHero}, dialog ${colors.onSurface}`,
  },
  {
    card: (
      <AppCard variant="hero">
        <AppCard variant="tonal" tone="warning">
          <TextColors />
        </AppCard>
      </AppCard>
    ),
    shown: `${colors.onWarningContainer}, dialog ${colors.onSurface}`,
  },
])(
  'its content can be read on its colour, while dialogs keep the colours of the page: $shown',
  async ({ card, shown }) => {
    await renderInApp(card);
    expect(screen.getByText(shown)).toBeOnTheScreen();
  },
);
