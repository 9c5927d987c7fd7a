import { now } from './clock';
import { createDemoPharmacy } from '../service/demo/demoPharmacy';
import type { Rows } from '../service/records/state';

let beginning: Promise<Rows> | undefined;

/** The records that each journey begins with: made once, since a pharmacy never changes one in place. */
export const beginDemo = () => (beginning ??= createDemoPharmacy(now()));
