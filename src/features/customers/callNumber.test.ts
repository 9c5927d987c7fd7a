/*
 * Checks the address that the dialler gets, and that a rejected opening stays silent.
 */
import { Linking } from 'react-native';

import { callNumber } from './callNumber';

test('a number is dialled without its blanks and brackets, and nobody hears of a missing dialler', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No dialler'));
  callNumber('+91-(98200) 12345');
  // Lets the rejection reach its handler first.
  await Promise.resolve();
  expect(openURL).toHaveBeenCalledWith('tel:+919820012345');
});
