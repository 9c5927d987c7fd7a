import { optional } from '@/format/typed';

import type { Document, DocumentInput } from './document';

/** For a document that applies to all branches. */
export const EVERY_BRANCH = 'all';

/** A document as it is typed. */
export type DocumentFields = Pick<Document, 'title' | 'kind' | 'format' | 'content'> & {
  branchId: string;
  sourceName: string;
};

const BLANK_DOCUMENT: DocumentFields = {
  title: '',
  kind: 'Sop',
  branchId: EVERY_BRANCH,
  sourceName: '',
  format: 'Text',
  content: '',
};

export function fieldsOf(document: Document | null): DocumentFields {
  if (!document) return BLANK_DOCUMENT;
  const { title, kind, branchId, sourceName, format, content } = document;
  return { title, kind, branchId: branchId ?? EVERY_BRANCH, sourceName: sourceName ?? '', format, content };
}

/** Without a title and a text there is nothing to save. */
export function isComplete({ title, content }: DocumentFields): boolean {
  return /\S/.test(title) && /\S/.test(content);
}

export function inputOf({ title, kind, branchId, sourceName }: DocumentFields): DocumentInput {
  return {
    title: title.trim(),
    kind,
    branchId: branchId === EVERY_BRANCH ? null : branchId,
    sourceName: optional(sourceName),
  };
}
