import { activeProducts } from './labelReading';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

const CONTEXTS = [undefined, 'products', 'order'];

/** The words that a recognizer should expect at this pharmacy. */
export function voiceHints(state: State, user: User): string[] {
  return [...new Set(activeProducts(state, user).map(({ genericName, name }) => genericName ?? name))];
}

/**
 * What was said in a recording. This service can't hear: it gives the next of its prepared texts, and refuses
 * without one.
 */
export function transcribe({ readings }: Service, body: unknown): string {
  const { context } = (body ?? {}) as { context?: string };
  if (!CONTEXTS.includes(context)) {
    const errors = { context: [fieldMessage('contextIsProductsOrderOrLeft')] };
    refuse('validation_failed', { errors });
  }
  return readings.speech.shift() ?? refuse('voice.unavailable', { status: 503 });
}
