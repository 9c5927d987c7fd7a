import { ai } from './ai';
import { documents } from './documents';
import { imports } from './imports';
import { insights } from './insights';
import { purchasing } from './purchasing';
import { reports } from './reports';
import { setup } from './setup';
import { stock } from './stock';
import { subscription } from './subscription';
import { suppliers } from './suppliers';
import { users } from './users';

/** What all other screens say. A browser fetches these texts with the first of them. */
export const later = {
  stock,
  purchasing,
  suppliers,
  setup,
  reports,
  users,
  imports,
  insights,
  ai,
  documents,
  subscription,
};
