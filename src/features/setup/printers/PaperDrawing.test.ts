/*
 * Checks the geometry as plain numbers, without rendering anything: the thumbnail's proportions,
 * the receipt's scale and margins, and input that is still incomplete.
 */
import { drawReceipt, drawThumb, paperPath } from './PaperDrawing';

const SIDES = { marginLeftMm: 4, marginRightMm: 4 };
const SPACE = { width: 360, height: 200 };

it('draws each paper in its proportions', () => {
  // The width is 16 + 32.16 × 80 / 210 = 28.25; a roll takes the full height of 56 - 2. Each band
  // is 4 × 28.25 / 80 = 1.41.
  const roll = drawThumb({ widthMm: 80, lengthMm: 0, ...SIDES }, 56);
  expect(roll.sheet).toMatchObject({ width: expect.closeTo(28.25, 2), height: 54 });
  expect(roll.bands.map(({ width }) => width)).toEqual([expect.closeTo(1.41, 2), expect.closeTo(1.41, 2)]);
  // Four teeth of two strokes each.
  expect(paperPath(roll.sheet, true).match(/L/g)).toHaveLength(2 * 4);

  // At full width, 48.16, A4 would be 68.1 high, so the height is held at 54 and the width becomes
  // 54 × 210 / 297.
  const page = drawThumb({ widthMm: 210, lengthMm: 297 }, 56);
  expect(page.sheet).toMatchObject({ width: expect.closeTo(38.18, 2), height: 54 });
});

it('shows on the receipt where the margins end and how many characters fit', () => {
  const paper = { widthMm: 80, lengthMm: 0, ...SIDES, marginBottomMm: 10 };
  // At 3.2 points per mm the roll is 256 wide, centred in 360.
  const drawn = drawReceipt(paper, 48, SPACE);
  expect(drawn?.sheet).toEqual({ x: 52, y: 12, width: 256, height: 176 });
  // Left and right only: a roll has no bottom margin line, despite the 10 mm given.
  expect(drawn?.marginLines).toHaveLength(2);
  expect(drawn?.characters).toHaveLength(48);
  // The text is 256 - 2 × 12.8 = 230.4 wide, shared by 48 characters.
  expect((drawn?.characters[1]?.x ?? 0) - (drawn?.characters[0]?.x ?? 0)).toBeCloseTo(4.8);
  // 230.4 / 200 is 1.15, under the least step of 1.2.
  expect(drawReceipt(paper, 200, SPACE)?.characters).toHaveLength(0);
});

it('draws what is still being typed', () => {
  expect(drawReceipt({ widthMm: 0, lengthMm: 0 }, 48, SPACE)).toBeNull();
  expect(drawReceipt({ widthMm: NaN, lengthMm: 0 }, 48, SPACE)).toBeNull();
  const negative = drawReceipt({ widthMm: 80, marginLeftMm: -5 }, NaN, SPACE);
  expect(negative).toMatchObject({ marginLines: [], characters: [] });
  const short = drawReceipt({ widthMm: 50, lengthMm: 15 }, 32, SPACE);
  // The sheet ends at 60, so the bars that would reach it are left out.
  for (const { y, height } of short?.bars ?? []) expect(y + height).toBeLessThan(12 + 15 * 3.2);
});
