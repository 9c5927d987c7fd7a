/*
 * Draws the library's list with its search field, filter chips, rows and footer for loading more.
 * The list state comes in from the parent as one object, and this code holds none of its own:
 * typing and choosing a filter call its setters, and the new values return through props. Pressing
 * a row or the add button is passed up, so navigation stays with the parent.
 */
import { memo } from 'react';

import { StatusChip } from '@/components/display/StatusChip';
import { Fab } from '@/components/layout/Fab';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { ListRow } from '@/components/lists/ListRow';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { sectionedList } from '@/components/lists/sectionedList';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { AppSearch } from '@/devices/search/AppSearch';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';

import type { DocumentList as Documents } from './useDocumentList';
import type { DocumentSummary } from '../document';
import { DOCUMENT_KINDS, kindIcon, kindLabel, passagesText, scopeText } from '../documentTexts';

interface DocumentListProps {
  /**
   * Also handed whole to NoDocuments, which needs the setters to undo a search or filter.
   */
  documents: Documents;
  /** The document whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

/**
 * Each value is both the filter and the end of its translation key, as in
 * "documents.filters.inactive", so a new kind needs a label there too.
 */
const FILTERS = ['all', ...DOCUMENT_KINDS, 'inactive'] as const;

export function DocumentList({ documents, openId, onOpen, onAdd }: DocumentListProps) {
  const t = useT();
  // The rows come from shown, while the footer counts loaded against totalCount. The field is
  // bound to search, but the list key and the empty states go by term.
  const { search, setSearch, filter, setFilter, loaded, shown, totalCount, query } = documents;

  // The list key joins term and filter, so "cold" under "Sop" gives "cold Sop", and a change of
  // either gives the list a new identity. The footer is told that the list is filtered just for
  // "inactive", not for a kind.
  return (
    <DataScreen
      testID="documents-screen"
      query={query}
      refreshable
      contentGap={0}
      header={
        <ListHeaderFrame>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={t('documents.list.search')}
            loading={query.switching}
            testID="documents-search"
          />
          <FilterChips
            scroll
            accessibilityLabel={t('documents.filters.label')}
            options={FILTERS.map((value) => ({ value, label: t(`documents.filters.${value}`) }))}
            value={filter}
            onChange={setFilter}
            testID="documents-filter"
          />
        </ListHeaderFrame>
      }
      fab={<Fab icon="plus" label={t('documents.list.add')} onPress={onAdd} testID="document-add" />}
      listKey={`${documents.term} ${filter}`}
      list={sectionedList({
        sections: [{ key: 'documents', items: shown }],
        // The id identifies a row however the order changes, for example after a reload.
        keyOf: ({ id }) => id,
        // Comparing here keeps openId out of the rows, so a new selection alters the flag of the
        // row that closes and the one that opens.
        renderRow: (document) => (
          <DocumentRow document={document} isOpen={document.id === openId} onOpen={onOpen} />
        ),
        empty: <NoDocuments documents={documents} />,
        footer: (
          <PagedFooter
            loaded={loaded.length}
            total={totalCount}
            filtered={filter === 'inactive'}
            noun={t('documents.list.noun')}
            busy={documents.loadingMore}
            error={documents.moreError}
            onLoadMore={() => void documents.loadMore()}
            testID="documents-load-more"
          />
        ),
      })}
    />
  );
}

interface DocumentRowProps {
  document: DocumentSummary;
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * Skips rendering while document, isOpen and onOpen are the same by reference. The parent should
 * therefore pass a stable onOpen, or typing in the search field renders all the rows again.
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
 * Explains an empty list by its nearest cause and offers the step that undoes it. The order of the
 * checks matters, since a search and a filter can be active together.
 */
function NoDocuments({ documents }: { documents: Documents }) {
  const t = useT();
  const { term, filter, setFilter, setSearch } = documents;
  // Clearing the search leaves the filter as it is; if the list is still empty then, the next
  // branch takes over.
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
  // For "inactive" the message says that all documents are searched, for a kind that none of that
  // kind exist. Both lead back to "all".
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
  // Reached with no search and the filter "all", so there is no action to offer here.
  return (
    <EmptyState
      icon="file-document-multiple-outline"
      title={t('documents.list.emptyTitle')}
      body={t('documents.list.emptyBody')}
    />
  );
}
