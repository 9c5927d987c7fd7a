/*
 * Chooses the bar at the foot of an order from its state and the user's rights. An order that may
 * still change gets editing and sending, an awaited one gets sharing and receiving, and any other
 * gets no bar. Sending is left to the caller through `onSend`, whereas editing and receiving
 * navigate from here.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { shareWithApps } from '@/devices/sharing/shareWithApps';
import { openWhatsApp } from '@/devices/sharing/whatsApp';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { orderText } from './orderTexts';
import { isAwaited, mayChange, type PurchaseOrder } from './purchaseOrder';

interface OrderActionsProps {
  order: PurchaseOrder;
  navigation: RecordNavigation;
  isBusy: boolean;
  onSend: () => void;
}

/** The next step with an order: edit and send it, or tell the supplier and receive the goods. */
export function OrderActions({ order, navigation, isBusy, onSend }: OrderActionsProps) {
  const t = useT();
  const { can } = useAuth();
  const { id, supplierPhone } = order;
  // Editing and receiving need the right to create purchases, sending the right to approve them.
  // Somebody may hold one without the other.
  const [canOrder, canSend] = [can('purchases.create'), can('purchases.approve')];

  // With neither right, a changeable order goes on to the test below instead of showing an empty
  // bar. With both, editing steps back to the secondary look so that sending stands out; with only
  // the right to create, editing is the primary button.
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
  if (!isAwaited(order)) return null;
  // A failure to open WhatsApp is dropped here without a message; without the catch it would be an
  // unhandled rejection. Sharing through other apps uses the same text and doesn't depend on a
  // phone number.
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
  // On smaller sizes the title isn't lost: it becomes the icon button's accessibility label, so
  // screen readers still have it.
  const { sizeClass } = useResponsive();
  return sizeClass === 'expanded' ? (
    <AppButton variant="secondary" title={title} {...button} />
  ) : (
    <AppIconButton variant="outlined" accessibilityLabel={title} {...button} />
  );
}
