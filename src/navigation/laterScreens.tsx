import { use, type ComponentType } from 'react';

import { loadTexts } from '@/i18n/catalogs';
import { inSpareTime, whenIdle } from '@/platform/whenIdle';

type Screens = Record<string, ComponentType<never>>;

const PAUSE_MS = 1000;

const files: (() => Promise<unknown>)[] = [];

/**
 * The screens of a feature, which a browser fetches in a file of their own: the app starts without them. `load` is
 * `() => import('./screens')`; what it gives names the screen of a route. What `canWait` is only an addition to the
 * first screen: it is fetched once that stands, and left out when it can't be had.
 */
export function laterScreens<Found extends Screens>(load: () => Promise<Found>, { canWait = false } = {}) {
  let found: Found | undefined;
  let loading: Promise<Found> | undefined;

  async function fetchFile() {
    try {
      if (canWait) await whenIdle();
      const [screens] = await Promise.all([load(), loadTexts('en')]);
      found = screens;
      return screens;
    } catch (error) {
      // Whoever tries again asks again; the drawing that a failure leads to must not, or it would never end.
      setTimeout(() => {
        loading = undefined;
      }, PAUSE_MS);
      if (canWait) return {} as Found;
      throw error;
    }
  }
  const fetchOnce = () => (loading ??= fetchFile());
  files.push(fetchOnce);

  return (name: keyof Found & string): ComponentType<never> =>
    function LaterScreen(props: object) {
      const Screen = (found ?? use(fetchOnce()))[name] as ComponentType | undefined;
      return Screen && <Screen {...props} />;
    };
}

/** Fetches all screens, one file after the other, while nobody waits for anything. */
export function fetchLaterScreens(): () => void {
  return inSpareTime(files);
}
