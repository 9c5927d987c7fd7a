import type { DocumentChunk, DocumentKind } from './document';

/** A passage of a document that an answer is based on. */
export interface Citation extends Pick<DocumentChunk, 'headingPath' | 'text'> {
  /** How the answer names it: "S1". */
  ref: string;
  documentId: string;
  documentTitle: string;
  documentKind: DocumentKind;
  revision: number;
  chunkId: string;
}

/** "[S1]", or several in one bracket: "[S1, S2]". */
const MARKER = /\[(S[0-9]+(?:\s*,\s*S[0-9]+)*)\]/g;

const FAILED_CHECKS = ['Missing', 'Invalid'];

/** The sources that a text names, in the order in which it names them first. */
export function citationRefs(text: string | null | undefined): string[] {
  const marked = [...(text ?? '').matchAll(MARKER)].flatMap(([, refs = '']) => refs.split(/\s*,\s*/));
  return [...new Set(marked)];
}

/** An answer's citations, each once: those that its text names in that order, then the others. */
export function orderedCitations(
  text: string | null | undefined,
  citations: readonly Citation[] | null | undefined,
): Citation[] {
  const refs = citationRefs(text);
  const rankOf = ({ ref }: Citation) => (refs.includes(ref) ? refs.indexOf(ref) : refs.length);
  const byRef = new Map<string, Citation>();
  for (const citation of Array.isArray(citations) ? (citations as Citation[]) : []) {
    if (!byRef.has(citation.ref)) byRef.set(citation.ref, citation);
  }
  return [...byRef.values()].sort((a, b) => rankOf(a) - rankOf(b));
}

export function citationLabel({ ref, documentTitle }: Pick<Citation, 'ref' | 'documentTitle'>): string {
  return `${ref} · ${documentTitle}`;
}

/** Whether the server says that it couldn't match an answer with its sources. */
export function citationFlagged(
  answer: { citationCheck?: string | null; citationWarning?: string | null } | null | undefined,
): boolean {
  return FAILED_CHECKS.includes(answer?.citationCheck ?? '') && Boolean(answer?.citationWarning);
}
