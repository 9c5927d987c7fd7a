import type { PassageSearchResult } from '@/features/assistant/passageSearch';
import { wordKey } from '@/features/catalog/spokenNames/devanagari';
import type { DocumentChunk } from '@/features/documents/document';

import type { LibraryDocument } from './document';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';

interface FoundPassage {
  document: LibraryDocument;
  passage: DocumentChunk;
  /** How many of the words it holds. */
  matches: number;
}

const WORD = /[\p{L}\p{M}\p{N}]+/gu;

/** "counting" is found in "count", and "stored" in "store". */
const ENDING = /(?<=.{4})(ing|ed|es|s|e)$/;

const LONGEST_SEARCH = 500;
const MOST_FOUND = 20;

/** What is found for the assistant's search: passages that hold every word. */
export function searchPassages(
  state: State,
  branch: Branch,
  query: { q?: string; limit?: string },
): PassageSearchResult {
  const wanted = query.q?.trim() ?? '';
  const limit = Number(query.limit ?? MOST_FOUND);
  if (!wanted || wanted.length > LONGEST_SEARCH) {
    refuse('document.query_invalid', { field: 'q', values: { queryMaxLength: LONGEST_SEARCH } });
  }
  if (!(Number.isInteger(limit) && limit >= 1 && limit <= MOST_FOUND)) {
    refuse('document.limit_invalid', { field: 'limit', values: { maxSearchResults: MOST_FOUND } });
  }
  const searched = searchedDocuments(state, branch);
  const stems = stemsOf(wanted);
  const found = findPassages(searched, stems).filter(({ matches }) => matches === stems.length);
  return {
    documentsSearched: searched.length,
    notice: null,
    passages: found.slice(0, limit).map(({ document, passage }) => ({
      chunkId: passage.id,
      documentId: document.id,
      documentTitle: document.title,
      documentKind: document.kind,
      revision: document.revision,
      headingPath: passage.headingPath,
      text: passage.text,
    })),
  };
}

/** The beginnings of a text's words, each once. */
export function stemsOf(text: string): string[] {
  return [...new Set(wordsOf(text).map((word) => word.replace(ENDING, '')))];
}

/** The documents that are searched for a branch: its own, and those of every branch. */
export function searchedDocuments(state: State, { id, organizationId }: Branch): LibraryDocument[] {
  return state.documents
    .where({ organizationId, isActive: true })
    .filter(({ branchId }) => branchId === null || branchId === id);
}

/** The passages that hold any of the words, those with most of them first. */
export function findPassages(documents: LibraryDocument[], stems: string[]): FoundPassage[] {
  return documents
    .flatMap((document) =>
      document.passages.map((passage) => {
        const words = wordsOf(`${document.title} ${passage.headingPath ?? ''} ${passage.text}`);
        const matches = stems.filter((stem) => words.some((word) => word.startsWith(stem))).length;
        return { document, passage, matches };
      }),
    )
    .filter(({ matches }) => matches > 0)
    .sort((a, b) => b.matches - a.matches);
}

function wordsOf(text: string): string[] {
  return wordKey(text.toLowerCase()).match(WORD) ?? [];
}
