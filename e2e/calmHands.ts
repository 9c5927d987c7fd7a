import type { Locator, Page } from '@playwright/test';

/** By then a person has seen what a press has brought. */
const TIME_TO_LOOK_MS = 600;
/** Two presses closer than this, in pixels, are at the same place. */
const REACH = 40;

const lastPlaces = new WeakMap<Page, { x: number; y: number }>();
const calmed = new WeakSet<Locator>();

export const lookAround = (page: Page) => page.waitForTimeout(TIME_TO_LOOK_MS);

/**
 * A journey clicks faster than anybody sees, and the app takes no press on what nobody can have seen. So before a
 * journey presses again where it has just pressed, it looks, as a person does.
 */
export function calmHands(page: Page): void {
  const hand = Object.getPrototypeOf(page.locator('body')) as Locator;
  if (calmed.has(hand)) return;
  calmed.add(hand);
  const { click } = hand;
  hand.click = async function (this: Locator, options) {
    // What is drawn anew just now has no place; the click itself waits until it has one.
    const box = await this.scrollIntoViewIfNeeded(options).then(
      () => this.boundingBox(options),
      () => null,
    );
    const place = { x: (box?.x ?? 0) + (box?.width ?? 0) / 2, y: (box?.y ?? 0) + (box?.height ?? 0) / 2 };
    const last = lastPlaces.get(this.page());
    if (last && Math.hypot(place.x - last.x, place.y - last.y) < REACH) await lookAround(this.page());
    lastPlaces.set(this.page(), place);
    await click.call(this, options);
  };
}
