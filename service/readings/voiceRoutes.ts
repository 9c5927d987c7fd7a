/*
 * Registers two voice routes: one lists each distinct name among the pharmacy's active products,
 * the generic name where there is one, and the other hands out prepared texts from a queue that
 * all requests share.
 */
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

const CONTEXTS = [undefined, 'products', 'order'];

export function voiceRoutes({ get, post }: Api, { state, readings }: Service): void {
  /** The words that a recognizer should expect at this pharmacy. */
  get('/voice/hints', 'catalog.view', ({ user }): { names: string[] } => {
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    return { names: [...new Set(products.map(({ genericName, name }) => genericName ?? name))] };
  });

  post('/voice/transcribe', 'signedIn', ({ body }): { text: string } => {
    const { context } = (body ?? {}) as { context?: string };
    if (!CONTEXTS.includes(context)) {
      const errors = { context: [fieldMessage('contextIsProductsOrderOrLeft')] };
      refuse('validation_failed', { errors });
    }
    // `shift` uses the text up: the next request gets the one after it, whatever its context.
    return { text: readings.speech.shift() ?? refuse('voice.unavailable', { status: 503 }) };
  });
}
