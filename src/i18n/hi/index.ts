import { ai } from './ai';
import { auth } from './auth';
import { billing } from './billing';
import { catalog } from './catalog';
import { common } from './common';
import { customers } from './customers';
import { documents } from './documents';
import { errors } from './errors';
import { home } from './home';
import { imports } from './imports';
import { insights } from './insights';
import { invoices } from './invoices';
import { navigation } from './navigation';
import { platform } from './platform';
import { prescriptions } from './prescriptions';
import { printing } from './printing';
import { purchasing } from './purchasing';
import { reports } from './reports';
import { scanner } from './scanner';
import { setup } from './setup';
import { stock } from './stock';
import { subscription } from './subscription';
import { substitutes } from './substitutes';
import { suppliers } from './suppliers';
import { users } from './users';
import { voice } from './voice';
import { words } from './words';
import type { en } from '../en';
/** Every Hindi text, by namespace. */
export const hi: typeof en = {
  common,
  navigation,
  errors,
  home,
  billing,
  invoices,
  customers,
  catalog,
  stock,
  purchasing,
  suppliers,
  setup,
  reports,
  users,
  words,
  auth,
  scanner,
  prescriptions,
  voice,
  imports,
  insights,
  ai,
  substitutes,
  documents,
  printing,
  platform,
  subscription,
};
