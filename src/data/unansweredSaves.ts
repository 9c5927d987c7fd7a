import { maySendAgain, tellsRepetitions } from '@/api/sentAgain';
import { readSecret, writeSecret } from '@/platform/secureStore';
import { oneWindowAtATime } from '@/platform/windowNews';
import { createQueue } from '@/session/createQueue';

import { outcomeOf } from './outcomeOf';
import { createStore } from './useStore';

interface UnansweredSave {
  /** The idempotency key, under which the server tells what became of it. */
  key: string;
  sentAt: number;
  /** The id of the user who sent it. */
  by: string | undefined;
}

type Saves = Readonly<Record<string, UnansweredSave>>;

/** The saves that no answer has come to yet, by `nameOfSave`. They outlive their forms, and the app. */
export const unansweredSaves = createStore<Saves>({});

const SERVICE = 'com.tarvelo.mobile.unanswered-saves';
const inTurn = createQueue();
let loading: Promise<unknown> | undefined;

/** Brings back what was sent before the app ended. */
export function loadUnansweredSaves(): Promise<unknown> {
  loading ??= outcomeOf(async () => {
    const kept = await keptSaves();
    unansweredSaves.set({ ...kept, ...unansweredSaves.get() });
  });
  return loading;
}

/**
 * Remembers under which key something is saved, from the press on. The device keeps it too, where the server can tell
 * later what became of it; nobody waits for that.
 */
export function rememberSave(name: string, save: UnansweredSave, { onDevice }: { onDevice: boolean }): void {
  unansweredSaves.set({ ...unansweredSaves.get(), [name]: save });
  if (onDevice && tellsRepetitions()) keep((saves) => ({ ...saves, [name]: save }));
}

/** Forgets a save that was answered. */
export function forgetSave(key: string): void {
  unansweredSaves.set(without(unansweredSaves.get(), key));
  if (tellsRepetitions()) keep((saves) => without(saves, key));
}

/** Prime numbers small enough that no sum with them loses a digit. */
const SUMS = [
  { factor: 1_000_003, range: 2_147_483_647 },
  { factor: 999_983, range: 2_147_483_629 },
];

/** Tells what is saved at a branch from other saves, and nothing about it. */
export function nameOfSave(branchId: string | undefined, about: string): string {
  const letters = [...`${branchId} ${about}`].map((letter) => letter.codePointAt(0) ?? 0);
  return SUMS.map(({ factor, range }) =>
    letters.reduce((sum, code) => (sum * factor + code) % range, 0).toString(36),
  ).join('-');
}

/** Another window of the app may have written meanwhile. */
function keep(change: (saves: Saves) => Saves): void {
  const write = async () => writeSecret(SERVICE, JSON.stringify(change(await keptSaves())));
  void inTurn(() => outcomeOf(() => oneWindowAtATime(SERVICE, write)));
}

async function keptSaves(): Promise<Saves> {
  const saves = JSON.parse((await readSecret(SERVICE)) ?? '{}') as Saves;
  return Object.fromEntries(Object.entries(saves).filter(([, { sentAt }]) => maySendAgain(sentAt)));
}

function without(saves: Saves, key: string): Saves {
  return Object.fromEntries(Object.entries(saves).filter(([, save]) => save.key !== key));
}
