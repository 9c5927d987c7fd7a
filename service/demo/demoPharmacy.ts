/*
 * Builds the demo pharmacy in a new state and returns its records as plain rows by kind. The
 * subjects run one after the other on the same state, in the order of their list, because later
 * ones read what earlier ones stored.
 */
import { randomBytes } from 'node:crypto';

import { addDays, todayIst } from '@/format/dates';

import type { Demo } from './demo';
import { DEMO_PASSWORD } from './people';
import { endWhatIsOver } from './setup';
import { demoSubjects } from './subjects';
import { noReadings } from '../readings/readings';
import { createState, type Rows, type State } from '../records/state';
import type { Service } from '../server/service';
import { hashPassword } from '../staff/user';

/** A pharmacy in the middle of its working life, with its dates around the given day. */
export async function createDemoPharmacy(now: number): Promise<Rows> {
  const state = createState();
  const today = todayIst(now);
  state.secrets.put({ id: 'tokens', key: randomBytes(32).toString('hex') });
  const demo: Demo = {
    state,
    now,
    today,
    password: await hashPassword(DEMO_PASSWORD),
    // The offset is that of India, whatever the zone of the machine. With today at 2026-03-10,
    // past(2, '19:05') is 13:35 UTC on 8 March.
    past: (daysAgo, time = '11:00') => serviceAt(state, `${addDays(today, -daysAgo)}T${time}:00+05:30`),
  };
  for (const addRecords of demoSubjects) addRecords(demo);
  endWhatIsOver(demo);
  return Object.fromEntries(Object.entries(state).map(([kind, records]) => [kind, records.all()])) as Rows;
}

/**
 * A service for building records: work runs at once, what is meant for afterwards is dropped, and
 * nothing is saved, sent or told to others.
 */
function serviceAt(state: State, moment: string): Service {
  return {
    state,
    attempt: (run) => run(),
    afterwards: () => undefined,
    // Sums up anew on each call, since the records keep changing while the pharmacy is made.
    untilChanged: (_name, sumUp) => sumUp(),
    save: async () => undefined,
    // The clock stands still, so whatever is done with one such service has the same time.
    now: () => Date.parse(moment),
    hub: { tell: () => undefined, hangUp: () => undefined, close: () => undefined },
    readings: noReadings(),
    sendMail: () => undefined,
    accessTokenMs: 0,
  };
}
