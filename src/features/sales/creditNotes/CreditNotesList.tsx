/*
 * Loads the credit notes of the current branch and lists them under two totals. A refusal by the
 * server replaces the whole list with a locked screen, while the other states are left to
 * `RecordList` through the query. The server may hold more notes than it sends, and then both the
 * header and the footnote say so.
 */
import { ApiError } from '@/api/ApiError';
import { KpiCard } from '@/components/cards/KpiCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { RecordList } from '@/components/lists/RecordList';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchCreditNotes, type CreditNoteSummary } from './creditNote';
import { CreditNoteRow } from './CreditNoteRow';

interface CreditNotesListProps {
  /** The note whose page stands beside the list. */
  selectedId?: string | null;
  onOpen: (id: string) => void;
}

/** The branch's latest credit notes. */
export function CreditNotesList({ selectedId, onOpen }: CreditNotesListProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const notes = useScreenData(() => fetchCreditNotes(api, branch?.branchId ?? ''));
  const { data, error } = notes;
  // Keeps the code below working before anything has loaded: no items and a count of 0.
  const { items = [], totalCount = 0 } = data ?? {};

  // Only a 403 with no data at hand locks the screen. If notes are already loaded, a later refusal
  // leaves them in view, and any other error goes on to the list.
  if (!data && error instanceof ApiError && error.status === 403) {
    return (
      <LockedScreen
        title={t('invoices.creditNotes.noAccess')}
        body={t('invoices.creditNotes.noAccessBody')}
        testID="credit-notes-locked"
      />
    );
  }
  return (
    <RecordList
      testID="credit-notes"
      query={notes}
      sections={[{ key: 'notes', items }]}
      keyOf={({ id }) => id}
      renderRow={(note) => <CreditNoteRow note={note} isOpen={note.id === selectedId} onOpen={onOpen} />}
      header={items.length > 0 && <Totals notes={items} isCapped={totalCount > items.length} />}
      empty={
        <EmptyState
          icon="keyboard-return"
          title={t('invoices.creditNotes.emptyTitle')}
          body={t('invoices.creditNotes.emptyBody')}
        />
      }
      footer={
        totalCount > items.length ? (
          <ListFootnote>
            {t('invoices.creditNotes.showing', { shown: items.length, total: totalCount })}
          </ListFootnote>
        ) : undefined
      }
    />
  );
}

/**
 * Adds up only the notes it is given. If 50 of 120 are loaded, the count says 50 and the refunds
 * are the sum of those 50, which is why `isCapped` puts a caption under the count.
 */
function Totals({ notes, isCapped }: { notes: readonly CreditNoteSummary[]; isCapped: boolean }) {
  const t = useT();
  return (
    <ResponsiveGrid maxColumns={2}>
      <KpiCard
        label={t('invoices.creditNotes.count')}
        value={notes.length}
        format="count"
        caption={isCapped ? t('invoices.creditNotes.latest50') : undefined}
      />
      <KpiCard
        label={t('invoices.creditNotes.givenBack')}
        value={sumOfRupees(notes.map(({ refund }) => refund))}
        caption={t('invoices.creditNotes.across')}
      />
    </ResponsiveGrid>
  );
}
