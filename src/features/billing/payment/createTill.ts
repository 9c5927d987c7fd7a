import type { ApiClient } from '@/api/createApiClient';
import { newId } from '@/api/newId';
import type { Snackbar } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/createStore';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { t } from '@/i18n/translate';
import { hasScreen } from '@/navigation/hasScreen';
import { openScreen } from '@/navigation/openScreen';

import { isRefusal, postSale } from './postSale';
import { closeBill } from '../bill/openBills';
import type { PaidSale } from '../bill/saleRequest';
import type { OpenBillsStore } from '../counter/createOpenBills';

/** Sells the bill on screen, once. */
export function createTill(api: ApiClient, bills: OpenBillsStore, toast: Snackbar['show']) {
  /** Whether a payment is being taken for the bill on screen. */
  const paying = createStore(false);
  /** The invoice that the customer wants on paper or by chat. */
  const handover = createStore<SalesInvoice | null>(null);

  return {
    paying,
    handover,

    /** Fails with what the cashier has to know; the bill then stays as it is. */
    async sell(sale: PaidSale): Promise<void> {
      const { key } = bills.get().shown;
      bills.change(key, () => ({ unanswered: sale }));
      let invoice: SalesInvoice;
      try {
        invoice = await postSale(api, sale, key);
      } catch (error) {
        // The key has gone into another sale, so the next one needs its own.
        const isUsed = isRefusal(error) && error.code === 'idempotency.key_reused';
        if (isRefusal(error))
          bills.change(key, () => ({ unanswered: null, ...(isUsed && { key: newId() }) }));
        throw error;
      }
      paying.set(false);
      bills.set(closeBill(bills.get(), key));
      toast(t('billing.counter.invoiceSaved', { number: invoice.number }), {
        tone: 'success',
        actionLabel: t('billing.counter.printShare'),
        onAction: () => handover.set(invoice),
        ...(hasScreen('InvoiceDetail') && {
          secondaryLabel: t('billing.counter.openInvoice'),
          onSecondary: () => openScreen('InvoiceDetail', { id: invoice.id, justSaved: true }),
        }),
      });
    },
  };
}
