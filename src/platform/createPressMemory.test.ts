/*
 * Tests the press memory with plain boxes in place of real controls and Jest's fake clock in place
 * of time. The table plays a series of taps through `countedTaps` while the thing under the finger
 * may change, which the memory notices by its interval. The second part calls `leave` before a
 * single press and checks whether what moved or went makes that press a miss.
 */
import { createPressMemory, type Sight, type Thing } from './createPressMemory';

interface Box extends Thing {
  top: number;
  height: number;
}

/** As wide as the screen, with what stands on it. */
const box = (top: number, height: number, ...parts: Box[]): Box => ({
  top,
  height,
  contains(other) {
    return other === this || parts.some((part) => part.contains(other));
  },
  getBoundingClientRect() {
    // Fresh edges at each call: those that `leave` has noted stay old when `top` changes
    // afterwards.
    return { left: 0, right: 360, top: this.top, bottom: this.top + this.height };
  },
});

const button = (words: string): Sight => ({ control: box(0, 48), words });

const PAY = button('Take payment');
const SAVE = button('Save invoice');
const PRODUCT = button('Dolo 650');
const SENT = { ...button('Out for delivery') };
/**
 * The same control as SENT, so only the words tell the two apart.
 */
const DELIVERED = { ...SENT, words: 'Delivered' };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

interface Tap {
  hits: Sight;
  /** In milliseconds, like all times here. */
  at: number;
  x?: number;
}

/** Which taps count, where `changes` tells what comes to lie at the place of the first one. */
function countedTaps(taps: Tap[], changes: { to: Sight; at: number }[] = []): boolean[] {
  let lies = taps[0]!.hits;
  const presses = createPressMemory(() => lies);
  const startedAt = Date.now();
  const wait = (until: number) => jest.advanceTimersByTime(startedAt + until - Date.now());
  const counted = taps.map(({ hits, at, x = 0 }) => {
    // Takes out the changes due by this tap; they must be in order of time, as they are cut off
    // from the front.
    for (const change of changes.splice(0, changes.filter((next) => next.at <= at).length)) {
      wait(change.at);
      lies = change.to;
    }
    // Runs the memory's interval up to the tap: a change at 850 is noticed at 900, so a tap at
    // 1000 comes too soon.
    wait(at);
    return presses.take({ ...hits, x, y: 0, time: at });
  });
  presses.forget();
  return counted;
}

it.each<[string, boolean[], Tap[], { to: Sight; at: number }[]]>([
  ...[60, 150, 250, 450].map((at): [string, boolean[], Tap[], { to: Sight; at: number }[]] => [
    `a dialog has opened under the finger ${at} ms ago`,
    [true, false],
    [
      { hits: PAY, at: 0 },
      { hits: SAVE, at },
    ],
    [{ to: SAVE, at: 50 }],
  ]),
  [
    'the hand trembles on',
    [true, false, false, false, true],
    [0, 300, 600, 900, 1500].map((at) => ({ hits: at ? SAVE : PAY, at })),
    [{ to: SAVE, at: 50 }],
  ],
  [
    'the answer came late, just before the next tap',
    [true, false, true],
    [
      { hits: SENT, at: 0 },
      { hits: DELIVERED, at: 1000 },
      { hits: DELIVERED, at: 1600 },
    ],
    [{ to: DELIVERED, at: 850 }],
  ],
  ['a product is tapped twice', [true, false, true], [0, 250, 700].map((at) => ({ hits: PRODUCT, at })), []],
  [
    'the next button lies elsewhere',
    [true, true],
    [
      { hits: PAY, at: 0 },
      { hits: SAVE, at: 200, x: 60 },
    ],
    [],
  ],
])('knows which taps are meant when %s', (_case, counted, taps, changes) => {
  expect(countedTaps(taps, changes)).toEqual(counted);
});

describe('just before the finger comes down', () => {
  const AT = 1000;
  // One millisecond less than the time to aim, so LATE + 1 is the first that no longer counts
  // against a press.
  const LATE = 249;

  /** Whether a press in the middle of something counts when things moved `ago` milliseconds before. */
  function counts(control: Box, things: Box[], ago: number, move: () => void): boolean {
    const presses = createPressMemory(() => ({ control, words: '' }));
    presses.leave(things, AT - ago);
    move();
    const { top, height } = control;
    const isTaken = presses.take({ control, words: '', x: 100, y: top + height / 2, time: AT });
    presses.forget();
    return isTaken;
  }

  test.each([
    ['another row takes its place', LATE, false],
    ['another row has long taken its place', LATE + 1, true],
  ])('%s', (_case, ago, isMeant) => {
    expect(counts(box(100, 48), [box(100, 48)], ago, () => {})).toBe(isMeant);
  });

  test('the first results come', () => {
    expect(counts(box(100, 48), [], LATE, () => {})).toBe(true);
  });

  test.each([
    ['a small button moves to where another one was', 40, false],
    ['a high card moves, and the finger still hits it', 200, true],
  ])('%s', (_case, height, isMeant) => {
    const control = box(100, height);
    const page = box(0, 640, control);
    const pushed = () => {
      for (const thing of [page, control]) thing.top += 56;
    };
    // Both move down by 56. The small button is hit at 176, and 176 + 56 = 232 lies outside its
    // 156 to 196: a miss. The high card is hit at 256, and 312 is still within its 156 to 356.
    expect(counts(control, [page], LATE, pushed)).toBe(isMeant);
  });
});
