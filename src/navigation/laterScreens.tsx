import { use, type ComponentType } from 'react';

import { loadTexts } from '@/i18n/catalogs';
import { inSpareTime } from '@/platform/inSpareTime';
import { whenIdle } from '@/platform/whenIdle';

type Screens = Record<string, ComponentType<never>>;

const files: (() => Promise<unknown>)[] = [];

/**
 * The screens of a feature, which a browser fetches in a file of their own: the app starts without them. `load` is
 * `() => import('./screens')`; what it gives names the screen of a route. What `canWait` is only an addition to the
 * first screen, and is fetched once that stands.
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
      // The next try asks again.
      loading = undefined;
      throw error;
    }
  }
  const fetchOnce = () => (loading ??= fetchFile());
  files.push(fetchOnce);

  return (name: keyof Found & string): ComponentType<never> =>
    function LaterScreen(props: object) {
      const Screen = (found ?? use(fetchOnce()))[name] as ComponentType;
      return <Screen {...props} />;
    };
}

/** Fetches all screens, one file after the other, while nobody waits for anything. */
export function fetchLaterScreens(): () => void {
  return inSpareTime(files);
}
