import type { ApiClient } from '@/api/createApiClient';
import { optional } from '@/format/typed';
import type { AuthValue } from '@/session/useAuth';

export type DocumentKind = 'Sop' | 'Policy' | 'Guide' | 'Other';

const KIND_ICONS: Record<DocumentKind, string> = {
  Sop: 'clipboard-list-outline',
  Policy: 'shield-check-outline',
  Guide: 'book-open-page-variant-outline',
  Other: 'file-document-outline',
};

export const DOCUMENT_KINDS = Object.keys(KIND_ICONS) as DocumentKind[];

export function kindIcon(kind: string): string {
  return KIND_ICONS[kind as DocumentKind] ?? KIND_ICONS.Other;
}

/** The filters of the library: all documents, one kind, or those that the assistant doesn't search. */
export const DOCUMENT_FILTERS = ['all', ...DOCUMENT_KINDS, 'inactive'] as const;

export type DocumentFilter = (typeof DOCUMENT_FILTERS)[number];

/** The formats of a document's text. In Markdown the headings "#" and "##" name the passages. */
export const DOCUMENT_FORMATS = ['Text', 'Markdown'] as const;

export type DocumentFormat = (typeof DOCUMENT_FORMATS)[number];

/** One of the pharmacy's own rules and guides, which the assistant searches. */
export interface Document {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  title: string;
  kind: DocumentKind;
  format: DocumentFormat;
  /** Null when it applies to every branch. */
  branchId: string | null;
  branchName: string | null;
  /** Where the text came from, such as the name of a file. */
  sourceName: string | null;
  /** New text makes a new one. */
  revision: number;
  characterCount: number;
  chunkCount: number;
  /** While false, it is kept but not searched. */
  isActive: boolean;
  uploadedAt: string;
  uploadedByName: string | null;
  content: string;
}

/** A document as lists show it. */
export type DocumentSummary = Pick<
  Document,
  'id' | 'title' | 'kind' | 'branchId' | 'branchName' | 'chunkCount' | 'revision' | 'isActive'
>;

/** A passage of a document, as the assistant finds and cites it. */
export interface DocumentChunk {
  id: string;
  /** The passage's place in the document, from 0. */
  ordinal: number;
  /** The headings above it: "Cold chain › Power cut". */
  headingPath: string | null;
  text: string;
}

/** The text of a passage for a row of a list, which cuts it off: without blank lines more words fit. */
export function previewOf({ text }: Pick<DocumentChunk, 'text'>): string {
  return text.replace(/\s*\n\s*/g, '\n');
}

/** The details of a document without its text. */
export type DocumentInput = Pick<Document, 'title' | 'kind' | 'branchId' | 'sourceName'>;

export type DocumentText = Pick<Document, 'format' | 'content'>;

export const MAX_TITLE = 200;
export const MAX_SOURCE = 200;
export const MAX_CONTENT = 200_000;

/** The documents whose title holds a search, sorted by title. */
export function findDocuments<Row extends Pick<Document, 'title'>>(
  documents: readonly Row[],
  search: string,
): Row[] {
  const wanted = search.trim().toLowerCase();
  return documents
    .filter(({ title }) => title.toLowerCase().includes(wanted))
    .sort((a, b) => a.title.localeCompare(b.title));
}

/**
 * Whether the user may change the library. It belongs to the whole business, so a right in one branch isn't
 * enough.
 */
export function canManageDocuments({ canOrgWide }: Pick<AuthValue, 'canOrgWide'>): boolean {
  return canOrgWide('ai.documents.manage');
}

export function canSearchDocuments({ branch, can }: Pick<AuthValue, 'branch' | 'can'>): boolean {
  return branch !== null && (can('ai.assistant') || can('ai.documents.manage'));
}

/** The choice "all branches" for a document. */
export const EVERY_BRANCH = 'all';

/** A document as it is typed. */
type DocumentFields = Pick<Document, 'title' | 'kind' | 'format' | 'content'> & {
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

/** Whether a document can be saved: it has a title and a text. */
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

export function fetchDocument(api: ApiClient, id: string): Promise<Document> {
  return api.get(`/api/v1/documents/${id}`);
}

export function fetchPassages(api: ApiClient, id: string): Promise<DocumentChunk[]> {
  return api.get(`/api/v1/documents/${id}/chunks`);
}

export function createDocument(
  api: ApiClient,
  document: DocumentInput & DocumentText,
  idempotencyKey: string,
): Promise<Document> {
  return api.post('/api/v1/documents', document, { idempotencyKey });
}

/** Saves a document. When its text isn't sent, its passages and revision stay as they are. */
export function saveDocument(
  api: ApiClient,
  { id, isActive, version }: Document,
  changes: DocumentInput & Partial<DocumentText>,
): Promise<true> {
  return api.send('PUT', `/api/v1/documents/${id}`, { ...changes, isActive, version });
}

/** Takes a document out of the assistant's search, or back into it. */
export function setDocumentSearched(api: ApiClient, document: Document, isActive: boolean): Promise<true> {
  const { title, kind, branchId, sourceName } = document;
  return saveDocument(api, { ...document, isActive }, { title, kind, branchId, sourceName });
}
