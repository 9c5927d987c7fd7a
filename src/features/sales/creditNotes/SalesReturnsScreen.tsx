/*
 * Lists a branch's latest credit notes, as a screen of its own or as a list that another screen
 * can place. SalesReturnsScreen holds the selection and passes it down, while a press on a row
 * comes back up through onOpen with the note's id. CreditNotesList does the fetching and hands one
 * query to RecordList; the totals, the rows and the footnote are worked out from that same answer.
 * A screen that begins with two panes doesn't stay: it replaces itself with Invoices.
 */
import { memo, useEffect, useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { KpiCard } from '@/components/cards/KpiCard';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { BillingPath } from '@/components/motion/BillingPath';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { breakable, unbroken } from '@/format/lineBreaks';
import { formatQuantity, sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { fetchCreditNotes, type CreditNoteSummary } from './creditNote';
import { SalesReturnDetail } from './SalesReturnDetail';
import { returnReasonLabel } from '../returns/salesReturn';

/** The credit notes as a screen of their own on a phone. A tablet shows them beside the bills of the day. */
export function SalesReturnsScreen({ navigation }: ScreenProps<'SalesReturns'>) {
  const t = useT();
  const { twoPane, selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SalesReturnDetail', { id }),
  });
  // Keeps the value of the first render, since useState ignores later ones. A window that grows
  // wide afterwards therefore stays on this screen with its selection, instead of being sent to
  // Invoices.
  const [beganWithRoom] = useState(twoPane);

  useEffect(() => {
    // With replace, Invoices takes this screen's place in the stack, so going back doesn't land
    // here and redirect once more. It has to run in an effect, as navigating during a render would
    // update another component while React is rendering this one.
    if (beganWithRoom) navigation.replace('Invoices', { creditNotes: true });
  }, [beganWithRoom, navigation]);

  // Draws nothing until the effect has navigated, which also keeps CreditNotesList from mounting
  // and fetching in vain. The return stands below the hooks, so their order stays the same on each
  // render.
  if (beganWithRoom) return null;
  // The key on the detail mounts a fresh page for each note, so no state of the note before
  // carries over.
  return (
    <BillingPath>
      <MasterDetail
        testID="credit-notes-screen"
        list={<CreditNotesList selectedId={selectedId} onOpen={open} />}
        detail={
          selectedId ? (
            <SalesReturnDetail key={selectedId} id={selectedId} navigation={navigation} embedded />
          ) : null
        }
        emptyDetail={{
          icon: 'keyboard-return',
          title: t('invoices.creditNotes.selectTitle'),
          body: t('invoices.creditNotes.selectBody'),
        }}
      />
    </BillingPath>
  );
}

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
  // Before the first answer data is undefined and both defaults apply, which leaves out the totals
  // and the footnote.
  const { items = [], totalCount = 0 } = data ?? {};

  // Locks the screen only when a 403 comes and nothing has been loaded. Notes that are already
  // there stay in view, and other errors reach RecordList inside the query.
  if (!data && error instanceof ApiError && error.status === 403) {
    return (
      <LockedScreen
        title={t('invoices.creditNotes.noAccess')}
        body={t('invoices.creditNotes.noAccessBody')}
        testID="credit-notes-locked"
      />
    );
  }
  // The comparison of totalCount with items.length drives both marks of a cut list: with 50 items
  // of 132 the footnote appears and Totals is told that it is capped, with 12 of 12 neither
  // happens.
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
            {t('invoices.creditNotes.showing', { shown: items.length, total: formatQuantity(totalCount) })}
          </ListFootnote>
        ) : undefined
      }
    />
  );
}

/**
 * Counts and sums the loaded notes, not all that the branch has: with 50 loaded of 132, the count
 * is 50 and the sum covers the refunds of those 50.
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

interface CreditNoteRowProps {
  note: CreditNoteSummary;
  /** Whether the page of this record stands beside the list. */
  isOpen?: boolean;
  onOpen: (id: string) => void;
}

/**
 * onOpen takes the id, so the list can give the same function to all rows. As long as that
 * function and the note stay the same objects, memo redraws just the rows whose isOpen changes.
 */
export const CreditNoteRow = memo(function CreditNoteRow({ note, isOpen, onOpen }: CreditNoteRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, number, invoiceNumber: invoice, returnDate, refund, reason } = note;
  return (
    <ListRow
      leading={{ icon: 'keyboard-return', tone: 'green' }}
      title={breakable(number)}
      description={t('invoices.creditNotes.against', {
        invoice,
        date: unbroken(formatBusinessDate(returnDate)),
      })}
      descriptionLines={3}
      wordy
      trailing={<MoneyText size="title" amount={refund} />}
      below={<StatusChip size="sm" label={returnReasonLabel(t, reason)} />}
      chevron={isRoomy}
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`credit-note-${id}`}
    />
  );
});
