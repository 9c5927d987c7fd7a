/*
 * Opens the assistant to signed-in users and its questions to those with the `ai.assistant` right.
 * Of the body only `question` is read here; rights to single figures are checked later, in
 * `answerTo`.
 */
import { answerTo } from './assistant';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkTexts';
import type { Service } from '../server/service';

export function assistantRoutes({ get, post }: Api, service: Service): void {
  get('/assistant', 'signedIn', (): { enabled: boolean } => ({ enabled: true }));

  post('/assistant/ask', 'ai.assistant', ({ user, branch, language, may, body }) => {
    const { question } = requiredTexts(body, 'question');
    return answerTo(service, { user, branch, language, may }, question);
  });
}
