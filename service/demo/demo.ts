import type { State } from '../records/state';
import type { Service } from '../server/service';
import type { PasswordHash } from '../staff/user';

/** The pharmacy while it is being made: each subject adds its records to those of the subjects before it. */
export interface Demo {
  state: State;
  /** The moment at which the pharmacy opens to whoever tries it. */
  now: number;
  today: string;
  /** The password of everybody who can sign in. */
  password: PasswordHash;
  /** The service as it was on an earlier day, "HH:MM" in India: what is done with it happened then. */
  past: (daysAgo: number, time?: string) => Service;
}
