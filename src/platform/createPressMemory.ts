/** What lies under a finger. */
export interface Sight {
  control: object | null;
  /** What stands on it: the same button may come to mean something else. */
  words: string;
}

export interface Press extends Sight {
  x: number;
  y: number;
  /** When the finger came down, in milliseconds. */
  time: number;
}

/** How far apart the two taps of a trembling hand are, at most. */
const REACH = 32;
/** What has just come under the finger wasn't seen by whoever pressed. */
export const TIME_TO_SEE_MS = 400;
/** Nobody sees sooner what a press has brought. */
const FIRST_ANSWER_MS = 100;
/** Two taps on the same words mean one. */
const DOUBLE_TAP_MS = 300;
/** An icon has one letter, of two units; plus and minus are pressed as fast as the finger can. */
const ICON_LENGTH = 2;
/** Answers that come later find a calm finger. */
const WATCHED_MS = 10_000;
const WATCH_EVERY_MS = 100;

const isSame = (a: Sight, b: Sight) => a.control === b.control && a.words === b.words;

/**
 * Tells whether a press was meant for what it hits. Where the last press was, something else may lie by now: a
 * dialog that it opened, the next line of a list, the button with its next step. `look` tells what lies there.
 */
export function createPressMemory(look: (last: Press) => Sight) {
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
    if (!last || Math.hypot(press.x - last.x, press.y - last.y) > REACH) return true;
    if (!isSame(press, last)) return press.time - changedAt >= TIME_TO_SEE_MS;
    return press.words.length <= ICON_LENGTH || press.time - last.time >= DOUBLE_TAP_MS;
  }

  return {
    forget,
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
