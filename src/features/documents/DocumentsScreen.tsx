/*
 * Shows the library of documents to a user whose right to manage it holds for the whole
 * organisation, and a locked screen to others. Behind that check, one list state serves the rows,
 * the empty states and the page beside them. Pressing a row hands its id to the master-detail
 * hook, which either gives back a selected id for the pane or opens the document on its own
 * screen. A change made in the pane reloads the list's query, so that the row and the page agree.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { FilteredList, ONLY_INACTIVE, useFilteredList } from '@/devices/search/FilteredList';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  canManageDocuments,
  DOCUMENT_FILTERS,
  kindIcon,
  type DocumentFilter,
  type DocumentSummary,
} from './document';
import { DocumentDetail } from './DocumentDetail';
import { kindLabel, passagesText, scopeText } from './documentTexts';
import { NoAccess } from './NoAccess';

/** The rules and guides that the assistant searches; on a tablet with the page of the chosen one beside the list. */
export function DocumentsScreen(screen: ScreenProps<'Documents'>) {
  // The check stands outside Library because hooks can't be called conditionally: while the lock
  // is shown, Library isn't mounted and its list hook sends no request.
  return canManageDocuments(useAuth()) ? <Library {...screen} /> : <NoAccess testID="documents-screen" />;
}

function Library({ navigation }: ScreenProps<'Documents'>) {
  const t = useT();
  // Held here and not in DocumentList, since the detail pane needs the same query to reload after
  // a change.
  const documents = useDocumentList();
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('DocumentDetail', { id }),
  });

  // The key remounts the detail when another document is chosen, so state kept for the first one
  // can't show up under the second. With no selected id the detail is null.
  return (
    <MasterDetail
      testID="documents-split"
      list={
        <DocumentList
          documents={documents}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('DocumentForm')}
        />
      }
      detail={
        selectedId ? (
          <DocumentDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void documents.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'file-document-outline',
        title: t('documents.list.chooseTitle'),
        body: t('documents.list.chooseBody'),
      }}
    />
  );
}

/** The library, as the user has narrowed it down. */
function useDocumentList() {
  // "inactive" isn't a kind, so it is swapped for its own request options. A kind goes into the
  // query as it is: "Policy" gives { kind: 'Policy' }, while "all" gives { kind: false }, which
  // names no kind.
  return useFilteredList<DocumentSummary, DocumentFilter>('/api/v1/documents', 'all', (filter) =>
    filter === 'inactive' ? ONLY_INACTIVE : { query: { kind: filter !== 'all' && filter } },
  );
}

interface DocumentListProps {
  /**
   * Taken from the hook's return type, so the props follow when the hook changes.
   */
  documents: ReturnType<typeof useDocumentList>;
  /** The document whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

function DocumentList({ documents, openId, onOpen, onAdd }: DocumentListProps) {
  const t = useT();
  // Rows get a ready isOpen flag instead of openId. When the selection moves from one document to
  // another, the flag changes for those two rows and stays false for the rest.
  return (
    <FilteredList
      list={documents}
      searchLabel={t('documents.list.search')}
      filterLabel={t('documents.filters.label')}
      filters={DOCUMENT_FILTERS.map((value) => ({ value, label: t(`documents.filters.${value}`) }))}
      renderRow={(document) => (
        <DocumentRow document={document} isOpen={document.id === openId} onOpen={onOpen} />
      )}
      empty={<NoDocuments documents={documents} />}
      noun={t('documents.list.noun')}
      fab={<Fab icon="plus" label={t('documents.list.add')} onPress={onAdd} testID="document-add" />}
      testID="documents"
    />
  );
}

interface DocumentRowProps {
  document: DocumentSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * With memo a row renders again when its document, flag or handler changes, so a stable onOpen
 * matters: a new function on each render would undo the saving.
 */
const DocumentRow = memo(function DocumentRow({ document, isOpen, onOpen }: DocumentRowProps) {
  const t = useT();
  const { id, title, kind, isActive } = document;
  return (
    <ListRow
      title={title}
      description={metaLine(kindLabel(kind), scopeText(document))}
      meta={passagesText(document)}
      below={!isActive && <StatusChip size="sm" variant="outline" label={t('documents.list.notSearched')} />}
      leading={{ icon: kindIcon(kind), tone: 'green' }}
      chevron
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`document-${id}`}
    />
  );
});

/**
 * Picks the message for a list without rows. The search is tested before the filter, so with both
 * set the user is first offered to clear the search, and the filter stays on.
 */
function NoDocuments({ documents }: Pick<DocumentListProps, 'documents'>) {
  const t = useT();
  const {
    shown: { term, filter },
    setFilter,
    setSearch,
  } = documents;
  if (term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('documents.list.noMatchTitle')}
        body={t('documents.list.noMatchBody')}
        actionLabel={t('common.search.clear')}
        onAction={() => setSearch('')}
        actionTestID="documents-clear"
      />
    );
  }
  // Without a search, an empty "inactive" filter is good news, as no document is left out of the
  // assistant's search; for a kind it means that there is none of that kind.
  if (filter !== 'all') {
    return (
      <EmptyState
        icon="file-document-outline"
        tone="neutral"
        title={t(filter === 'inactive' ? 'documents.list.allSearched' : 'documents.list.noneOfKind')}
        actionLabel={t('documents.list.showAll')}
        onAction={() => setFilter('all')}
        actionTestID="documents-show-all"
      />
    );
  }
  // Neither search nor filter narrows the list here, so the library itself is empty and there is
  // nothing to reset.
  return (
    <EmptyState
      icon="file-document-multiple-outline"
      title={t('documents.list.emptyTitle')}
      body={t('documents.list.emptyBody')}
    />
  );
}
