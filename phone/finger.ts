import type { Device } from './device';
import { viewAt } from './hitTest';
import type { Keyboard } from './keyboard';
import type { Place } from './layout';
import type { Surface } from './surface';
import { contains, isScroller, nameOf, type View } from './view';

/** The finger waits by the phone's clock, so the test takes no longer. */
const TIME_TO_LOOK_MS = 1000;
const MOST_PULLS = 20;

/** Touches the screen as a finger does: what is covered, or under the keyboard or the phone's buttons, can't be pressed. */
export function createFinger(
  { window, insets }: Device,
  surface: Surface,
  keyboard: Keyboard,
  settle: () => Promise<void>,
) {
  const { all, placeOf, send } = surface;

  function middleOf(view: View) {
    const { x, y, width, height } = placeOf(view);
    return { pageX: x + width / 2, pageY: y + height / 2 };
  }

  /** What a finger meets at a place. */
  function meetAt({ pageX, pageY }: ReturnType<typeof middleOf>): View | undefined {
    const foot = Math.min(keyboard.top(), window.height - insets.bottom);
    const isOnApp = pageY < foot && pageX >= insets.left && pageX < window.width - insets.right;
    return isOnApp ? viewAt(surface.views(), placeOf, pageX, pageY) : undefined;
  }

  const meet = (view: View) => meetAt(middleOf(view));

  function reaches(view: View): boolean {
    const met = meet(view);
    return Boolean(met && contains(view, met));
  }

  /** How far a list or page has to go until a view is in the middle of it; 0 when it can be seen. */
  function wayTo(view: View, scroller: View): number {
    const isSideways = scroller.props.horizontal === true;
    const span = ({ x, y, width, height }: Place) => (isSideways ? [x, x + width] : [y, y + height]);
    const [start = 0, end = 0] = span(placeOf(view));
    const [top = 0, foot = 0] = span(placeOf(scroller));
    const bottom = isSideways ? foot : Math.min(foot, keyboard.top());
    return start >= top && end <= bottom ? 0 : (start + end - top - bottom) / 2;
  }

  /** Scrolls until a view is in sight; a long list draws its next rows on the way, which moves what follows. */
  async function reveal(view: View): Promise<void> {
    const scrollers = all((outer) => isScroller(outer) && contains(outer, view));
    for (const scroller of scrollers.reverse()) {
      for (let pulls = 0; pulls < MOST_PULLS && wayTo(view, scroller) !== 0; pulls += 1) {
        surface.scrollBy(scroller, wayTo(view, scroller));
        await settle();
        // At its end a page can't bring it to the middle.
        if (reaches(view)) break;
      }
    }
  }

  let lastPlace = { pageX: 0, pageY: 0 };
  let pressedAt = 0;
  let ahead = 0;

  /** The phone's clock, by which the finger's touches are told, too. */
  const now = () => performance.now() + ahead;

  async function touch(met: View, place: typeof lastPlace, timestamp: number): Promise<void> {
    lastPlace = place;
    pressedAt = timestamp;
    ahead = timestamp - performance.now();
    const point = {
      ...place,
      identifier: 0,
      target: met.tag,
      locationX: 1,
      locationY: 1,
      force: 1,
      timestamp,
    };
    send(met, 'topTouchStart', { ...point, touches: [point], changedTouches: [point] });
    send(met, 'topTouchEnd', { ...point, touches: [], changedTouches: [point] });
    // Android brings a lowered keyboard back by itself; the app hears nothing of it.
    if (keyboard.isFocused(met)) keyboard.focus(met);
    await settle();
  }

  /** Touches the middle of a view, after a look at it. */
  async function press(view: View): Promise<void> {
    await reveal(view);
    const met = meet(view);
    if (!met || !contains(view, met))
      throw new Error(
        `“${nameOf(view)}” can't be touched: ${met ? `“${nameOf(met).slice(0, 80)}”` : 'no view'} is there`,
      );
    await touch(met, middleOf(view), now() + TIME_TO_LOOK_MS);
  }

  /** Touches the same place once more, whatever lies there by now. */
  async function pressAgain(pauseMs: number): Promise<void> {
    const met = meetAt(lastPlace);
    if (met) await touch(met, lastPlace, pressedAt + pauseMs);
  }

  return { meet, now, press, pressAgain, reaches };
}
