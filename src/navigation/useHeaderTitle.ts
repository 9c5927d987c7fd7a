import { useLayoutEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { fitFontSize } from '@/format/fitText';
import { useAppTheme } from '@/theme/useAppTheme';

interface TitledScreen {
  setOptions?(options: { title: string; headerTitleStyle: { fontFamily: string; fontSize: number } }): void;
}

const SMALLEST_TITLE = 17;
/** What the way back and the margins take of the bar. */
const BESIDE_TITLE = 72;

/** Titles the screen's header with what it has loaded; until there is a title the route's own one stays. */
export function useHeaderTitle(navigation: TitledScreen | undefined, title?: string, enabled = true): void {
  const { fontFamily, fontSize: base } = useAppTheme().fonts.titleLarge;
  const { width, fontScale } = useWindowDimensions();
  // Android gives it one line, and a strength or a document's number stands at its end.
  const fontSize = fitFontSize({
    text: title,
    base,
    floor: SMALLEST_TITLE,
    availableWidth: width - BESIDE_TITLE,
    fontScale,
    maxFontSizeMultiplier: 0,
  });

  // Before the screen is drawn, so that the old title never shows.
  useLayoutEffect(() => {
    if (enabled && title) navigation?.setOptions?.({ title, headerTitleStyle: { fontFamily, fontSize } });
  }, [navigation, title, enabled, fontFamily, fontSize]);
}
