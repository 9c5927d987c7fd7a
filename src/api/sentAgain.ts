import { timeNow } from '@/format/clock';

/** Somewhat less than the day for which the server knows what it has answered. */
const REMEMBERED_MS = 20 * 60 * 60_000;

/** Whether a write that got no answer can be sent again under its key without the danger that it is done twice. */
export function maySendAgain(sentAt: number): boolean {
  return timeNow() - sentAt <= REMEMBERED_MS;
}

const doneBefore = new Set<string>();
let doesServerTell = false;

/** Takes down what the server says of an answer: "true" when it was given before, null when it doesn't say. */
export function noteRepetition(key: string | undefined, said: string | null): void {
  if (said !== null) doesServerTell = true;
  if (key && said === 'true') doneBefore.add(key);
  else if (key) doneBefore.delete(key);
}

/** Whether the write under this key had been done at an earlier try. Never, where the server doesn't say. */
export const wasDoneBefore = (key: string) => doneBefore.has(key);

/** Whether the server says with its answers which of them it has given before. */
export const tellsRepetitions = () => doesServerTell;
