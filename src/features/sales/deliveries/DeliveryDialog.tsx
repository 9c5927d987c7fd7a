/*
 * Arranges a home delivery for one bill. The outer component keeps what was typed, while an inner
 * one is made anew for each opening and holds what belongs to that attempt, such as errors. The
 * inner one looks up open deliveries to see whether the bill can still be delivered, and shows
 * either the reason against it or the form. Confirming turns the typed text into a request, sends
 * it under a key and, once a delivery is known to exist, resets the form and passes the delivery
 * on.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { doneAfterAll } from '@/data/outcomeOf';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useSavedOnce } from '@/data/useSavedOnce';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { REPLACED_BY_TYPING } from '@/platform/controls';
import { useAuth } from '@/session/useAuth';

import {
  createDelivery,
  deliveryRequest,
  fetchOpenDeliveries,
  newDelivery,
  whyNotDeliver,
  type HomeDelivery,
  type TypedDelivery,
} from './homeDelivery';
import type { SalesInvoice } from '../invoices/salesInvoice';

interface DeliveryDialogProps {
  invoice: SalesInvoice;
  visible: boolean;
  onDismiss: () => void;
  /**
   * Gets the delivery as the server knows it, after the typed text has been reset.
   */
  onCreated: (delivery: HomeDelivery) => void;
}

/**
 * Gives the helper below its allowed names and tells which fields can show a fault from the
 * server.
 */
const FIELDS = ['address', 'phone', 'deliveredBy', 'collectAmount'] as const;

/**
 * Arranges the home delivery of a bill. What was typed is still there at the next opening, until it has been
 * sent.
 */
export function DeliveryDialog(dialog: DeliveryDialogProps) {
  // Must live out here: the key below remounts the inner component at each opening, and its own
  // state is lost with it. The starting values are taken from the bill only once, at mounting.
  const [typed, setTyped] = useState(() => newDelivery(dialog.invoice));
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} typed={typed} onType={setTyped} />;
}

interface OneOpeningProps extends DeliveryDialogProps {
  typed: TypedDelivery;
  onType: (typed: TypedDelivery) => void;
}

function OneOpening({ invoice, visible, onDismiss, onCreated, typed, onType }: OneOpeningProps) {
  const t = useT();
  const { api } = useAuth();
  // Tied to the bill's id, so that attempts for different bills are kept apart.
  const { run, busy, error } = useSavedOnce(t('invoices.deliveries.maybeSaved'), `delivery ${invoice.id}`);
  // Keeps an amount that is still being typed from being marked as wrong before the first attempt
  // to send.
  const [hasTried, setHasTried] = useState(false);
  const { field } = useFieldFaults(error, FIELDS);
  // Loaded only while the dialog is visible.
  const openDeliveries = useOptionalQuery(() => fetchOpenDeliveries(api), [], { enabled: visible });
  // Stays undefined or false until the list is there, so a slow or failed lookup does not block
  // the form.
  const isUnderWay =
    !openDeliveries.switching &&
    openDeliveries.data?.some(({ invoiceNumber }) => invoiceNumber === invoice.number);
  // No refusal while sending: the new delivery may already be in the open list, and the form would
  // give way to a message about the very delivery being created.
  const refusal = busy ? undefined : whyNotDeliver(invoice, isUnderWay ?? false);

  // Worked out on each render from the current text. Without a valid request, confirming sends
  // nothing and the amount is marked instead.
  const delivery = deliveryRequest(invoice, typed);
  const isAmountWrong = hasTried && !delivery;
  const collectLabel = t('invoices.deliveries.collectLabel');

  // Common props of a text field. Value and handler come after the spread, so they win over
  // anything of the same name from it.
  const text = (name: (typeof FIELDS)[number], next?: (typeof FIELDS)[number]) => ({
    ...field(name, next),
    value: typed[name],
    // Passes on the whole form with one field replaced, as the owner stores it as one object.
    onChangeText: (value: string) => onType({ ...typed, [name]: value }),
    testID: `delivery-${name}`,
  });

  const send = async () => {
    setHasTried(true);
    if (!delivery) return;
    // Recognises the delivery of this attempt in the open list by bill, address and amount. A
    // colleague's delivery of the same bill to another address does not count as this one. Phone
    // and person are not compared.
    const isThis = (known: HomeDelivery) =>
      known.invoiceNumber === invoice.number &&
      known.address === delivery.address &&
      known.collectAmount === delivery.collectAmount;
    // The key goes with the request, and the second function looks for the delivery among the open
    // ones when sending did not give a clear result.
    const created = await run((key) =>
      doneAfterAll(
        () => createDelivery(api, delivery, key),
        async () => (await fetchOpenDeliveries(api)).find(isThis),
      ),
    );
    // Perhaps somebody else has arranged the delivery. The fresh list lets the dialog give that as
    // the reason; the typed text is kept.
    if (!created) return openDeliveries.reload();
    // Only after success, so the next opening starts from the bill again.
    onType(newDelivery(invoice));
    onCreated(created);
  };

  // With a refusal the dialog is just a message to close: no form and no way to confirm. In the
  // form, the dialog's own fault for the amount takes precedence over one the server reported.
  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('invoices.deliveries.newTitle', { number: invoice.number })}
      message={refusal && t(`errors.${refusal}`, { number: invoice.number })}
      confirmLabel={t('invoices.deliveries.confirm')}
      cancelLabel={refusal && t('common.actions.close')}
      loading={busy}
      onConfirm={refusal ? undefined : () => void send()}
      onDismiss={onDismiss}
      testID="delivery-dialog"
    >
      {!refusal && (
        <>
          <AppTextInput {...text('address')} multiline label={t('invoices.deliveries.address')} />
          <AppTextInput
            {...text('phone', 'deliveredBy')}
            label={t('invoices.deliveries.phone')}
            keyboardType="phone-pad"
          />
          <AppTextInput
            {...text('deliveredBy', 'collectAmount')}
            label={t('invoices.deliveries.person')}
            autoCapitalize="words"
          />
          <AppTextInput
            {...text('collectAmount')}
            {...REPLACED_BY_TYPING}
            label={collectLabel}
            prefix="₹"
            keyboardType="decimal-pad"
            helper={t('invoices.deliveries.collectHelper')}
            error={
              isAmountWrong
                ? message('errors.validation.predicate', { propertyName: collectLabel })
                : field('collectAmount').error
            }
          />
          <FormError message={formMessage(error)} />
        </>
      )}
    </AppDialog>
  );
}
