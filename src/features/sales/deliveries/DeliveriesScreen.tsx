/*
 * Lists a branch's home deliveries, open ones or all recent, and moves each one to its next status
 * or cancels it. A press on a card sends the move together with the delivery as shown. On success
 * the answer replaces the row in the loaded list; when the move fails, the full list is consulted
 * to update the rows and to see whether the wanted status was reached anyway. Rows, filter and
 * error therefore all work on one list held by the screen, which notifications about bills also
 * reload.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { statusTable } from '@/components/display/statusTexts';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { FilterChips, useShownChoice } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { BillingPath } from '@/components/motion/BillingPath';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { doneAfterAll } from '@/data/outcomeOf';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { callNumber } from '@/features/customers/callNumber';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  DELIVERY_FILTERS,
  fetchDeliveries,
  isOpen,
  moveDelivery,
  nextStatus,
  USUAL_FILTER,
  type HomeDelivery,
} from './homeDelivery';

/**
 * Wording and colour for the chip, one entry for each status a delivery can show.
 */
const DELIVERY_STATUS = statusTable({
  Pending: { label: 'invoices.deliveries.status.Pending', tone: 'warning' },
  OutForDelivery: { label: 'invoices.deliveries.status.OutForDelivery', tone: 'info' },
  Delivered: { label: 'invoices.deliveries.status.Delivered', tone: 'success' },
  Cancelled: { label: 'invoices.deliveries.status.Cancelled', tone: 'neutral' },
});

/** The branch's home deliveries. */
export function DeliveriesScreen({ navigation }: ScreenProps<'Deliveries'>) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  const [filter, setFilter] = useState(USUAL_FILTER);
  const branchId = branch?.branchId ?? '';
  // Another filter is another request, since the server decides which deliveries belong to the
  // open list.
  const deliveries = useScreenData(() => fetchDeliveries(api, branchId, filter === 'open'), [filter]);
  // Reloads only while this screen is in front.
  useNotificationEffect(['invoice.posted', 'invoice.cancelled'], () => {
    // Goods that come back and cancelled bills change what is to be collected at the door.
    if (navigation.isFocused()) void deliveries.reload();
  });
  // One action serves all cards, which is why they share its busy state while the error is matched
  // to a single card.
  const { actAtOnce, asked, dialog } = useRecordAction({
    send: ({ delivery, status }: Move) =>
      doneAfterAll(
        () => moveDelivery(api, delivery, status),
        async () => {
          // Asks for all deliveries even under the open filter. One that a colleague has cancelled
          // would be missing from the open list, and its card could not show what happened.
          const all = await fetchDeliveries(api, branchId, false);
          // A row the answer does not contain is kept as it was.
          const latestOf = (other: HomeDelivery) => all.find(({ id }) => id === other.id) ?? other;
          // Mostly somebody else has moved the delivery already. It stays in sight with what has become of it.
          deliveries.setData((shown) => shown?.map(latestOf));
          // The status alone decides whether the move counts as done. If "OutForDelivery" was
          // wanted and the server now says so, the latest record is returned as the result,
          // whoever moved it. If it says "Cancelled", the result is false and the failure stands,
          // with the card already updated.
          const now = latestOf(delivery);
          return now.status === status && now;
        },
      ),
    // The row is replaced first and filtered afterwards, so the filter judges the new status.
    // Under "open", a delivery just marked as delivered leaves the list at once, while under "all"
    // it stays with its new chip.
    onDone(moved, { status }) {
      show(t(`invoices.deliveries.moved.${status}`), { tone: 'success' });
      deliveries.setData((shown) =>
        shown
          ?.map((other) => (other.id === moved.id ? moved : other))
          .filter((other) => filter === 'all' || isOpen(other)),
      );
    },
  });

  return (
    <BillingPath>
      <DataScreen
        testID="deliveries-screen"
        query={deliveries}
        refreshable
        contentGap={spacing.md}
        header={
          <ListHeaderFrame>
            <FilterChips
              accessibilityLabel={t('invoices.list.show')}
              options={DELIVERY_FILTERS.map((value) => ({ value, label: t(`invoices.deliveries.${value}`) }))}
              value={filter}
              onChange={setFilter}
              testID="deliveries-filter"
            />
          </ListHeaderFrame>
        }
        listKey={useShownChoice(deliveries.switching, filter)}
        list={(loaded) => ({
          data: loaded,
          keyExtractor: ({ id }) => id,
          // While one move is running the other cards are busy too, but the error goes only to the
          // card it was about. Without the right to create sales there is no handler, and with it
          // go the buttons that move or cancel.
          renderItem: ({ item }) => (
            <DeliveryCard
              delivery={item}
              busy={dialog.busy}
              error={asked?.delivery.id === item.id ? dialog.error : null}
              onMove={can('sales.create') ? (status) => actAtOnce({ delivery: item, status }) : undefined}
            />
          ),
          ListEmptyComponent: (
            <EmptyState
              icon="moped-outline"
              title={t('invoices.deliveries.emptyTitle')}
              body={t('invoices.deliveries.emptyBody')}
            />
          ),
        })}
      />
    </BillingPath>
  );
}

/**
 * The statuses a card can ask for. Pending is not among them: nothing here moves a delivery back
 * to the start.
 */
type Moved = 'OutForDelivery' | 'Delivered' | 'Cancelled';

interface Move {
  /**
   * The delivery as the card showed it, including the version by which the server can tell that it
   * has changed since.
   */
  delivery: HomeDelivery;
  status: Moved;
}

interface DeliveryCardProps {
  delivery: HomeDelivery;
  /** Some delivery is being moved. */
  busy: boolean;
  /** Why this one could not be moved. */
  error: Error | null;
  /** Only for who may send bills out. */
  onMove?: (status: Moved) => void;
}

/**
 * Draws one delivery and holds no state of its own. What can be done follows from its status, its
 * phone number and whether a handler was passed.
 */
function DeliveryCard({ delivery, busy, error, onMove }: DeliveryCardProps) {
  const t = useT();
  const { id, invoiceNumber, customerName, address, phone, deliveredBy, collectAmount, status } = delivery;
  // Without a next status the card offers neither the step nor the cancellation, so a finished
  // delivery cannot be cancelled from here.
  const next = nextStatus(delivery);
  // Empty parts are dropped before joining, so a bill without a customer reads "SI/1" and not
  // "SI/1 · ". The amount appears only above zero, as there is nothing to collect otherwise. The
  // row of buttons is left out altogether when there is neither a step to take nor a number to
  // call; a phone number alone is enough to show it, even for those who may not move deliveries.
  return (
    <AppCard
      title={[invoiceNumber, customerName].filter(Boolean).join(' · ')}
      subtitle={address}
      testID={`delivery-${id}`}
    >
      <ButtonsRow>
        <TableChip table={DELIVERY_STATUS} value={status} size="md" />
        {deliveredBy && <Text variant="bodyMedium">{deliveredBy}</Text>}
      </ButtonsRow>
      {collectAmount > 0 && (
        <AmountRow strong label={t('invoices.deliveries.collect')} amount={collectAmount} />
      )}
      <FormError message={formMessage(error)} />
      {((next && onMove) || phone) && (
        <ButtonsRow>
          {next && onMove && (
            <AppButton
              icon="arrow-right"
              title={t(`invoices.deliveries.to.${next}`)}
              loading={busy}
              onPress={() => onMove(next)}
              testID={`delivery-${id}-next`}
            />
          )}
          {phone && (
            <AppButton
              variant="secondary"
              icon="phone-outline"
              title={t('invoices.deliveries.call')}
              onPress={() => callNumber(phone)}
            />
          )}
          {next && onMove && (
            <AppButton
              variant="text"
              title={t('invoices.deliveries.cancel')}
              onPress={() => onMove('Cancelled')}
              testID={`delivery-${id}-cancel`}
            />
          )}
        </ButtonsRow>
      )}
    </AppCard>
  );
}
