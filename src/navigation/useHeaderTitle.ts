import { useLayoutEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { fitFontSize } from '@/format/fitText';
import { maxFontScale } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface TitledScreen {
  setOptions?(options: { title: string; headerTitleStyle: { fontFamily: string; fontSize: number } }): void;
}

/**
 * Sets the title of the screen's header to the name of what it has loaded; until then the route's own title
 * stays.
 */
export function useHeaderTitle(navigation: TitledScreen | undefined, title?: string, enabled = true): void {
  const { fontFamily } = useAppTheme().fonts.titleLarge;
  const fontSize = useTitleSize()(title);

  // Before the screen is drawn, so that the old title never shows.
  useLayoutEffect(() => {
    if (enabled && title) navigation?.setOptions?.({ title, headerTitleStyle: { fontFamily, fontSize } });
  }, [navigation, title, enabled, fontFamily, fontSize]);
}

/** The size of the smallest title, the system's enlargement included. */
const SMALLEST_TITLE = 17;
/** What the way back and the margins take of the bar. */
const BESIDE_TITLE = 72;

/**
 * The font size at which a title fits the one line of Android's bar, since a strength or a number may stand
 * at its end.
 */
export function useTitleSize(): (title?: string) => number {
  const { fontSize } = useAppTheme().fonts.titleLarge;
  const { width, fontScale } = useWindowDimensions();
  return (text) => {
    // Android enlarges the title with all other text and takes whole sizes only.
    const size = fitFontSize({
      text,
      base: (fontSize * Math.min(fontScale, maxFontScale.nav)) / fontScale,
      floor: SMALLEST_TITLE / fontScale,
      availableWidth: width - BESIDE_TITLE,
      fontScale,
      maxFontSizeMultiplier: 0,
    });
    return Math.floor(size);
  };
}
