/*
 * Checks the arithmetic of the bar charts without rendering: the boxes of upright and lying bars,
 * the width of the name column, the end of the scale, the bar under a touch and the choice of axis
 * labels. The sizes are picked so that most results can be worked out by hand. The last test goes
 * through many counts and widths and checks rules instead of fixed places.
 */
import { axisLabels } from './axisLabels';
import { barBoxes, lyingBarBoxes, nameColumnWidth, nearestIndex, scaleEndOf } from './barLayout';

const SIZES = { barMaxWidth: 24, zeroStub: 2 };

test('bars stand on the base line, as high as their figures, and nothing is a stub', () => {
  // The 8 above the bars leave 100 of the 108, so at a scale of 100 each figure is its own height.
  // The last three fall below the stub of 2 and are raised to it.
  const boxes = barBoxes([50, 100, 0.1, 0, -20], 100, { width: 100, height: 108 }, SIZES);
  expect(boxes.map(({ height }) => height)).toEqual([50, 100, 2, 2, 2]);
  expect(boxes.map(({ y, height }) => y + height)).toEqual([108, 108, 108, 108, 108]);
  // Slots are 20 wide and a bar takes 0.6 of one, so 12; the second starts at 20 + 4.
  expect(boxes[1]).toMatchObject({ x: 24, width: 12 });
  // Here 0.6 of the slot would be 60, so the cap of 24 applies.
  expect(barBoxes([1], 1, { width: 100, height: 108 }, SIZES)).toEqual([
    { x: 38, y: 8, width: 24, height: 100 },
  ]);
});

test('lying bars are as long as their figures', () => {
  // Rows are 32 high and bars 12 thick, which leaves 10 above each. The figure 0 gets the stub of
  // 2.
  const boxes = lyingBarBoxes([100, 15, 0], 100, { width: 200, height: 96 });
  expect(boxes.map(({ y, width }) => [y, width])).toEqual([
    [10, 200],
    [42, 30],
    [74, 2],
  ]);
});

test.each([
  [360, 130],
  [399, 144],
  [400, 120],
  [800, 220],
])('in a chart %i wide the names of lying bars take %i', (chartWidth, width) => {
  // Below 400 the share is 0.36, so 360 gives 129.6, rounded to 130. From 400 on it is 0.3, and
  // 800 would give 240 but stops at 220.
  expect(nameColumnWidth(chartWidth)).toBe(width);
});

test('an average above every bar still fits on the scale', () => {
  const bars = [{ value: 10 }, { value: '20' }];
  // Figures may be strings. With nothing above zero the scale ends at 1, which keeps the divisions
  // by it finite.
  expect([scaleEndOf(bars, 90), scaleEndOf(bars), scaleEndOf([{ value: -5 }])]).toEqual([100, 20, 1]);
});

test.each([
  [95, 30, 2],
  [45, 30, 1],
  [-5, 30, 0],
  [1000, 30, 2],
  [NaN, 30, 0],
  [10, 0, 0],
])('a touch at %p with slots of %i is on bar %i', (x, slot, index) => {
  // With three slots, 95 / 30 falls in a fourth and is brought back to index 2. NaN and a slot of
  // 0 both give the first bar.
  expect(nearestIndex(x, slot, 3)).toBe(index);
});

describe('the names under the bars', () => {
  const days = (count: number) => Array.from({ length: count }, (_, index) => `${index + 1}`);

  test.each([
    [7, 300, undefined, ['1', '2', '3', '4', '5', '6', '7']],
    [7, 90, undefined, ['1', '3', '5', '7']],
    [13, 300, undefined, ['1', '5', '9', '13']],
    [30, 300, undefined, ['2', '9', '16', '23', '30']],
    [30, 300, 1, ['3', '6', '9', '12', '15', '18', '21', '24', '27', '30']],
  ])('of %i bars on %i pixels', (count, width, every, shown) => {
    // Steps are counted back from the last bar, so its name is always among those shown. An
    // `every` of 1 is just a lower bound: slots of 10 still force a step of 3.
    const labels = axisLabels(days(count), { slot: width / count, fontScale: 1, every });
    expect(labels.map(({ text }) => text)).toEqual(shown);
  });

  test('stand in the middle under their bars where there is room for all', () => {
    // Widths that don't divide evenly by 7 bring out rounding errors, which mustn't turn the last
    // label's alignment to the right.
    for (const width of [901.3, 923.7, 951.1, 977.9]) {
      const labels = axisLabels(days(7), { slot: width / 7, fontScale: 1 });
      expect(labels.map(({ align }) => align)).toEqual(Array(7).fill('center'));
    }
  });

  test.each([2, 7, 13, 31, 60, 365, 1000])(
    'never run into each other or out of the chart: %i bars',
    (count) => {
      const names = Array.from({ length: count }, () => '30 Sep');
      for (const width of [240, 266, 296, 440, 900]) {
        const textWidth = 42;
        const edges = axisLabels(names, { slot: width / count, fontScale: 1 }).map((label) => {
          // The box can be wider than its text, so the test finds where the text itself stands:
          // with a slack of 78 a centred one starts 39 into the box.
          const slack = label.width - textWidth;
          const start = label.left + { left: 0, center: slack / 2, right: slack }[label.align];
          return { start, end: start + textWidth };
        });
        edges.forEach(({ start, end }, index) => {
          // The first label has no neighbour and is held against the left edge, 0. The small
          // allowance below is for floating-point sums.
          expect(start).toBeGreaterThanOrEqual(edges[index - 1]?.end ?? 0);
          expect(end).toBeLessThanOrEqual(width + 0.001);
        });
      }
    },
  );
});
