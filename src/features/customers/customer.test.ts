import { Linking } from 'react-native';

import { setCurrentLanguage, t } from '@/i18n/translate';

import { entryTypeLabel } from './account/customerAccount';
import { callNumber } from './callNumber';

test('a number is dialled without its blanks and brackets, and nobody hears of a missing dialler', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No dialler'));
  callNumber('+91-(98200) 12345');
  await Promise.resolve();
  expect(openURL).toHaveBeenCalledWith('tel:+919820012345');
});

test('the lines of an account are named in the interface language, new kinds by their own name', () => {
  const names = () => ['Collection', 'LoyaltyGift'].map((type) => entryTypeLabel(t, type));
  expect(names()).toEqual(['Payment received', 'LoyaltyGift']);
  setCurrentLanguage('hi');
  expect(names()).toEqual(['पेमेंट मिला', 'LoyaltyGift']);
});
