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

/** The texts of the first screens, from signing in to the counter. A browser has them from the start. */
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
