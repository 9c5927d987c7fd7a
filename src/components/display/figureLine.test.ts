/*
 * Checks that a text splits into words and figures, with undefined for a missing value and nothing
 * for an empty text.
 */
import { figureParts } from './figureLine';

it.each([
  ['{{n}} products', { n: 3 }, [{ figure: 3 }, ' products']],
  ['{{ expired }} expired · {{soon}}', { expired: 0 }, [{ figure: 0 }, ' expired · ', { figure: undefined }]],
  ['All in stock', {}, ['All in stock']],
  ['', {}, []],
])('cuts "%s" at its figures', (text, values, parts) => {
  expect(figureParts(text, values)).toEqual(parts);
});
