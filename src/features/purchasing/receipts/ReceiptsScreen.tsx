/*
 * Lists the branch's receipts page by page, beside the one that is open. The screen owns the
 * filter, the hint and the paged list; the list part below it owns only the search text. The
 * filter goes into the request, whereas the search goes through the pages already loaded, so a
 * search may need more pages before it finds a bill. Changes in the detail reload the list, which
 * keeps the two sides in step.
 */
import { useState } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { Fab } from '@/components/layout/Fab';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { FilterChips, useShownChoice } from '@/components/lists/FilterChips';
import { sectionsOf } from '@/components/lists/listSections';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { pagePaths } from '@/components/lists/pagePaths';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { EmptyState } from '@/components/states/EmptyState';
import { AppSearch } from '@/devices/search/AppSearch';
import { todayIst } from '@/format/dates';
import { formatInr, sumOfRupees } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  matching,
  mayChange,
  RECEIPTS,
  USUAL_FILTER,
  type ReceiptFilter,
  type ReceiptSummary,
} from './goodsReceipt';
import { ReceiptDetail } from './ReceiptDetail';
import { ReceiptRow } from './ReceiptRow';
import { dayHeading } from '../dateTexts';

/** The branch's supplier bills, first of all those that wait to be posted. */
export function ReceiptsScreen({ navigation, route }: ScreenProps<'Receipts'>) {
  const t = useT();
  const { branch } = useAuth();
  const { filter: askedFilter, hint: askedHint } = route.params ?? {};
  // Both params joined into one string, such as "all Batch KX1". Comparing text rather than the
  // params object means that a new object with the same content counts as the same request.
  const asked = `${askedFilter} ${askedHint}`;
  const [openedFor, setOpenedFor] = useState(asked);
  const [filter, setFilter] = useState(askedFilter ?? USUAL_FILTER);
  const [hint, setHint] = useState(askedHint);
  // Another screen can navigate here again while this one is still mounted, and `useState` ignores
  // its initial value then. Setting state during render makes React start over before it draws the
  // children. `openedFor` has to be set here, or the condition would hold forever. A param that is
  // absent leaves the user's current filter or hint alone.
  if (openedFor !== asked) {
    setOpenedFor(asked);
    if (askedFilter) setFilter(askedFilter);
    if (askedHint) setHint(askedHint);
  }

  // "all" is a choice of the chips and no status of a receipt, so no status is asked for.
  const status = filter === 'all' ? undefined : filter;
  const receipts = usePagedList<ReceiptSummary>(pagePaths(RECEIPTS, { branchId: branch?.branchId, status }), [
    filter,
  ]);
  const { selectedId, open, replace } = useMasterDetail({
    openAlone: (id) => navigation.navigate('ReceiptDetail', { id }),
  });

  // The `key` mounts a fresh detail for each receipt, so nothing entered or loaded for one carries
  // over to the next. `onChange` reloads the list because a change can alter a row's status or
  // total, and under the draft filter also whether it belongs there.
  return (
    <MasterDetail
      testID="receipts-split"
      list={
        <ReceiptList
          receipts={receipts}
          filter={filter}
          onFilter={setFilter}
          hint={hint}
          onDismissHint={() => setHint(undefined)}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('ReceiptForm')}
        />
      }
      detail={
        selectedId ? (
          <ReceiptDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            onChange={() => void receipts.query.reload()}
            onClose={() => replace(selectedId, null)}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'truck-delivery-outline',
        title: t('purchasing.receipts.selectTitle'),
        body: t('purchasing.receipts.selectBody'),
      }}
    />
  );
}

interface ReceiptListProps {
  /**
   * The whole paged list and not just its items: `RecordList` needs the query, `PagedFooter` the
   * paging.
   */
  receipts: ReturnType<typeof usePagedList<ReceiptSummary>>;
  filter: ReceiptFilter;
  onFilter: (filter: ReceiptFilter) => void;
  /** What somebody who was sent here is to look for. */
  hint: string | undefined;
  /**
   * Clears the hint in the screen's state; it stays away until the screen is opened with different
   * params.
   */
  onDismissHint: () => void;
  /** The receipt whose page stands beside the list. */
  openId: string | null;
  onOpen: (id: string) => void;
  onAdd: () => void;
}

/** Receipts by the day of their bill; the search looks through those that are loaded. */
function ReceiptList({
  receipts,
  filter,
  onFilter,
  hint,
  onDismissHint,
  openId,
  onOpen,
  onAdd,
}: ReceiptListProps) {
  const t = useT();
  const { can } = useAuth();
  // Worked out once here, so that the day headings and the rows agree on what today is.
  const today = todayIst(useNow());
  const [search, setSearch] = useState('');
  const { data, switching } = receipts.query;
  // Before the first answer there is no `data`; the empty default lets the lines below work
  // without checks.
  const { items = [] } = data ?? {};
  // The chips follow `filter` at once. The list's key and the empty text follow `shownFilter`,
  // which also heeds whether a switch is under way, so they fit the rows on screen.
  const shownFilter = useShownChoice(switching, filter);
  // Taken from all loaded items and not from the matches, so typing a search doesn't change the
  // summary. Drafts of 100 and 2100 give a count of 2 and a sum of 2200.
  const drafts = items.filter(mayChange);
  // The field keeps the raw text, so a space can be typed between two words. Spaces alone give an
  // empty term, which matches every receipt.
  const term = search.trim();
  // Decides about the button and the wording of the empty states; the list itself shows either
  // way.
  const canReceive = can('purchases.create');

  // `matching` runs before `sectionsOf`, so a day without a match gets no heading. `listKey`
  // changes with the shown filter and the term, for example to "Draft konkan". The search reaches
  // `NoReceipts` only if items are loaded: with none, clearing it would bring nothing back.
  return (
    <RecordList
      testID="receipts-screen"
      query={receipts.query}
      filters={
        <>
          <AppSearch
            value={search}
            onChangeText={setSearch}
            placeholder={t('purchasing.receipts.searchPlaceholder')}
            testID="receipts-search"
          />
          <FilterChips
            accessibilityLabel={t('purchasing.receipts.show')}
            options={[
              { value: 'Draft', label: t('purchasing.receipts.filterDrafts') },
              { value: 'all', label: t('purchasing.receipts.filterAll') },
            ]}
            value={filter}
            onChange={onFilter}
            testID="receipts-filter"
          />
        </>
      }
      fab={
        canReceive && (
          <Fab
            icon="truck-delivery-outline"
            label={t('purchasing.receipts.receive')}
            onPress={onAdd}
            testID="receipt-new"
          />
        )
      }
      listKey={`${shownFilter} ${term}`}
      sections={sectionsOf(
        matching(items, term),
        ({ supplierInvoiceDate }) => supplierInvoiceDate ?? '',
        (_first, date) => dayHeading(date, today),
      )}
      keyOf={({ id }) => id}
      renderRow={(receipt) => (
        <ReceiptRow receipt={receipt} today={today} isOpen={receipt.id === openId} onOpen={onOpen} />
      )}
      header={
        (hint || drafts.length > 0) && (
          <>
            {hint && (
              <InlineBanner tone="info" message={hint} onDismiss={onDismissHint} testID="receipts-hint" />
            )}
            {drafts.length > 0 && (
              <InfoNote
                compact
                tone="warning"
                icon="file-document-edit-outline"
                testID="receipts-summary"
                textTestID="receipts-summary-text"
              >
                {t('purchasing.receipts.draftsSummary', {
                  drafts: t('purchasing.receipts.drafts', { count: drafts.length }),
                  amount: formatInr(sumOfRupees(drafts.map(({ total }) => total))),
                })}
              </InfoNote>
            )}
          </>
        )
      }
      empty={
        <NoReceipts
          search={items.length > 0 ? search.trim() : ''}
          onClearSearch={() => setSearch('')}
          filter={shownFilter}
          canReceive={canReceive}
        />
      }
      footer={
        <PagedFooter
          list={receipts}
          filtered={term !== ''}
          noun={t('purchasing.receipts.noun')}
          testID="receipts-more"
        />
      }
    />
  );
}

interface NoReceiptsProps {
  /** Empty when there is nothing to search through either. */
  search: string;
  onClearSearch: () => void;
  filter: ReceiptFilter;
  canReceive: boolean;
}

/**
 * Picks the text for an empty list. A search comes first, since it can hide receipts that are
 * there; after that the filter decides.
 */
function NoReceipts({ search, onClearSearch, filter, canReceive }: NoReceiptsProps) {
  const t = useT();
  if (search) {
    return (
      <EmptyState
        icon="magnify"
        title={t('purchasing.receipts.noMatchTitle')}
        body={t('purchasing.receipts.noMatchBody', { text: search })}
        actionLabel={t('purchasing.receipts.clearSearch')}
        onAction={onClearSearch}
        actionTestID="receipts-empty-action"
      />
    );
  }
  // No drafts is good news, hence the success tone; no receipts under "all" is merely a start.
  // `canReceive` changes only the body, so that viewers get a text of their own.
  return filter === 'Draft' ? (
    <EmptyState
      tone="success"
      icon="file-document-check-outline"
      title={t('purchasing.receipts.noDraftsTitle')}
      body={t(canReceive ? 'purchasing.receipts.noDraftsBody' : 'purchasing.receipts.noDraftsViewer')}
    />
  ) : (
    <EmptyState
      icon="truck-delivery-outline"
      title={t('purchasing.receipts.emptyTitle')}
      body={t(canReceive ? 'purchasing.receipts.emptyBody' : 'purchasing.receipts.emptyViewer')}
    />
  );
}
