import { ai } from './ai';
import { catalog } from './catalog';
import { customers } from './customers';
import { documents } from './documents';
import { errors } from './errors';
import { imports } from './imports';
import { insights } from './insights';
import { invoices } from './invoices';
import { platform } from './platform';
import { purchasing } from './purchasing';
import { reports } from './reports';
import { setup } from './setup';
import { stock } from './stock';
import { subscription } from './subscription';
import { substitutes } from './substitutes';
import { suppliers } from './suppliers';
import { users } from './users';
import { words } from './words';

/** The texts of all other screens. A browser fetches them with the first of these screens. */
export const later = {
  stock,
  purchasing,
  suppliers,
  setup,
  reports,
  users,
  words,
  imports,
  insights,
  ai,
  documents,
  subscription,
  errors,
  platform,
  substitutes,
  catalog,
  customers,
  invoices,
};
