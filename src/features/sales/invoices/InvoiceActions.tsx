/*
 * Renders what can be done with a bill: a sticky bar to deliver, take back and print, and a
 * separate danger card to cancel. The bill's state and the user's rights together decide which
 * buttons appear; printing is offered whatever they are. Cancelling runs through
 * `useRecordAction`, which gets one function to send the request, one to load the bill afresh and
 * one to tell that it is cancelled already. A freshly loaded bill goes up through `onLoaded`, so
 * that the parent can pass it down again as the `invoice` from which the dialog's message is
 * built.
 */
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useRecordAction } from '@/data/useRecordAction';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  cancelInvoice,
  fetchInvoice,
  mayCancel,
  mayReturn,
  unitsBack,
  type SalesInvoice,
} from './salesInvoice';
import { mayDeliver } from '../deliveries/homeDelivery';

interface InvoiceActionsProps {
  invoice: SalesInvoice;
  /** Whether the bill is being printed or shared. */
  busy: boolean;
  onDeliver: () => void;
  onTakeBack: () => void;
  onPrint: () => void;
}

/** The buttons for what can be done with a bill in its present state. */
export function InvoiceActions({ invoice, busy, onDeliver, onTakeBack, onPrint }: InvoiceActionsProps) {
  const t = useT();
  const { can } = useAuth();
  // Three actions stand side by side on a phone, too.
  const isTight = useResponsive().sizeClass === 'compact';
  // On wider screens this is `false`, which stands for no extra style, so the button keeps its
  // usual padding.
  const contentStyle = isTight && styles.tight;
  return (
    <StickyActionBar>
      {mayDeliver(invoice) && can('sales.create') && (
        <AppButton
          variant="secondary"
          title={t('invoices.deliveries.button')}
          contentStyle={contentStyle}
          onPress={onDeliver}
          testID="invoice-deliver"
        />
      )}
      {mayReturn(invoice) && can('returns.create') && (
        <AppButton
          variant="secondary"
          title={t('invoices.detail.returnItems')}
          contentStyle={contentStyle}
          onPress={onTakeBack}
          testID="invoice-return"
        />
      )}
      <AppButton
        icon={isTight ? undefined : 'printer-outline'}
        title={t('printing.print')}
        contentStyle={contentStyle}
        loading={busy}
        onPress={onPrint}
        testID="invoice-print"
      />
    </StickyActionBar>
  );
}

interface CancelInvoiceProps {
  invoice: SalesInvoice;
  /** While the bill is being printed or shared. */
  disabled: boolean;
  /**
   * Gets the bill as the cancelling returned it, after the snackbar was shown.
   */
  onCancelled: (cancelled: SalesInvoice) => void;
  /** Puts the bill in place as the server has it by now. */
  onLoaded: (invoice: SalesInvoice) => void;
}

/** Cancels a bill that was a mistake; only on its own day. */
export function CancelInvoice({ invoice, disabled, onCancelled, onLoaded }: CancelInvoiceProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  const today = todayIst(useNow());
  const cancel = useRecordAction({
    send: ({ id }: SalesInvoice, question) => cancelInvoice(api, id, question),
    async latest({ id }) {
      // A colleague may have changed the bill since it was loaded. The parent gets the fresh one
      // before it is returned here, so that the open dialog can name the sum that is due by now.
      const current = await fetchInvoice(api, id);
      onLoaded(current);
      return current;
    },
    onDone(cancelled) {
      show(t('invoices.detail.cancelledSnack', { number: cancelled.number }));
      onCancelled(cancelled);
    },
    // Gives the bill if it is cancelled already, otherwise false. It reads the prop, so it notices
    // a colleague's cancelling only after `onLoaded` has led to a render with the fresh bill.
    outcome: () => invoice.status === 'Cancelled' && invoice,
    keepsReason: true,
  });
  const canCancel = mayCancel(invoice, today) && can('sales.cancel');
  return (
    <>
      {canCancel && (
        <DangerZone title={t('invoices.detail.dangerTitle')}>
          <Text variant="bodyMedium">{t('invoices.detail.dangerBody')}</Text>
          <AppButton
            variant="destructive"
            title={t('invoices.detail.cancelInvoice')}
            disabled={disabled}
            onPress={() => cancel.ask(invoice)}
            testID="invoice-cancel"
          />
        </DangerZone>
      )}
      <ConfirmDialog
        {...cancel.dialog}
        destructive
        title={t('invoices.detail.cancelTitle', { number: invoice.number })}
        message={cancelMessage(t, invoice)}
        confirmLabel={t('invoices.detail.cancelInvoice')}
        cancelLabel={t('invoices.detail.keep')}
        reason={{ label: t('invoices.detail.reason'), ...cancel.reason }}
      />
    </>
  );
}

/** How much money the cashier gives back is said where it isn't simply what the bill came to. */
function cancelMessage(t: Translate, invoice: SalesInvoice): string {
  const { dueOnCancelling, creditAmount, payments } = invoice;
  // The first match wins, so the order matters. A bill whose goods are all back also has units
  // back, hence `mayReturn` is asked before `unitsBack`. Points come before credit: a bill with
  // both gets the message about points. With 16 on credit, 5 due, nothing returned and no points,
  // the result is `cancelCreditMessage` with ₹5.00.
  const text = () => {
    if (dueOnCancelling === undefined) return 'cancelMessage';
    if (!mayReturn(invoice)) return 'cancelDeliveryMessage';
    if (unitsBack(invoice) > 0) return 'cancelRestMessage';
    if (payments.some(({ kind }) => kind === 'Points')) return 'cancelPointsMessage';
    return creditAmount > 0 ? 'cancelCreditMessage' : 'cancelMessage';
  };
  // The key is put together here, so a search for a full key such as
  // `invoices.detail.cancelRestMessage` doesn't lead to this line.
  return t(`invoices.detail.${text()}`, { amount: formatInr(dueOnCancelling ?? 0) });
}

const styles = StyleSheet.create({
  tight: { paddingLeft: spacing.md, paddingRight: spacing.md },
});
