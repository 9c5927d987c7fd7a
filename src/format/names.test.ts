/*
 * A name is cut at its first blank from index 6 on, so earlier blanks, after a title or initials,
 * don't count.
 */
import { shortName } from './names';

it.each([
  ['Aarohi Day Care Clinic', 'Aarohi'],
  ['Dr. Rao Clinic', 'Dr. Rao'],
  ['S. K. Patil', 'S. K. Patil'],
  ['मीरा जोशी', 'मीरा जोशी'],
  ['Meera', 'Meera'],
])('shortens %s to %s', (name, short) => {
  expect(shortName(name)).toBe(short);
});
