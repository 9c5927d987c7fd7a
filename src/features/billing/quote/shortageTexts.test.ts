/*
 * Checks that the numbers of short lines, counted from 1 by the server, come back counted from 0.
 */
import { ApiError } from '@/api/ApiError';

import { shortLineIndexes } from '../shortLines';

test('the lines that are short are found in the words of the server', () => {
  const detail = [
    'Line 2: only 4 tablets of Dolo 650 can be sold here (unexpired).',
    'Line 5: only 1 bottle of Cough Syrup can be sold here (unexpired).',
  ].join('\n');
  expect(
    shortLineIndexes(new ApiError({ code: 'stock.insufficient', message: 'स्टॉक कम है', detail })),
  ).toEqual([1, 4]);
  // The same words under another code give nothing: the code decides first.
  expect(shortLineIndexes(new ApiError({ code: 'sales.pack_invalid', detail }))).toEqual([]);
  expect(shortLineIndexes(undefined)).toEqual([]);
});
