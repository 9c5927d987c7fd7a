import { randomUUID } from 'node:crypto';

import type { PassageSearchResult } from '@/features/assistant/passageSearch';
import type {
  Document,
  DocumentChunk,
  DocumentInput,
  DocumentSummary,
  DocumentText,
} from '@/features/documents/document';

import { checkDocument, cut, type LibraryDocument } from './document';
import { findPassages, searchedDocuments, stemsOf } from './findPassages';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

const MAX_QUERY = 500;
const MAX_FOUND = 20;

/** The pharmacy's own rules and guides, and what is found in them. */
export function documentRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const library = everywhere('ai.documents.manage', { atNoBranch: true });
  const documents = byId(state.documents, 'not_found');

  get('/documents', library, ({ user, query }) => {
    const search = (query.search ?? '').trim().toLowerCase();
    const found = ownRecords(state.documents, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter(({ kind }) => !query.kind || kind === query.kind)
      .filter(({ title }) => title.toLowerCase().includes(search))
      .sort((a, b) => a.title.localeCompare(b.title));
    return pageOf(found, query, summary);
  });

  get(
    '/documents/search',
    ['ai.assistant', 'ai.documents.manage'],
    ({ branch, query }): PassageSearchResult => {
      const wanted = query.q?.trim() ?? '';
      const limit = Number(query.limit ?? MAX_FOUND);
      if (!wanted || wanted.length > MAX_QUERY) {
        refuse('document.query_invalid', { field: 'q', values: { queryMaxLength: MAX_QUERY } });
      }
      if (!(Number.isInteger(limit) && limit >= 1 && limit <= MAX_FOUND)) {
        refuse('document.limit_invalid', { field: 'limit', values: { maxSearchResults: MAX_FOUND } });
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
    },
  );

  get('/documents/:id', library, documents, answer);
  get('/documents/:id/chunks', library, documents, ({ passages }): DocumentChunk[] => passages);

  post('/documents', library, ({ user, body }) => {
    const { organizationId } = user;
    const given = body as DocumentInput & DocumentText;
    const id = randomUUID();
    return answer(
      state.documents.put({
        ...checkDocument(state, given, user),
        ...cut({ id, revision: 1 }, given),
        organizationId,
        version: 1,
        isActive: true,
        uploadedAt: new Date(now()).toISOString(),
        uploadedById: user.id,
      }),
    );
  });

  put('/documents/:id', library, documents, (document, { user, body }) => {
    const version = nextVersion(document, body);
    const { isActive, ...given } = body as DocumentInput & Partial<DocumentText> & { isActive: unknown };
    const { format = document.format, content = document.content } = given;
    const isSameText = format === document.format && content === document.content;
    return answer(
      state.documents.put({
        ...document,
        ...checkDocument(state, given, user),
        ...(!isSameText && cut({ ...document, revision: document.revision + 1 }, { format, content })),
        isActive: isActive === true,
        version,
      }),
    );
  });

  function summary(document: LibraryDocument): DocumentSummary {
    const { id, title, kind, branchId, revision, isActive, passages } = document;
    const branchName = state.branches.get(branchId ?? '')?.name ?? null;
    return { id, title, kind, branchId, branchName, chunkCount: passages.length, revision, isActive };
  }

  function answer(document: LibraryDocument): Document {
    const { passages: _, uploadedById, organizationId: _owner, ...shown } = document;
    return {
      ...shown,
      ...summary(document),
      characterCount: document.content.length,
      uploadedByName: state.users.get(uploadedById)?.displayName ?? null,
    };
  }
}
