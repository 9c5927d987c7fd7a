import type { BrowserContext, Locator, Page } from '@playwright/test';

/** By then a person has seen what a press has brought. */
const TIME_TO_LOOK_MS = 600;

const calmed = new WeakSet<Locator>();

export const lookAround = (page: Page) => page.waitForTimeout(TIME_TO_LOOK_MS);

/**
 * A journey clicks faster than anybody sees, and the app takes no press on what nobody can have seen. When that
 * happens, a journey does as a person does: it looks, and presses again.
 */
export async function calmHands(context: BrowserContext): Promise<void> {
  await context.addInitScript(watchPresses);
  context.once('page', (page) => {
    const hand = Object.getPrototypeOf(page.locator('body')) as Locator;
    if (calmed.has(hand)) return;
    calmed.add(hand);
    for (const kind of ['click', 'dblclick'] as const) {
      const press = hand[kind];
      hand[kind] = async function (this: Locator, options) {
        await forgetPresses(this.page());
        await press.call(this, options);
        while (await wasIgnored(this.page())) {
          await lookAround(this.page());
          await press.call(this, options);
        }
      };
    }
  });
}

interface WatchedWindow extends Window {
  /** Also false when only the second press of two was ignored. */
  isPressIgnored?: boolean;
}

/** Runs in the page before the app, which takes a press away at the window: it never reaches the document. */
function watchPresses(): void {
  const watched: WatchedWindow = window;
  const noteHeard = () => (watched.isPressIgnored = false);
  const notePress = () => {
    watched.isPressIgnored ??= true;
    // A new tab keeps its window when its first page comes, but gets another document.
    document.addEventListener('pointerdown', noteHeard, { capture: true, once: true });
  };
  window.addEventListener('pointerdown', notePress, { capture: true });
}

const forgetPresses = (page: Page) =>
  page.evaluate(() => void delete (window as WatchedWindow).isPressIgnored).catch(() => undefined);

/** A page that the press has closed or left took it. */
const wasIgnored = (page: Page) =>
  page.evaluate(() => (window as WatchedWindow).isPressIgnored).catch(() => false);
