/*
 * Runs `photoScan` with a fixed photo against a fake decode route, whose answer each check
 * supplies, and looks at the result or the message for the user.
 */
import { clientOf } from '@/testing/clientOf';
import { fakeServer, refusal } from '@/testing/fakeServer';

import { photoScan } from './photoScan';

const one = { value: '111', format: 'EAN13' };
const other = { value: '222', format: 'Code128' };

function scanPhoto(answer: () => unknown) {
  const server = fakeServer({ 'POST /api/v1/catalog/barcodes/decode': answer });
  return photoScan(clientOf(server), async () => ({ base64: 'photo' }));
}

test('a photo gives its code, and a choice only between different ones', async () => {
  // Two readings of 111 are one code, so no `choices` are added.
  expect(await scanPhoto(() => ({ results: [one, one] }))).toEqual(one);
  expect(await scanPhoto(() => ({ results: [one, other] }))).toEqual({ ...one, choices: [one, other] });
});

test('a photo without a code, or too large to send, says what to do', async () => {
  // An answer without `results` counts as an empty list.
  await expect(scanPhoto(() => ({}))).rejects.toThrow('No barcode found in the photo.');
  const tooLarge = () => {
    throw refusal(413);
  };
  await expect(scanPhoto(tooLarge)).rejects.toThrow('The photo is too large to send.');
});
