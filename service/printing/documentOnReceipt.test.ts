/*
 * Checks wrap at 12 letters a line: quantities stay whole, a leading blank survives, and a longer
 * word is cut after 12 letters.
 */
import { wrap } from './documentOnReceipt';

it.each([
  ['Paracetamol 650 mg Tablets', ['Paracetamol', '650 mg', 'Tablets']],
  ['Atenolol 50 mg', ['Atenolol', '50 mg']],
  [' B BATCH-2027/0012345 Exp 07/26', [' B', 'BATCH-2027/0', '012345 Exp', '07/26']],
  ['patients@nirogdhara.example', ['patients@nir', 'ogdhara.exam', 'ple']],
])('breaks %p so that nothing is cut off and no line is longer than the paper', (text, lines) => {
  expect(wrap(text, 12)).toEqual(lines);
});
