/*
 * Checks that shortages are read from the English detail of a refusal and not from its translated
 * message, and only under the stock code.
 */
import { ApiError } from '@/api/ApiError';

import { shortagesIn } from './refusalTexts';

test('what is short is found in the words of the server, whatever the interface language', () => {
  const detail = [
    'Line 2: only 4 tablets of Dolo 650 can be sold here (unexpired).',
    'Line 5: only 0 bottles of Cough Syrup can be sold here (unexpired).',
    'Line 7: not enough left.',
  ].join('\n');
  const refusal = new ApiError({ code: 'stock.insufficient', message: 'स्टॉक कम है', detail });
  expect(shortagesIn(refusal)).toEqual([
    { lineIndex: 1, isSoldOut: false, left: '4 tablets' },
    { lineIndex: 4, isSoldOut: true, left: '0 bottles' },
    { lineIndex: 6, isSoldOut: false, left: null },
  ]);
  expect(shortagesIn(new ApiError({ code: 'sales.pack_invalid', detail }))).toEqual([]);
  expect(shortagesIn(undefined)).toEqual([]);
});
