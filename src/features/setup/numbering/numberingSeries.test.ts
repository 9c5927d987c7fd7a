/*
 * Checks with tables of cases how templates become numbers and which standard prefix fits a branch
 * code.
 */
import { prefixOf, previewNumber, standardTemplate } from './numberingSeries';

it.each([
  ['{BRANCH}/{FY}/', 'MAIN', 4, 2026, 'MAIN/26-27/0001'],
  ['INV{FYSHORT}-', 'MAIN', 3, 2099, 'INV9900-001'],
  ['{BRANCH}{BRANCH}', 'B1', 0, 2009, 'B1B11'],
])('numbers %s of %s with %i digits in %i from %s', (template, code, width, year, first) => {
  expect(previewNumber(template, code, width, year)).toBe(first);
});

// Five digits leave 11 of the 16 characters: "SI/B1/2627/" takes all 11, while "SIMAIN/2627/"
// would take 12 and loses its slashes.
it.each([
  ['B1', 'SI/B1/2627/'],
  ['MUM', 'SIMUM/2627/'],
  ['MAIN', 'SIMAIN2627'],
  ['PUNEWEST', 'SI/2627/'],
])('leaves branch %s the longest prefix that fits: %s', (code, prefix) => {
  expect(prefixOf(standardTemplate('SI', code, 5), code, 2026)).toBe(prefix);
});
