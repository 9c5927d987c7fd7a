import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';

/** "Line 2: …", as every refusal begins that is about one line. */
const LINE = /^\S+ (\d+): /;

/** Which line a refusal is about, from 0; -1 when it is about the whole bill. */
export function refusedLineIn(error: unknown): number {
  const [, number = 0] = (error instanceof ApiError && LINE.exec(error.detail)) || [];
  return Number(number) - 1;
}

/** What is wrong with the line, for where it is plain which one is meant. */
export function lineRefusal(error: Error | null): string {
  return (formMessage(error) ?? '').replace(LINE, '');
}

/** What is wrong with the line, with the name of its product. */
export function namedRefusal(error: Error | null, name: string): string {
  const reason = lineRefusal(error);
  return reason.includes(name) ? reason : `${name}: ${reason}`;
}
