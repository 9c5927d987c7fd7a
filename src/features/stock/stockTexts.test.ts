/*
 * Checks the texts for signed quantities and for counts, where both functions must treat NaN as
 * zero.
 */
import { countOf, signedQuantity } from './stockTexts';

it.each([
  [5, '+5'],
  [-2.5, '−2.5'],
  [0, '0'],
  [NaN, '0'],
])('writes %p with a sign', (quantity, text) => expect(signedQuantity(quantity)).toBe(text));

it('counts in words', () => {
  expect([countOf(1, 'line'), countOf(0, 'batch'), countOf(NaN, 'line')]).toEqual([
    '1 line',
    '0 batches',
    '0 lines',
  ]);
});
