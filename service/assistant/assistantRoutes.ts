import { LONGEST_QUESTION, SUGGESTIONS, type AssistantReply } from '@/features/assistant/conversation';

import { answerFromDocuments } from './answerFromDocuments';
import { answerFromRecords } from './answerFromRecords';
import { ANSWER_TEXTS } from './answerTexts';
import { countAiCall } from '../platform/aiCalls';
import type { Api } from '../server/api';
import { requiredTexts } from '../server/checkName';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Answers questions from the pharmacy's records and documents, word for word: no model makes anything up. */
export function assistantRoutes({ get, post }: Api, service: Service): void {
  get('/assistant', 'signedIn', (): { enabled: boolean } => ({ enabled: true }));

  post('/assistant/ask', 'ai.assistant', ({ user, branch, may, body, language }): AssistantReply => {
    const { question } = requiredTexts(body, 'question');
    if (question.length > LONGEST_QUESTION) {
      const values = { propertyName: 'Question', maxLength: LONGEST_QUESTION };
      refuse('validation_failed', { errors: { question: [fieldMessage('maximumLength', values)] } });
    }
    countAiCall(service, user.organizationId, 'assistant');
    return (
      answerFromRecords(service, question, { user, branch, language, may }) ??
      answerFromDocuments(service.state, question, branch) ?? {
        answer: [
          ANSWER_TEXTS[language].unknown,
          ...SUGGESTIONS.map(({ question: known }) => `• ${known}`),
        ].join('\n'),
      }
    );
  });
}
