/*
 * Lets a user cancel a bill, but asks for confirmation and a reason first. Pressing the button in
 * the danger card hands the bill to `ask` of `useRecordAction`, whose `dialog` and `reason` props
 * drive the `ConfirmDialog`. Once the cancelling has gone through, a snackbar names the bill and
 * the parent gets the cancelled one. The dialog stands outside the condition for the card, so it
 * stays mounted when the card goes away.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useRecordAction } from '@/data/useRecordAction';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { mayCancel, cancelInvoice, unitsBack, type SalesInvoice } from './salesInvoice';

interface CancelInvoiceProps {
  invoice: SalesInvoice;
  /** While the bill is being printed or shared. */
  disabled: boolean;
  onCancelled: (cancelled: SalesInvoice) => void;
  onRefused: () => void;
}

/** Takes a bill back that was a mistake; only on its own day. */
export function CancelInvoice({ invoice, disabled, onCancelled, onRefused }: CancelInvoiceProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  const today = todayIst(useNow());
  const cancel = useRecordAction({
    send: ({ id }: SalesInvoice, question) => cancelInvoice(api, id, question),
    onDone(cancelled) {
      show(t('invoices.detail.cancelledSnack', { number: cancelled.number }));
      onCancelled(cancelled);
    },
    onRefused,
  });
  // The state of the bill and the user's right must both allow it. If either doesn't, the whole
  // card is left out, whereas `disabled` only blocks its button.
  const canCancel = mayCancel(invoice, today) && can('sales.cancel');
  // The sum is named only when units have come back and the amount due is known. The check is
  // against undefined, so a due amount of 0 is still written out.
  const message =
    unitsBack(invoice) > 0 && invoice.dueOnCancelling !== undefined
      ? t('invoices.detail.cancelRestMessage', { amount: formatInr(invoice.dueOnCancelling) })
      : t('invoices.detail.cancelMessage');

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
        message={message}
        confirmLabel={t('invoices.detail.cancelInvoice')}
        cancelLabel={t('invoices.detail.keep')}
        reason={{ label: t('invoices.detail.reason'), ...cancel.reason }}
      />
    </>
  );
}
