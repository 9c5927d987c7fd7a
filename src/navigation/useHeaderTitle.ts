import { useLayoutEffect } from 'react';

import { useAppTheme } from '@/theme/useAppTheme';

import { useTitleSize } from './useTitleSize';

interface TitledScreen {
  setOptions?(options: { title: string; headerTitleStyle: { fontFamily: string; fontSize: number } }): void;
}

/** Titles the screen's header with what it has loaded; until there is a title the route's own one stays. */
export function useHeaderTitle(navigation: TitledScreen | undefined, title?: string, enabled = true): void {
  const { fontFamily } = useAppTheme().fonts.titleLarge;
  const fontSize = useTitleSize()(title);

  // Before the screen is drawn, so that the old title never shows.
  useLayoutEffect(() => {
    if (enabled && title) navigation?.setOptions?.({ title, headerTitleStyle: { fontFamily, fontSize } });
  }, [navigation, title, enabled, fontFamily, fontSize]);
}
