/*
 * Shows the bills of a chosen day and, where there is room for two panes, a detail beside them.
 * The choice of day is kept as chosen and turned into a date against the current day in India; a
 * new date loads the list again. One selected id decides what the detail shows: a bill, the credit
 * notes under a reserved id, or the day's figures when nothing is selected. Live notifications and
 * changes made in an open bill reload the same day data that list and figures share.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { MasterDetail } from '@/components/layout/MasterDetail';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { BillingPath } from '@/components/motion/BillingPath';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { nearDate, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { dateOf, fetchDay, USUAL_DAY, type DayChoice } from './dayInvoices';
import { DaySummary } from './DaySummary';
import { InvoiceList } from './InvoiceList';
import { SalesReturnDetail } from '../creditNotes/SalesReturnDetail';
import { CreditNotesList } from '../creditNotes/SalesReturnsScreen';
import { InvoiceDetail } from '../invoices/InvoiceDetail';

/** Stands beside the list in place of a bill. */
const CREDIT_NOTES = 'credit-notes';

/** The bills of a day; on a tablet with the chosen one, the day's figures or the credit notes beside them. */
export function InvoicesScreen({ navigation, route }: ScreenProps<'Invoices'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  // Holds the choice and not a date, so that "today" means the new day once midnight has passed.
  const [choice, setChoice] = useState(USUAL_DAY);
  const today = todayIst(useNow());
  // The date on screen. It is also what the load depends on, so another date fetches again while a
  // mere tick of the clock does not.
  const date = dateOf(choice, today);
  // Asked anew with each load: the screen may have been left open since last evening.
  const day = useScreenData(() => fetchDay(api, branch?.branchId ?? '', dateOf(choice, todayIst())), [date]);
  // Reloads only for today's bills. The date is worked out at the moment of the notification,
  // since the last render may date from before midnight.
  useNotificationEffect(['invoice.posted', 'invoice.cancelled'], () => {
    // Behind a bill the list waits: coming back loads it anyway.
    if (navigation.isFocused() && dateOf(choice, todayIst()) === todayIst()) void day.reload();
  });
  useHeaderTitle(
    navigation,
    date === today
      ? t('invoices.list.titleToday')
      : t('invoices.list.titleDay', { date: nearDate(date, today) }),
  );

  // A route that asks for credit notes starts with them selected. Where an entry opens alone, the
  // reserved id must lead to its own screen, as it is no bill's id.
  const { twoPane, selectedId, open, clear } = useMasterDetail({
    initialId: route.params?.creditNotes ? CREDIT_NOTES : null,
    openAlone: (id) =>
      id === CREDIT_NOTES
        ? navigation.navigate('SalesReturns')
        : navigation.navigate('InvoiceDetail', { id }),
  });
  // The credit note open within the pane; null shows their list.
  const [noteId, setNoteId] = useState<string | null>(null);
  const showsNotes = selectedId === CREDIT_NOTES;

  // Forgets the note opened earlier, so the pane starts at the list again.
  const openNotes = () => {
    setNoteId(null);
    open(CREDIT_NOTES);
  };
  // Clears the selection only if the date really changes. On 11 March, going from "yesterday" to
  // the date 2026-03-10 keeps the open bill, because both mean the same day.
  const choose = (next: DayChoice) => {
    if (dateOf(next, today) !== date) clear();
    setChoice(next);
  };

  const detail = () => {
    // Must come before the check for a bill: the reserved id is a selected id too and would
    // otherwise be loaded as an invoice.
    if (showsNotes) {
      return (
        <CreditNotesPane key={CREDIT_NOTES} noteId={noteId} onOpen={setNoteId} navigation={navigation} />
      );
    }
    // The key gives each bill a fresh detail, so no state carries over from the one before. A
    // change to the bill reloads the day, as its status and the figures may differ now.
    if (selectedId) {
      return (
        <InvoiceDetail
          key={selectedId}
          id={selectedId}
          navigation={navigation}
          embedded
          onChange={() => void day.reload()}
        />
      );
    }
    // Figures need at least one bill. While the day is loading or empty there is no detail to
    // pass.
    return day.data && day.data.items.length > 0 ? (
      <ScreenContainer key="day">
        <DaySummary day={day.data} today={today} />
        <EmptyState
          compact
          icon="receipt-text-outline"
          title={t('invoices.list.selectTitle')}
          body={t('invoices.list.selectBody')}
        />
      </ScreenContainer>
    ) : null;
  };

  // With two panes the summary stands in the detail, so the list carries it only when there is
  // one. Without the right to view sales, the list gets no way to open credit notes.
  return (
    <BillingPath>
      <MasterDetail
        testID="invoices-screen"
        list={
          <InvoiceList
            day={day}
            date={date}
            today={today}
            onChoose={choose}
            openId={selectedId}
            onOpen={open}
            showsNotes={showsNotes}
            onOpenNotes={can('sales.view') ? openNotes : undefined}
            withSummary={!twoPane}
          />
        }
        detail={detail()}
        emptyDetail={{
          icon: 'receipt-text-outline',
          title: t('invoices.list.selectTitle'),
          body: t('invoices.list.selectBody'),
        }}
      />
    </BillingPath>
  );
}

interface CreditNotesPaneProps {
  noteId: string | null;
  /**
   * Called with an id to open a note, and with null to go back to the list.
   */
  onOpen: (id: string | null) => void;
  navigation: RecordNavigation;
}

/** The branch's credit notes, or one of them with the way back. */
function CreditNotesPane({ noteId, onOpen, navigation }: CreditNotesPaneProps) {
  const t = useT();
  // Leaving a note unmounts its detail and mounts the list anew.
  if (!noteId) return <CreditNotesList onOpen={onOpen} />;
  return (
    <>
      <AppButton
        variant="text"
        icon="arrow-left"
        title={t('invoices.list.creditNotes')}
        accessibilityLabel={t('invoices.list.backToCreditNotes')}
        onPress={() => onOpen(null)}
        style={styles.back}
        testID="credit-notes-back"
      />
      <SalesReturnDetail key={noteId} id={noteId} navigation={navigation} embedded />
    </>
  );
}

const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start', marginTop: spacing.sm, marginHorizontal: spacing.md },
});
