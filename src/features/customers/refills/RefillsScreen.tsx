/*
 * Shows two lists of customers on one screen, those due for a refill and those who stopped buying,
 * and lets the user open a customer or send a reminder. Both lists are loaded together and tagged
 * with their kind, which then decides the row's key, its icon and the wording of the message. A
 * row does not act by itself: it hands the customer back to the screen, which navigates or sends
 * and reports a failure.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { EmptyState } from '@/components/states/EmptyState';
import { outcomeOf } from '@/data/outcomeOf';
import { useScreenData } from '@/data/useScreenData';
import { dayNumber, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { fetchRefillsDue, fetchStoppedBuying, medicineNames, type Remindable } from './refill';
import { sendRefillReminder } from './refillReminder';

/** Whose regular medicines run out about now, and who no longer buys theirs. */
export function RefillsScreen({ navigation }: ScreenProps<'Refills'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const today = todayIst(useNow());
  // Both requests run side by side and succeed or fail as one: if either is rejected, neither list
  // is returned.
  const refills = useScreenData(async () => {
    const [due, stopped] = await Promise.all([fetchRefillsDue(api), fetchStoppedBuying(api)]);
    // The server's records do not say which list they came from, so the kind is added here. The
    // row key joins it to the customer's id, which keeps keys distinct when one customer stands in
    // both lists.
    return {
      due: due.map((refill): Remindable => ({ ...refill, kind: 'Refill' })),
      stopped: stopped.map((refill): Remindable => ({ ...refill, kind: 'Stopped' })),
    };
  });

  // Until data arrives both lists are empty, which also keeps the help note out of the header.
  const { due = [], stopped = [] } = refills.data ?? {};
  const openCustomer = (id: string) => navigation.navigate('CustomerDetail', { id });
  const remind = async (refill: Remindable) => {
    // A failure to open the chat comes back as a value and is shown in the snackbar. A failure to
    // record the reminder does not reach this point, because sendRefillReminder swallows it.
    const { failure } = await outcomeOf(() => sendRefillReminder(api, refill, branch?.name ?? '', t));
    if (failure) show(t('printing.whatsAppFailed'), { tone: 'error' });
  };

  return (
    <RecordList
      testID="refills-screen"
      query={refills}
      sections={[
        { key: 'due', items: due },
        { key: 'stopped', title: t('customers.refills.stoppedHeading'), items: stopped },
      ]}
      keyOf={({ kind, customerId }) => `${kind} ${customerId}`}
      renderRow={(refill) => (
        <RefillRow refill={refill} today={today} onOpen={openCustomer} onRemind={remind} />
      )}
      header={due.length + stopped.length > 0 && <InfoNote>{t('customers.refills.help')}</InfoNote>}
      empty={
        <EmptyState
          icon="pill"
          title={t('customers.refills.emptyTitle')}
          body={t('customers.refills.emptyBody')}
        />
      }
    />
  );
}

interface RefillRowProps {
  refill: Remindable;
  today: string;
  onOpen: (customerId: string) => void;
  onRemind: (refill: Remindable) => void;
}

const RefillRow = memo(function RefillRow({ refill, today, onOpen, onRemind }: RefillRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { kind, customerId, customerName, mobile, dueOn } = refill;
  // Days from today to the due date, negative once it has passed: due on 6 April, the 4th gives 2
  // and the 9th gives -3.
  const days = (dayNumber(dueOn) ?? 0) - (dayNumber(today) ?? 0);
  const whenDue = () => {
    if (days === 0) return t('customers.refills.dueToday');
    // The sign picks the sentence and the count goes in without it, so -3 reads as late by 3.
    return t(days > 0 ? 'customers.refills.dueIn' : 'customers.refills.late', { count: Math.abs(days) });
  };

  // Shared by the wide button and the icon button, so that both act alike and keep the same test
  // ID. Neither appears for a customer without a mobile number.
  const send = {
    icon: 'whatsapp',
    onPress: () => onRemind(refill),
    testID: `refill-send-${customerId}`,
  };

  return (
    <RowWithButtons
      buttons={
        mobile &&
        (isRoomy ? (
          <AppButton
            {...send}
            size="sm"
            variant="tonal"
            title={t('customers.refills.send')}
            style={styles.send}
          />
        ) : (
          // On a phone the medicines need the room.
          <AppIconButton {...send} accessibilityLabel={t('customers.refills.send')} />
        ))
      }
    >
      <ListRow
        leading={
          kind === 'Stopped'
            ? { icon: 'pill', status: 'warning' }
            : { icon: 'pill', tone: days < 0 ? 'rose' : 'teal' }
        }
        title={customerName}
        description={medicineNames(refill)}
        descriptionLines={2}
        meta={whenDue()}
        onPress={() => onOpen(customerId)}
        testID={`refill-${customerId}`}
      />
    </RowWithButtons>
  );
});

// An icon brings its own distance to the row's words and end.
const styles = StyleSheet.create({ send: { marginStart: spacing.lg, marginEnd: spacing.md } });
