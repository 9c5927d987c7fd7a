/*
 * Loads one order, shows its head and lines, and runs the steps that move it on: send, close and
 * cancel. All three go through one record action, which shares its busy state, error and dialog
 * with the page. Sending starts at once from the footer, whereas closing and cancelling first ask
 * in the dialog. The loaded order is the single source for what is shown: a finished step or a
 * fresh look at the server replaces it, and the footer, the ending on offer and the lines follow
 * from it.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { shareWithApps } from '@/devices/sharing/shareWithApps';
import { openWhatsApp } from '@/devices/sharing/whatsApp';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { OrderHead } from './OrderHead';
import { OrderLines } from './OrderLines';
import { orderText } from './orderTexts';
import {
  endingOf,
  fetchOrder,
  isAwaited,
  mayChange,
  moveOrder,
  STATUS_AFTER,
  type OrderStep,
  type PurchaseOrder,
} from './purchaseOrder';

export function OrderDetailScreen({ navigation, route }: ScreenProps<'OrderDetail'>) {
  // Opened by its route, the page isn't embedded, so it sets the header title, and it has no list
  // to tell of changes.
  return <OrderDetail id={route.params.id} navigation={navigation} />;
}

/**
 * Needs an entry for each step, as the message is looked up by the step's name once it is done.
 */
const DONE = {
  send: 'purchasing.orders.sent',
  close: 'purchasing.orders.closed',
  cancel: 'purchasing.orders.cancelled',
} as const;

/**
 * Sending has no entry because it starts without a question. A new step that asks first needs its
 * texts here and a case where `question` is chosen.
 */
const QUESTIONS = {
  close: {
    title: 'purchasing.orders.closeTitle',
    message: 'purchasing.orders.closeMessage',
    confirmLabel: 'purchasing.orders.closeOrder',
  },
  cancel: {
    title: 'purchasing.orders.cancelTitle',
    message: 'purchasing.orders.cancelMessage',
    confirmLabel: 'purchasing.orders.cancelOrder',
  },
} as const;

/** What is done with an order, and the order as it was seen then. */
interface Step {
  /**
   * Both travel together, so that a step can be tied to the state of the order the user was
   * looking at when pressing.
   */
  name: OrderStep;
  about: PurchaseOrder;
}

interface OrderDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/** One order: what was asked for, how much of it has come, and what can be done with it now. */
export function OrderDetail({ id, navigation, embedded = false, onChange }: OrderDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  // The id is the dependency, so choosing another order in a list beside the page loads that one.
  const order = useScreenData(() => fetchOrder(api, id), [id]);
  // Counts the steps done since the page was mounted and is handed to the head: 0 at first, 2
  // after an order was sent and then closed.
  const [changes, setChanges] = useState(0);
  // Beside a list the header isn't this page's to name, hence the negated flag.
  useHeaderTitle(navigation, order.data?.supplierName, !embedded);

  // Each callback gets the step as it was asked for, so the name decides the request, the message
  // and the expected status alike.
  const step = useRecordAction({
    // The key must go along with the move: without it nothing would mark a repeated request as the
    // same one.
    send: ({ name }: Step, { idempotencyKey }) => moveOrder(api, id, name, idempotencyKey),
    // Fetches the order again, puts it on the page and ties the same step to it, so the user and
    // the step go by the same state.
    latest: async ({ name }) => {
      const current = await fetchOrder(api, id);
      order.setData(current);
      return { name, about: current };
    },
    // The answer to the move is the order itself, so the page is up to date without another fetch.
    // The list beside it hears of the change last.
    onDone: (moved, { name }) => {
      order.setData(moved);
      setChanges((count) => count + 1);
      show(t(DONE[name]), { tone: 'success' });
      onChange?.();
    },
    // Gives the order when its status is already the one that the step leads to, and false
    // otherwise, also while nothing is loaded.
    outcome: ({ name }) => order.data?.status === STATUS_AFTER[name] && order.data,
  });
  // The dialog is rendered even when nothing is asked, so there must be texts for that case too.
  // Everything but closing falls back to cancelling.
  const question = QUESTIONS[step.asked?.name === 'close' ? 'close' : 'cancel'];

  return (
    <DataScreen
      testID="order-detail-screen"
      query={order}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        order.data && (
          <OrderActions
            order={order.data}
            navigation={navigation}
            isBusy={step.dialog.busy}
            onSend={() => order.data && step.actAtOnce({ name: 'send', about: order.data })}
          />
        )
      }
    >
      {(loaded) => {
        // Ending an order takes the same right as sending it. Without that right, or when the
        // order has no ending, the danger zone is left out.
        const ending = can('purchases.approve') ? endingOf(loaded) : null;
        // The dialog receives the action's error with its other props, so the page shows that
        // error only while the dialog is hidden. Otherwise it would appear in both places.
        return (
          <>
            <FormError message={step.dialog.visible ? null : formMessage(step.dialog.error)} />
            <OrderHead order={loaded} embedded={embedded} changes={changes} />
            <OrderLines order={loaded} />
            {ending && (
              <DangerZone>
                <AppButton
                  variant="destructive"
                  icon={ending === 'close' ? 'lock-outline' : 'close-circle-outline'}
                  title={t(
                    ending === 'close' ? 'purchasing.orders.closeButton' : 'purchasing.orders.cancelOrder',
                  )}
                  onPress={() => step.ask({ name: ending, about: loaded })}
                  testID={`order-${ending}`}
                />
              </DangerZone>
            )}
            <ConfirmDialog
              {...step.dialog}
              destructive
              title={t(question.title)}
              message={t(question.message)}
              confirmLabel={t(question.confirmLabel)}
              cancelLabel={t('purchasing.account.keep')}
              confirmTestID="order-end-confirm"
            />
          </>
        );
      }}
    </DataScreen>
  );
}

interface OrderActionsProps {
  order: PurchaseOrder;
  navigation: RecordNavigation;
  isBusy: boolean;
  onSend: () => void;
}

/** The next step with an order: edit and send it, or tell the supplier and receive the goods. */
function OrderActions({ order, navigation, isBusy, onSend }: OrderActionsProps) {
  const t = useT();
  const { can } = useAuth();
  const { id, supplierPhone } = order;
  const [canOrder, canSend] = [can('purchases.create'), can('purchases.approve')];

  // The order's state alone isn't enough: one of the two rights is needed as well, or the bar
  // would be empty.
  if (mayChange(order) && (canOrder || canSend)) {
    return (
      <StickyActionBar>
        {canOrder && (
          <AppButton
            variant={canSend ? 'secondary' : 'primary'}
            icon="pencil-outline"
            title={t('purchasing.orders.edit')}
            onPress={() => navigation.navigate('OrderForm', { id })}
            testID="order-edit"
          />
        )}
        {canSend && (
          <AppButton
            icon="send-outline"
            title={t('purchasing.orders.send')}
            loading={isBusy}
            onPress={onSend}
            testID="order-send"
          />
        )}
      </StickyActionBar>
    );
  }
  // Covers orders that are neither open to change by this user nor waiting for goods.
  if (!isAwaited(order)) return null;
  // The rejection is swallowed on purpose of the catch, so a phone that can't open WhatsApp shows
  // no error here.
  const tellSupplier = () => void openWhatsApp(supplierPhone, orderText(order)).catch(() => undefined);
  return (
    <StickyActionBar>
      {supplierPhone && (
        <ShareButton
          icon="whatsapp"
          title={t('purchasing.orders.whatsApp')}
          onPress={tellSupplier}
          testID="order-whatsapp"
        />
      )}
      <ShareButton
        icon="share-variant-outline"
        title={t('purchasing.orders.share')}
        onPress={() => shareWithApps(orderText(order), 'Purchase order')}
        testID="order-share"
      />
      {canOrder && (
        <AppButton
          icon="truck-delivery-outline"
          title={t('purchasing.orders.receive')}
          onPress={() => navigation.navigate('ReceiptForm', { orderId: id })}
          testID="order-receive"
        />
      )}
    </StickyActionBar>
  );
}

interface ShareButtonProps {
  icon: string;
  title: string;
  onPress: () => void;
  testID: string;
}

/** Beside the main action there is room for its words only on a full-width tablet. */
function ShareButton({ title, ...button }: ShareButtonProps) {
  // The remaining props fit both buttons, so the press and the test ID stay the same at each size.
  const { sizeClass } = useResponsive();
  return sizeClass === 'expanded' ? (
    <AppButton variant="secondary" title={title} {...button} />
  ) : (
    <AppIconButton variant="outlined" accessibilityLabel={title} {...button} />
  );
}
