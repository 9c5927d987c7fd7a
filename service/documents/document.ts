import {
  MAX_CONTENT,
  MAX_SOURCE,
  MAX_TITLE,
  type Document,
  type DocumentChunk,
  type DocumentInput,
  type DocumentText,
} from '@/features/documents/document';
import { optional } from '@/format/typed';

import { cutPassages } from './cutPassages';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';
import type { User } from '../staff/user';

/** A document as it is kept; what follows from it is added to each answer. */
export interface LibraryDocument extends Omit<
  Document,
  'branchName' | 'characterCount' | 'chunkCount' | 'uploadedByName'
> {
  organizationId: string;
  uploadedById: string;
  passages: DocumentChunk[];
}

const KINDS = ['Sop', 'Policy', 'Guide', 'Other'];
const FORMATS = ['Text', 'Markdown'];
const MAX_PASSAGES = 1000;

/** What is said about a document, as it is kept. */
export function checkDocument(state: State, given: DocumentInput, user: User): DocumentInput {
  const title = optional(given.title) ?? refuse('document.title_required', { field: 'title' });
  if (title.length > MAX_TITLE) {
    refuse('document.title_too_long', { field: 'title', values: { maxLength: MAX_TITLE } });
  }
  if (!KINDS.includes(given.kind)) refuse('document.kind_invalid', { field: 'kind' });
  const branchId = given.branchId || null;
  if (branchId && !ownRecord(state.branches, user, branchId)) {
    refuse('branch.not_found', { field: 'branchId' });
  }
  const sourceName = optional(given.sourceName);
  if (sourceName && sourceName.length > MAX_SOURCE) {
    const values = { propertyName: 'Source name', maxLength: MAX_SOURCE };
    refuse('validation_failed', { errors: { sourceName: [fieldMessage('maximumLength', values)] } });
  }
  return { title, kind: given.kind, branchId, sourceName };
}

/** The text of a document with its new passages. */
export function cut(
  { id, revision }: Pick<LibraryDocument, 'id' | 'revision'>,
  { format, content }: DocumentText,
): Pick<LibraryDocument, 'id' | 'revision' | 'format' | 'content' | 'passages'> {
  const field = 'content';
  if (!FORMATS.includes(format)) refuse('document.format_invalid', { field: 'format' });
  if (!optional(content)) refuse('document.content_required', { field });
  if (content.length > MAX_CONTENT) {
    refuse('document.content_too_long', { field, values: { contentMaxLength: MAX_CONTENT } });
  }
  const passages = cutPassages(content, format);
  if (passages.length === 0) {
    const detail = 'The document has no text to search: only headings, rules or blank lines.';
    refuse('document.content_required', { field, detail });
  }
  if (passages.length > MAX_PASSAGES) {
    refuse('document.too_many_passages', { field, values: { maxPassages: MAX_PASSAGES } });
  }
  const named = passages.map((passage) => ({ id: `${id}-${revision}-${passage.ordinal}`, ...passage }));
  return { id, revision, format, content, passages: named };
}
