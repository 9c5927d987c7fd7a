/*
 * Loads one sales invoice by id and shows it with its credit notes, payments and actions, either
 * as a routed screen or beside a list. The loaded invoice drives the rest: its returned units
 * decide whether credit notes are fetched, and the footer and both dialogs wait until it is there.
 * Footer buttons only raise flags or navigate, and the dialogs then do the work. Printing and
 * WhatsApp sharing share one action, so its busy state and error cover both. A cancelled bill is
 * swapped into the query's data and then announced through onChange.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { DrawnNext } from '@/components/layout/DrawnNext';
import { ListGroup } from '@/components/lists/ListGroup';
import { BillingPath } from '@/components/motion/BillingPath';
import { DataScreen } from '@/components/states/DataScreen';
import { useAction } from '@/data/useAction';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useScreenData } from '@/data/useScreenData';
import { printInvoice, type PrintChoice } from '@/devices/printing/printDocument';
import { PrintSizeDialog } from '@/devices/printing/PrintSizeDialog';
import { whatsAppInvoice } from '@/devices/sharing/whatsApp';
import { useT } from '@/i18n/useLanguage';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { CancelInvoice, InvoiceActions } from './InvoiceActions';
import { InvoiceHead, InvoiceItems, InvoiceTotals, JustSaved, Payments } from './InvoiceCards';
import { fetchInvoice, unitsBack, type SalesInvoice } from './salesInvoice';
import { fetchCreditNotesOf } from '../creditNotes/creditNote';
import { CreditNoteRow } from '../creditNotes/SalesReturnsScreen';
import { DeliveryDialog } from '../deliveries/DeliveryDialog';
import { PrescriptionPhotos } from '../prescriptionPhotos/PrescriptionPhotos';

/**
 * Only id and navigation are required. Without the optional props the page acts as a screen of its
 * own: no saved card, its number in the header, and nobody told of changes.
 */
interface InvoiceDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** The sale has just been made. */
  justSaved?: boolean;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/**
 * The route's params are spread first, so the navigation prop given after them wins over a param
 * of the same name.
 */
export function InvoiceDetailScreen({ navigation, route }: ScreenProps<'InvoiceDetail'>) {
  return (
    <BillingPath>
      <InvoiceDetail {...route.params} navigation={navigation} />
    </BillingPath>
  );
}

/** One bill with all that it carries, and what can be done with it. */
export function InvoiceDetail({
  id,
  navigation,
  justSaved = false,
  embedded = false,
  onChange,
}: InvoiceDetailProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // The id is the query's only dependency, so showing another bill in the same place loads that
  // one.
  const invoice = useScreenData(() => fetchInvoice(api, id), [id]);
  // Empty until the first load, which is why the code outside DataScreen's children guards every
  // use of it.
  const { data } = invoice;
  // The callback doesn't look at which bill was cancelled; it simply loads this one again, so a
  // cancellation made elsewhere shows up here too.
  useNotificationEffect(['invoice.cancelled'], () => void invoice.reload());
  // The number goes either to the header or into the head card, never to both: embedded turns this
  // off and InvoiceHead's withNumber on.
  useHeaderTitle(navigation, data?.number, !embedded);

  // Lines with 10 and 4 units returned give 14. While the bill is still loading this is 0, which
  // keeps the query below switched off.
  const returned = data ? unitsBack(data) : 0;
  // The returned units are a dependency because they grow with each credit note: when a reload
  // moves them from 10 to 14, the notes are fetched again, although the id is the same. A bill
  // without returns makes no request.
  const notes = useOptionalQuery(() => fetchCreditNotesOf(api, id), [id, returned], {
    enabled: returned > 0,
  });
  // Shared by print and WhatsApp. While either runs, the footer is told that it is busy and
  // cancelling is disabled; a failure of either shows in the one FormError above CancelInvoice.
  const handover = useAction();
  const [asksForSize, setAsksForSize] = useState(false);
  const [isSending, setIsSending] = useState(false);

  // Runs once a size is chosen in the dialog, not when the footer's print button is pressed.
  const print = (choice: PrintChoice) =>
    handover.run(async () => {
      // Only the outcome 'printed' is confirmed to the user. Any other outcome ends without a
      // message, whereas a thrown error goes to the shared action.
      const outcome = await printInvoice(api, id, choice, data?.number ?? '');
      if (outcome === 'printed') show(t('printing.printed'), { tone: 'success' });
    });
  // Takes the invoice that CancelInvoice hands over after cancelling. The list beside the page is
  // told as well, since it holds its own copy of the status. CancelInvoice's onLoaded sets the
  // data alone and leaves the list as it is.
  const putInPlace = (changed: SalesInvoice) => {
    invoice.setData(changed);
    onChange?.();
  };

  return (
    <>
      <DataScreen
        testID="invoice-detail"
        query={invoice}
        skeleton="detail"
        refreshable
        maxWidth="list"
        footer={
          data && (
            <InvoiceActions
              invoice={data}
              busy={handover.busy}
              onDeliver={() => setIsSending(true)}
              onTakeBack={() => navigation.navigate('SalesReturnForm', { invoiceId: id })}
              onPrint={() => setAsksForSize(true)}
            />
          )
        }
      >
        {(loaded) => (
          <>
            {justSaved && <JustSaved />}
            <InvoiceHead invoice={loaded} withNumber={embedded} />
            <PrescriptionPhotos invoice={loaded} onChange={() => void invoice.reload()} />
            <InvoiceItems invoice={loaded} />
            <DrawnNext>
              {notes.status === 'ready' && notes.data && notes.data.items.length > 0 && (
                <ListGroup title={t('invoices.detail.creditNotes')}>
                  {notes.data.items.map((note) => (
                    <CreditNoteRow
                      key={note.id}
                      note={note}
                      onOpen={(noteId) => navigation.navigate('SalesReturnDetail', { id: noteId })}
                    />
                  ))}
                </ListGroup>
              )}
              <InvoiceTotals invoice={loaded} />
              <Payments invoice={loaded} />
              <FormError message={formMessage(handover.error)} />
              <CancelInvoice
                invoice={loaded}
                disabled={handover.busy}
                onCancelled={putInPlace}
                onLoaded={invoice.setData}
              />
            </DrawnNext>
          </>
        )}
      </DataScreen>
      {data && (
        <>
          <PrintSizeDialog
            visible={asksForSize}
            onDismiss={() => setAsksForSize(false)}
            onChoose={(choice) => void print(choice)}
            onWhatsApp={() => void handover.run(() => whatsAppInvoice(api, data))}
          />
          <DeliveryDialog
            invoice={data}
            visible={isSending}
            onDismiss={() => setIsSending(false)}
            onCreated={({ invoiceNumber: number }) => {
              // The dialog is closed before the message is shown, so the link to the deliveries
              // isn't offered while the form is still open.
              setIsSending(false);
              show(t('invoices.deliveries.created', { number }), {
                tone: 'success',
                actionLabel: t('invoices.deliveries.openList'),
                onAction: () => navigation.navigate('Deliveries'),
              });
            }}
          />
        </>
      )}
    </>
  );
}
