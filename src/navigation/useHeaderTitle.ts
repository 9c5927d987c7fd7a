import { useLayoutEffect } from 'react';

interface TitledScreen {
  setOptions?(options: { title: string }): void;
}

/** Titles the screen's header with what it has loaded; until there is a title the route's own one stays. */
export function useHeaderTitle(navigation: TitledScreen | undefined, title?: string, enabled = true): void {
  // Before the screen is drawn, so that the old title never shows.
  useLayoutEffect(() => {
    if (enabled && title) navigation?.setOptions?.({ title });
  }, [navigation, title, enabled]);
}
