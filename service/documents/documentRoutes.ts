/*
 * Connects the paths under "/documents" with the stored documents and shapes what is sent back.
 * Reading and changing the library goes through `library` and, for a single document, through
 * `documents`, which hands it to the handler; the search works for a branch instead. Lists send a
 * `summary`, while single documents go through `answer`, which builds on it.
 */
import type { PassageSearchResult } from '@/features/assistant/passageSearch';
import {
  findDocuments,
  type Document,
  type DocumentChunk,
  type DocumentSummary,
} from '@/features/documents/document';

import { changedDocument, newDocument, type LibraryDocument } from './document';
import { searchPassages } from './findPassages';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The pharmacy's own rules and guides, and what is found in them. */
export function documentRoutes({ get, post, put }: Api, service: Service): void {
  const { state } = service;
  const library = everywhere('ai.documents.manage', { atNoBranch: true });
  const documents = byId(state.documents, 'not_found');

  get('/documents', library, ({ user, query }) => {
    // Inactive documents are shown only for the exact text "true". An empty `kind` doesn't filter.
    const shown = ownRecords(state.documents, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter(({ kind }) => !query.kind || kind === query.kind);
    return pageOf(findDocuments(shown, query.search ?? ''), query, summary);
  });

  // "/documents/:id" fits this path too, with "search" as the id, so keep this route ahead of it.
  get('/documents/search', ['ai.assistant', 'ai.documents.manage'], (call): PassageSearchResult =>
    searchPassages(state, call.branch, call.query),
  );

  get('/documents/:id', library, documents, answer);
  get('/documents/:id/chunks', library, documents, ({ passages }): DocumentChunk[] => passages);

  post('/documents', library, ({ user, body }) =>
    answer(state.documents.put(newDocument(service, user, body))),
  );

  // `changedDocument` runs before `put`: when it refuses, the stored document stays as it was.
  put('/documents/:id', library, documents, (document, { user, body }) =>
    answer(state.documents.put(changedDocument(state, user, document, body))),
  );

  function summary(document: LibraryDocument): DocumentSummary {
    const { id, title, kind, branchId, revision, isActive, passages } = document;
    const branchName = state.branches.get(branchId ?? '')?.name ?? null;
    return { id, title, kind, branchId, branchName, chunkCount: passages.length, revision, isActive };
  }

  function answer(document: LibraryDocument): Document {
    // Passages have a route of their own, and here only their number is sent. The uploader's id
    // gives way to a name, which is null when the user isn't found.
    const { passages: _, uploadedById, organizationId: _owner, ...shown } = document;
    return {
      ...shown,
      ...summary(document),
      characterCount: document.content.length,
      uploadedByName: state.users.get(uploadedById)?.displayName ?? null,
    };
  }
}
