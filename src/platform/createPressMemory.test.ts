import { createPressMemory, type Sight } from './createPressMemory';

const button = (words: string): Sight => ({ control: {}, words });

const PAY = button('Take payment');
const SAVE = button('Save invoice');
const PLUS = button('+');
const PRODUCT = button('Dolo 650');
const SENT = { ...button('Out for delivery') };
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
    for (const change of changes.splice(0, changes.filter((next) => next.at <= at).length)) {
      wait(change.at);
      lies = change.to;
    }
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
  [
    'plus is pressed as fast as a finger can',
    [true, true, true],
    [0, 90, 180].map((at) => ({ hits: PLUS, at })),
    [],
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
