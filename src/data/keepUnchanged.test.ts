/*
 * Checks which objects survive a new answer, by identity with `toBe`, and that the values are the
 * new ones.
 */
import { keepUnchanged } from './keepUnchanged';

const bill = (id: string, total = 100) => ({ id, total, customer: { name: 'Asha' } });
const shown = { totalCount: 2, items: [bill('b1'), bill('b2')] };

it('keeps the whole answer when nothing has changed', () => {
  expect(keepUnchanged(shown, structuredClone(shown))).toBe(shown);
});

it('keeps the other records when one has changed or a new one has come in', () => {
  const answer = { totalCount: 3, items: [bill('b3'), bill('b1', 150), bill('b2')] };
  const next = keepUnchanged(shown, answer);
  expect(next).toEqual(answer);
  // b2 has moved from index 1 to 2, so only a match by id finds it.
  expect(next.items[2]).toBe(shown.items[1]);
});

it.each([
  [{ note: undefined }, {}],
  [{}, { note: undefined }],
  [[], {}],
  [null, {}],
  [0, ''],
  [[1, 2], [1]],
])('takes the new answer where %j became %j', (before, after) => {
  // `toEqual` would take an undefined field for a missing one.
  expect(keepUnchanged<unknown>(before, after)).toStrictEqual(after);
});
