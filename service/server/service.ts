import type { Hub } from './hub';
import type { Readings } from '../readings/readings';
import type { Store } from '../records/openStore';

/** What every subject of the service works with. */
export interface Service extends Store {
  now: () => number;
  hub: Hub;
  readings: Readings;
  sendMail: (to: string, text: string) => void;
  accessTokenMs: number;
  /** Where the archives of old years lie; without it, nothing can be archived. */
  archiveFolder?: string;
}
