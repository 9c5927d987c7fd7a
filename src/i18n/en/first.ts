import { auth } from './auth';
import { billing } from './billing';
import { common } from './common';
import { firstParts } from './firstParts';
import { home } from './home';
import { navigation } from './navigation';
import { prescriptions } from './prescriptions';
import { printing } from './printing';
import { scanner } from './scanner';
import { voice } from './voice';

/** What the first screens say, from signing in to the counter. A browser has these texts from the start. */
export const first = {
  ...firstParts,
  common,
  navigation,
  home,
  billing,
  auth,
  scanner,
  prescriptions,
  voice,
  printing,
};
