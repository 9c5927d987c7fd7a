/*
 * Checks that the words a new pharmacy starts with, and the names of the GST states, have Hindi
 * translations. The language is a setting shared by the whole module, so it is put back to English
 * after each test.
 */
import { localizeWord, type WordSlot } from '@/i18n/serverWords';
import { setCurrentLanguage } from '@/i18n/translate';

import { GST_STATES } from '../setup/gstStates';
import { openTestPharmacy } from '../testPharmacy';

afterEach(() => setCurrentLanguage('en'));

it('has a Hindi word for each role, payment method and state that every pharmacy begins with', async () => {
  const { state, close } = await openTestPharmacy();
  await close();
  const builtIn = state.roles
    .where({})
    .filter(({ systemKey }) => systemKey && systemKey !== 'platform_admin');
  const names: [WordSlot, string][] = [
    ...builtIn.map(({ name }): [WordSlot, string] => ['roleName', name]),
    ...builtIn.map(({ description }): [WordSlot, string] => ['rolePurpose', description ?? '']),
    ...state.paymentMethods.where({}).map(({ name }): [WordSlot, string] => ['method', name]),
    ...GST_STATES.map(({ name }): [WordSlot, string] => ['stateName', name]),
  ];
  setCurrentLanguage('hi');
  // A word that comes back unchanged counts as untranslated; "UPI" is exempt.
  const untranslated = names.filter(([slot, name]) => name !== 'UPI' && localizeWord(slot, name) === name);

  // Without roles and payment methods the list would be no longer than the states, and the next
  // check would prove too little.
  expect(names.length).toBeGreaterThan(GST_STATES.length);
  expect(untranslated).toEqual([]);
});
