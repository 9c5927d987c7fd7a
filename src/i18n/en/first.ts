import { auth } from './auth';
import { billing } from './billing';
import { catalog } from './catalog';
import { common } from './common';
import { customers } from './customers';
import { errors } from './errors';
import { home } from './home';
import { invoices } from './invoices';
import { navigation } from './navigation';
import { platform } from './platform';
import { prescriptions } from './prescriptions';
import { printing } from './printing';
import { scanner } from './scanner';
import { substitutes } from './substitutes';
import { voice } from './voice';

/** What the first screens say, from signing in to the counter. A browser has these texts from the start. */
export const first = {
  common,
  navigation,
  errors,
  home,
  billing,
  invoices,
  customers,
  catalog,
  auth,
  scanner,
  prescriptions,
  voice,
  substitutes,
  printing,
  platform,
};
