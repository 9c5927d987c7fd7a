import type { AssistantReply } from '@/features/assistant/conversation';
import type { Citation } from '@/features/documents/citations';

import { findPassages, searchedDocuments, stemsOf } from '../documents/findPassages';
import type { State } from '../records/state';
import type { Branch } from '../setup/branch';

/** Words that don't tell what a question is about. */
const FILLERS = stemsOf(
  `a about an and any are at be by can do does for from have how i if in is it me must my of on or our please
  should tell that the their there they this to us was we were what when where which who why will with you your`,
);

const MOST_CITED = 2;

/**
 * Answers a question with the passages that hold the most of its words; undefined when none holds at least
 * half of them.
 */
export function answerFromDocuments(
  state: State,
  question: string,
  branch: Branch,
): AssistantReply | undefined {
  const stems = stemsOf(question).filter((stem) => !FILLERS.includes(stem));
  const found = findPassages(searchedDocuments(state, branch), stems);
  const [best] = found;
  if (!best || best.matches * 2 < stems.length) return undefined;
  const citations = found
    .filter(({ matches }) => matches === best.matches)
    .slice(0, MOST_CITED)
    .map(({ document, passage }, index): Citation => ({
      ref: `S${index + 1}`,
      documentId: document.id,
      documentTitle: document.title,
      documentKind: document.kind,
      revision: document.revision,
      chunkId: passage.id,
      headingPath: passage.headingPath,
      text: passage.text,
    }));
  return { answer: citations.map(({ ref, text }) => `${text} [${ref}]`).join('\n\n'), citations };
}
