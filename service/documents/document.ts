import { randomUUID } from 'node:crypto';

import {
  DOCUMENT_FORMATS,
  DOCUMENT_KINDS,
  MAX_CONTENT,
  MAX_SOURCE,
  MAX_TITLE,
  type Document,
  type DocumentChunk,
  type DocumentFormat,
  type DocumentInput,
  type DocumentText,
} from '@/features/documents/document';
import { optional } from '@/format/typed';

import { ownRecord } from '../records/records';
import type { State } from '../records/state';
import { checkLength } from '../server/checkTexts';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { User } from '../staff/user';

const MAX_PASSAGES = 1000;

/**
 * The longest passage, in letters: enough for a rule with its exceptions, and quickly read at the counter.
 */
export const LONGEST_PASSAGE = 1200;

/** A document as it is kept; what follows from it is added to each answer. */
export interface LibraryDocument extends Omit<
  Document,
  'branchName' | 'characterCount' | 'chunkCount' | 'uploadedByName'
> {
  organizationId: string;
  uploadedById: string;
  passages: DocumentChunk[];
}

/** A new document, from what a request says of it. */
export function newDocument({ state, now }: Service, user: User, body: unknown): LibraryDocument {
  const given = body as DocumentInput & DocumentText;
  return {
    ...checkDocument(state, given, user),
    ...cut({ id: randomUUID(), revision: 1 }, given),
    organizationId: user.organizationId,
    version: 1,
    isActive: true,
    uploadedAt: new Date(now()).toISOString(),
    uploadedById: user.id,
  };
}

/** The document as a request wants it. Only new text makes new passages. */
export function changedDocument(
  state: State,
  user: User,
  document: LibraryDocument,
  body: unknown,
): LibraryDocument {
  const version = nextVersion(document, body);
  const { isActive, ...given } = body as DocumentInput & Partial<DocumentText> & { isActive: unknown };
  const { format = document.format, content = document.content } = given;
  const isSameText = format === document.format && content === document.content;
  return {
    ...document,
    ...checkDocument(state, given, user),
    ...(!isSameText && cut({ ...document, revision: document.revision + 1 }, { format, content })),
    isActive: isActive === true,
    version,
  };
}

/** What is said about a document, as it is kept. */
function checkDocument(state: State, given: DocumentInput, user: User): DocumentInput {
  const title = optional(given.title) ?? refuse('document.title_required', { field: 'title' });
  if (title.length > MAX_TITLE) {
    refuse('document.title_too_long', { field: 'title', values: { maxLength: MAX_TITLE } });
  }
  if (!DOCUMENT_KINDS.includes(given.kind)) refuse('document.kind_invalid', { field: 'kind' });
  const branchId = given.branchId || null;
  if (branchId && !ownRecord(state.branches, user, branchId)) {
    refuse('branch.not_found', { field: 'branchId' });
  }
  const sourceName = optional(given.sourceName);
  checkLength('sourceName', sourceName, MAX_SOURCE);
  return { title, kind: given.kind, branchId, sourceName };
}

/** Checks the text of a document and cuts it into the passages that are searched. */
export function cut(
  { id, revision }: Pick<LibraryDocument, 'id' | 'revision'>,
  { format, content }: DocumentText,
): Pick<LibraryDocument, 'id' | 'revision' | 'format' | 'content' | 'passages'> {
  const field = 'content';
  if (!DOCUMENT_FORMATS.includes(format)) refuse('document.format_invalid', { field: 'format' });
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

type Passage = Omit<DocumentChunk, 'id'>;
type Section = Pick<Passage, 'headingPath' | 'text'>;

const HEADING = /^(#{1,2})\s+(.*?)[\s#]*$/;
const BLANK_LINES = /\n\s*\n/;
const WORDS = /[\p{L}\p{N}]/u;

/** Cuts a document into what the assistant finds and cites: at headings, then at blank lines. */
export function cutPassages(content: string, format: DocumentFormat): Passage[] {
  const text = content.replace(/\r\n?/g, '\n');
  const sections = format === 'Markdown' ? sectionsOf(text) : [{ headingPath: null, text }];
  return sections
    .flatMap(({ headingPath, text }) => joined(paragraphsOf(text)).map((text) => ({ headingPath, text })))
    .map((passage, ordinal) => ({ ordinal, ...passage }));
}

function sectionsOf(markdown: string): Section[] {
  const sections: { headings: string[]; lines: string[] }[] = [{ headings: [], lines: [] }];
  for (const line of markdown.split('\n')) {
    const [, marks, name] = HEADING.exec(line) ?? [];
    const current = sections[sections.length - 1] as (typeof sections)[number];
    if (marks === undefined || name === undefined) current.lines.push(line);
    else sections.push({ headings: marks === '#' ? [name] : [current.headings[0] ?? '', name], lines: [] });
  }
  return sections.map(({ headings, lines }) => ({
    headingPath: headings.filter(Boolean).join(' › ') || null,
    text: lines.join('\n'),
  }));
}

/** Without rules and blank lines, in which there is nothing to find. */
function paragraphsOf(text: string): string[] {
  return text
    .split(BLANK_LINES)
    .map((paragraph) => paragraph.trim())
    .filter((paragraph) => WORDS.test(paragraph))
    .flatMap(piecesOf);
}

/** Cuts what is too long for one passage between two words. */
function piecesOf(paragraph: string): string[] {
  const pieces: string[] = [];
  let rest = paragraph;
  while (rest.length > LONGEST_PASSAGE) {
    const blank = rest.slice(0, LONGEST_PASSAGE + 1).search(/\s\S*$/);
    const end = blank > 0 ? blank : LONGEST_PASSAGE;
    pieces.push(rest.slice(0, end));
    rest = rest.slice(end).trim();
  }
  return [...pieces, rest];
}

/** Puts short paragraphs together for as long as they fit into one passage. */
function joined(paragraphs: string[]): string[] {
  const passages: string[] = [];
  for (const paragraph of paragraphs) {
    const longer = [passages.at(-1), paragraph].filter(Boolean).join('\n\n');
    if (passages.length > 0 && longer.length <= LONGEST_PASSAGE) passages[passages.length - 1] = longer;
    else passages.push(paragraph);
  }
  return passages;
}
