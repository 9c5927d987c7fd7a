import { ApiError, isSettledBy, isToBeLookedUp, isUnanswered } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import { maySendAgain } from '@/api/sentAgain';
import type { Toaster } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/useStore';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { timeNow } from '@/format/clock';
import { t } from '@/i18n/translate';
import { hasScreen, openScreen } from '@/navigation/openScreen';
import { newId } from '@/platform/newId';

import type { Bill, BillLine } from '../bill/bill';
import { billOf, closeBill, type OpenBillsStore } from '../bill/openBills';
import { quantityPlus } from '../bill/quantity';
import type { PaidSale, SentSale } from '../bill/saleRequest';
import type { QuoteLoop } from '../quote/createQuoteLoop';

/** How the attempt to save a sale ended, with what the cashier has to know when it isn't saved. */
export type SaleOutcome =
  | { end: 'saved'; invoice: SalesInvoice }
  | { end: 'refused'; message: string }
  /** The server wants another amount than the cashier saw. */
  | { end: 'totalChanged'; message: string }
  /** The server can't say any more what became of the sale: the cashier has to look among the invoices. */
  | { end: 'doubtful'; message: string }
  /** No answer has come, so it may be saved. */
  | { end: 'unknown'; message: string };

interface TillOptions {
  api: ApiClient;
  bills: OpenBillsStore;
  quote: Pick<QuoteLoop, 'askAgain'>;
  toast: Toaster['show'];
}

/**
 * Takes the payment for the bill on screen and sends the sale, so that no bill is sold twice, also when an
 * answer is lost.
 */
export function createTill({ api, bills, quote, toast }: TillOptions) {
  /** Whether a payment is being taken for the bill on screen. */
  const paying = createStore(false);
  /** The invoice that the customer wants on paper or by chat. */
  const handover = createStore<SalesInvoice | null>(null);

  function closeSold(key: string, sold: Bill['lines'], invoice: SalesInvoice): void {
    // A sale that is sent again may be answered while the next customer pays.
    if (bills.get().shown.key === key) paying.set(false);
    const unsold = linesSince(sold, billOf(bills.get(), key)?.lines ?? []);
    if (unsold.length === 0) bills.set(closeBill(bills.get(), key));
    else
      bills.change(key, () => ({
        key: newId(),
        unanswered: null,
        isDoubtful: false,
        delivery: null,
        lines: unsold,
      }));
    const said = t('billing.counter.invoiceSaved', { number: invoice.number });
    toast(said, {
      tone: 'success',
      actionLabel: t('billing.counter.printShare'),
      onAction: () => handover.set(invoice),
      ...(hasScreen('InvoiceDetail') && {
        secondaryLabel: t('billing.counter.openInvoice'),
        onSecondary: () => {
          openScreen('InvoiceDetail', { id: invoice.id, justSaved: true });
          // On the invoice's page a longer toast would cover the invoice.
          toast(said, { tone: 'success', duration: 1000 });
        },
      }),
    });
  }

  return {
    paying,
    handover,

    /**
     * Unless the sale is saved, the bill stays as it is. A sale that nobody has answered is sent again just as it was,
     * whatever has become of its bill since: under its key it can be saved only once.
     */
    async sell(sale: PaidSale): Promise<SaleOutcome> {
      const { key, lines, unanswered } = bills.get().shown;
      const { madeOf = lines, sentAt = timeNow(), ...sent }: SentSale = unanswered ?? sale;
      bills.change(key, () => ({ unanswered: { ...sent, madeOf, sentAt } }));
      const outcome = maySendAgain(sentAt)
        ? await saveSale(api, sent, key, Boolean(unanswered))
        : maybeSaved();
      if (outcome.end === 'saved') closeSold(key, madeOf, outcome.invoice);
      else if (outcome.end === 'doubtful')
        bills.change(key, () => ({ unanswered: null, key: newId(), isDoubtful: true }));
      else if (outcome.end !== 'unknown') bills.change(key, () => ({ unanswered: null }));
      // The new price says which line has changed, or can't be sold any more.
      if (outcome.end === 'totalChanged' || outcome.end === 'refused') void quote.askAgain();
      return outcome;
    },
  };
}

/** What has come on a bill after it was sent: it isn't sold yet. */
function linesSince(sent: Bill['lines'], now: Bill['lines']): BillLine[] {
  return now.flatMap((line) => {
    const before = sent.find(({ key }) => key === line.key);
    if (!before) return line;
    const [each, eachBefore] = [unitsEach(line), unitsEach(before)];
    const units = Number(
      quantityPlus('', Number(line.quantity) * each - Number(before.quantity) * eachBefore),
    );
    if (!(units > 0)) return [];
    // What is left of a strip is sold loose.
    return each === eachBefore || Number.isInteger(units / each)
      ? { ...line, quantity: quantityPlus('', units / each) }
      : { ...line, mode: 'loose', quantity: String(units) };
  });
}

function unitsEach({ product, mode, packId }: BillLine): number {
  const pack = mode === 'pack' && product.packs.find(({ id }) => id === packId);
  return pack ? pack.unitsPerPack : 1;
}

async function saveSale(api: ApiClient, sale: PaidSale, key: string, wasSent: boolean): Promise<SaleOutcome> {
  try {
    const invoice = await api.post<SalesInvoice>('/api/v1/sales/invoices', sale, { idempotencyKey: key });
    return { end: 'saved', invoice };
  } catch (error) {
    return failedSale(error as Error, wasSent);
  }
}

function maybeSaved(): SaleOutcome {
  return { end: 'doubtful', message: t('billing.payment.maybeSaved') };
}

function failedSale(error: Error, wasSent: boolean): SaleOutcome {
  if (isToBeLookedUp(error)) return maybeSaved();
  const { code } = error instanceof ApiError ? error : new ApiError({});
  const message = formMessage(error) ?? '';
  switch (code) {
    case 'sales.total_changed':
      return { end: 'totalChanged', message };
    case 'sales.pharmacist_confirmation_required':
      return { end: 'refused', message: t('billing.payment.askPharmacist', { message }) };
    default: {
      const isUnknown = wasSent ? !isSettledBy(error) : isUnanswered(error);
      return { end: isUnknown ? 'unknown' : 'refused', message };
    }
  }
}
