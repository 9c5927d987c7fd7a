import { orderedCitations } from '@/features/documents/citations';
import type { Translate } from '@/i18n/translate';

import type { AssistantReply } from '../conversation';

/** A question and its answer as a message for somebody else, with the sources in full. */
export function sharedAnswer(t: Translate, question: string, reply: AssistantReply): string {
  const { answer, sources = [], citations } = reply;
  return [
    question,
    answer,
    sources.length > 0 && t('ai.assistant.answer.from', { sources: sources.join(' · ') }),
    ...orderedCitations(answer, citations).map(
      ({ ref, documentTitle, headingPath }) =>
        `[${ref}] ${[documentTitle, headingPath].filter(Boolean).join(' › ')}`,
    ),
  ]
    .filter(Boolean)
    .join('\n\n');
}
