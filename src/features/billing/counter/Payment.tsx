import { useSnackbar } from '@/components';
import { useStore } from '@/data/useStore';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';

import { useCounter } from './useCounter';
import { PaymentDialog } from '../payment/PaymentDialog';

/** Takes the payment for the bill on screen, and hands the invoice over. */
export function Payment() {
  const t = useT();
  const { show } = useSnackbar();
  const { bills, quote, paying, key, closeSale } = useCounter();
  const isOpen = useStore(paying, (isPaying) => isPaying);
  const price = useStore(quote, (state) => state);
  const customer = useStore(bills, ({ shown }) => shown.customer);
  const billKey = useStore(bills, ({ shown }) => shown.key);

  const finish = (invoice: SalesInvoice) => {
    closeSale(billKey);
    show(t('billing.counter.invoiceSaved', { number: invoice.number }), {
      tone: 'success',
      actionLabel: t('billing.counter.openInvoice'),
      onAction: () => openScreen('InvoiceDetail', { id: invoice.id, justSaved: true }),
    });
  };

  if (!isOpen || !price.quote || !price.request) return null;
  return (
    <PaymentDialog
      sale={price.request}
      quote={price.quote}
      customer={customer}
      checking={price.isPricing}
      stockProblem={price.stockMessage}
      keyRef={key}
      onTotalChanged={() => void quote.askAgain()}
      onPosted={finish}
      onDismiss={() => paying.set(false)}
    />
  );
}
