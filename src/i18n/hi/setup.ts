import type { setup as english } from '../en/setup';

export const setup: typeof english = {
  address: {
    address: 'पता',
    line1: 'पता लाइन 1',
    line2: 'पता लाइन 2 (ज़रूरी नहीं)',
    city: 'शहर / कस्बा',
    district: 'ज़िला (ज़रूरी नहीं)',
    state: 'राज्य',
    pin: 'PIN कोड',
    stateLocked: 'ब्रांच का राज्य नहीं बदल सकता।',
    notSet: 'नहीं भरा',
    noAddress: 'अभी कोई पता नहीं',
    noneYet: 'अभी नहीं',
  },
};
