/*
 * Checks the ratio text over pairs of colours: letter case and order make no difference, and
 * short, rgba or named forms give null.
 */
import { contrastText } from './contrast';

it.each([
  ['#FFFFFF', '#000000', '21.0:1'],
  ['#000000', '#ffffff', '21.0:1'],
  ['#71807B', '#FFFFFF', '4.1:1'],
  ['#0f6e56', '#FFFFFF', '6.2:1'],
  ['#0F6E56', '#0F6E56', '1.0:1'],
  ['#FFF', '#000000', null],
  ['#000000', 'rgba(0, 0, 0, 0.5)', null],
  ['transparent', '#000000FF', null],
])('the contrast of %s and %s is %s', (first, second, ratio) => {
  expect(contrastText(first, second)).toBe(ratio);
});
