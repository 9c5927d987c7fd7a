/*
 * Checks the estimated width of a text and the font size derived from it.
 */
import { estimateTextWidth, fitFontSize, KEY_AMOUNT_FLOOR } from './fitText';

const text = '₹12,34,567.89';

// Nine digits, three narrow signs and the rupee sign add up to 5.04 + 0.78 + 0.6 = 6.42, times 32
// is 205.44.
test.each([
  [{}, 205.44],
  [{ fontScale: 1.5 }, 267.072],
  [{ fontScale: 1.5, maxFontSizeMultiplier: 0 }, 308.16],
  [{ symbolScale: 0.7 }, 199.68],
])('an amount at size 32 with %p is about %p wide', (options, width) => {
  expect(estimateTextWidth({ text, fontSize: 32, ...options })).toBeCloseTo(width, 6);
});

it('gives no room to the signs that Hindi writes above and below its letters', () => {
  expect(estimateTextWidth({ text: 'बिक्री', fontSize: 10 })).toBe(
    estimateTextWidth({ text: 'बिकरी', fontSize: 10 }),
  );
});

// A width of 100 would need size 15.6, so the floor of 20 holds. A floor above the base never
// enlarges the text.
test.each([
  [200, KEY_AMOUNT_FLOOR, 31.1526],
  [100, KEY_AMOUNT_FLOOR, 20],
  [300, KEY_AMOUNT_FLOOR, 32],
  [0, KEY_AMOUNT_FLOOR, 32],
  [100, 40, 32],
])('in a box %p wide with the floor %p the amount is drawn at %p', (availableWidth, floor, fontSize) => {
  expect(fitFontSize({ text, availableWidth, base: 32, floor })).toBeCloseTo(fontSize, 4);
});
