/*
 * Pins the initials and tones derived from names, odd input included.
 */
import { initialsOf, toneFor } from './Avatar';

it.each([
  ['alpha b. gamma', 'AG'],
  ['  alpha ', 'A'],
  ['(alpha) [beta]', 'AB'],
  ['#12 store', '1S'],
  ['...', ''],
  ['', ''],
  ['सीता राम शर्मा', 'सश'],
])('the initials of "%s" are "%s"', (name, initials) => expect(initialsOf(name)).toBe(initials));

// Case counts: "abc" hashes to 96354, "Abc" to 65602.
it.each([
  ['', 'green'],
  [undefined, 'green'],
  ['A', 'blue'],
  ['abc', 'slate'],
  ['Abc', 'plum'],
])('"%s" is always %s', (name, tone) => expect(toneFor(name)).toBe(tone));
