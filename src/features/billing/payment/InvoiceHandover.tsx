/*
 * Keeps the print size dialog open for as long as the counter's handover store holds an invoice,
 * and sends the choice on to the printer or to WhatsApp. Dismissing the dialog sets the store to
 * null, which is also what hides it. An error from either way ends in a snackbar here and goes no
 * further.
 */
import { formMessage } from '@/api/formErrors';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useStore } from '@/data/useStore';
import { printInvoice, type PrintChoice } from '@/devices/printing/printDocument';
import { PrintSizeDialog } from '@/devices/printing/PrintSizeDialog';
import { whatsAppInvoice } from '@/devices/sharing/whatsApp';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { useCounter } from '../counter/useCounter';

/** Gives the customer their invoice, on paper or by chat. */
export function InvoiceHandover() {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { handover } = useCounter();
  const invoice = useStore(handover, (state) => state);

  /** The sale is saved whatever happens here. */
  const orSay = (failed: TextKey) => (error: Error) =>
    show(formMessage(error) || t(failed), { tone: 'error' });

  const print = async ({ id, number }: SalesInvoice, choice: PrintChoice) => {
    // Any outcome other than 'printed' passes without a message. A thrown error is not caught here
    // but by the catch where the choice is made.
    const outcome = await printInvoice(api, id, choice, number);
    if (outcome === 'printed') show(t('printing.printed'), { tone: 'success' });
  };

  return (
    <PrintSizeDialog
      visible={invoice !== null}
      onDismiss={() => handover.set(null)}
      onChoose={(choice) => invoice && print(invoice, choice).catch(orSay('billing.counter.shareFailed'))}
      onWhatsApp={() => invoice && whatsAppInvoice(api, invoice).catch(orSay('printing.whatsAppFailed'))}
      testID="billing-print-size"
    />
  );
}
