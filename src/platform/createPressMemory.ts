/** Something on the screen that can be pressed, on Android and in a browser. */
export interface Thing {
  contains(other: object | null): boolean;
  getBoundingClientRect(): Edges;
}

type Edges = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>;

/** The control that lies under a finger; null for none. */
export interface Sight {
  control: Thing | null;
  /** What stands on it: the same button may come to mean something else. */
  words: string;
}

interface Press extends Sight {
  x: number;
  y: number;
  /** When the finger came down, in milliseconds. */
  time: number;
}

/** How far apart the two taps of a trembling hand are, at most. */
const REACH = 32;
/** How long something must have been under the finger to have been seen by whoever pressed. */
export const TIME_TO_SEE_MS = 400;
/** Nobody sees sooner what a press has brought. */
const FIRST_ANSWER_MS = 100;
/** Two taps on the same words mean one. */
const DOUBLE_TAP_MS = 300;
/** A finger that has set out for something doesn't turn back sooner. */
const TIME_TO_AIM_MS = 250;
/** How long after a press the screen is watched: answers that come later find a calm finger. */
const WATCHED_MS = 10_000;
const WATCH_EVERY_MS = 100;

/** Where something stood until it moved or went. */
interface Place {
  thing: Thing;
  stood: Edges;
  until: number;
}

const isSame = (a: Sight, b: Sight) => a.control === b.control && a.words === b.words;

const isIn = ({ left, right, top, bottom }: Edges, x: number, y: number) =>
  x >= left && x < right && y >= top && y < bottom;

/** Whether a finger that aimed at what stood in a place hits something else there. */
function isMissed({ thing, stood, until }: Place, { control, x, y, time }: Press): boolean {
  if (!control || time - until >= TIME_TO_AIM_MS || !isIn(stood, x, y)) return false;
  if (!thing.contains(control)) return true;
  // The control may have moved along with the thing that it is in.
  const stands = thing.getBoundingClientRect();
  return !isIn(control.getBoundingClientRect(), x + stands.left - stood.left, y + stands.top - stood.top);
}

/**
 * Tells whether a press was meant for what it hits. Where the last press was, something else may lie by now: a
 * dialog that it opened, the next line of a list, the button with its next step. `look` tells what lies there. And
 * anywhere else, something may have moved or gone just before the finger came down.
 */
export function createPressMemory(look: (last: Press) => Sight) {
  let left: Place[] = [];
  let last: Press | undefined;
  let changedAt = 0;
  let watching: ReturnType<typeof setInterval> | undefined;

  function forget(): void {
    clearInterval(watching);
    last = undefined;
  }

  function remember(press: Press): void {
    clearInterval(watching);
    last = { ...press };
    changedAt = press.time + FIRST_ANSWER_MS;
    const startedAt = Date.now();
    let seen: Sight = press;
    watching = setInterval(() => {
      const elapsed = Date.now() - startedAt;
      const now = look(press);
      if (!isSame(now, seen)) changedAt = press.time + elapsed;
      seen = now;
      if (elapsed > WATCHED_MS) clearInterval(watching);
    }, WATCH_EVERY_MS);
  }

  function isMeant(press: Press): boolean {
    if (left.some((place) => isMissed(place, press))) return false;
    if (!last || Math.hypot(press.x - last.x, press.y - last.y) > REACH) return true;
    if (!isSame(press, last)) return press.time - changedAt >= TIME_TO_SEE_MS;
    return press.time - last.time >= DOUBLE_TAP_MS;
  }

  return {
    forget,
    /** Things are about to move or go. */
    leave(things: Iterable<Thing>, until: number): void {
      left = left.filter((place) => until - place.until < TIME_TO_AIM_MS);
      for (const thing of things) left.push({ thing, stood: thing.getBoundingClientRect(), until });
    },
    take(press: Press): boolean {
      const meant = isMeant(press);
      if (meant) {
        remember(press);
      } else if (last) {
        // A nervous hand may tap more than twice.
        last.time = press.time;
        changedAt = Math.max(changedAt, press.time);
      }
      return meant;
    },
  };
}
