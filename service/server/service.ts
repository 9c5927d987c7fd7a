import type { Hub } from './hub';
import type { Readings } from '../readings/readings';
import type { State } from '../records/state';

/** What every subject of the service works with. */
export interface Service {
  state: State;
  /** Resolves when all that the state holds now is in the data file. */
  save: () => Promise<void>;
  now: () => number;
  hub: Hub;
  readings: Readings;
  sendMail: (to: string, text: string) => void;
  accessTokenMs: number;
}
