import {
  MAX_CONTENT,
  type Document,
  type DocumentChunk,
  type DocumentText,
} from '@/features/documents/document';
import { optional } from '@/format/typed';

import { cutPassages } from './cutPassages';
import { refuse } from '../server/refuse';

/** A document as it is kept; what follows from it is added to each answer. */
export interface LibraryDocument extends Omit<
  Document,
  'branchName' | 'characterCount' | 'chunkCount' | 'uploadedByName'
> {
  organizationId: string;
  uploadedById: string;
  passages: DocumentChunk[];
}

const FORMATS = ['Text', 'Markdown'];
const MAX_PASSAGES = 1000;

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
