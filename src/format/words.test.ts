/*
 * Checks the wording of counts and the joining of small facts.
 */
import { held } from './lineBreaks';
import { formatCount, metaLine, plural } from './words';

test('a count takes the word for one or for many', () => {
  expect([formatCount(1, 'item'), formatCount(3, 'item'), formatCount(2, 'box', 'boxes')]).toEqual([
    '1 item',
    '3 items',
    '2 boxes',
  ]);
  // The count may come as text, and a missing one reads as 0.
  expect(plural('1', 'common.time.daysAgo')).toBe('1 day ago');
  expect(plural(undefined, 'common.time.daysAgo')).toBe('0 days ago');
});

test('the meta line joins what is there and never starts a line with its dot', () => {
  // Nested lists are flattened; null, undefined and '' drop out, but 0 stays, being a fact.
  expect(metaLine('Strip of 10', [null, held('Batch', 'A12')], '', undefined, 0)).toBe(
    'Strip of 10\u00a0· Batch\u00a0A12\u00a0· 0',
  );
  expect(metaLine(null, '', [undefined])).toBe('');
});
