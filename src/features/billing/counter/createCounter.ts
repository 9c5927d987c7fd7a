import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import type { Toaster } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/useStore';
import { fetchSubstitutes } from '@/features/substitutes/candidates/substitute';
import { t } from '@/i18n/translate';
import type { FocusTarget } from '@/platform/accessibility';

import { createBillEdits } from './createBillEdits';
import { createSubstituteOffers } from './createSubstituteOffers';
import { isBlank } from '../bill/bill';
import {
  createOpenBills,
  holdBill,
  isFull,
  MOST_BILLS,
  newBill,
  nextNumber,
  showBill,
} from '../bill/openBills';
import { repeatInvoice } from '../bill/repeatInvoice';
import { createTill } from '../payment/createTill';
import { createQuoteLoop, isCurrent } from '../quote/createQuoteLoop';
import { quoteSale } from '../quote/saleQuote';

interface CounterOptions {
  api: ApiClient;
  branchId: string;
  toast: Toaster['show'];
}

/** The counter without its screen: the open bills, the price of the one on screen, and all that is done to them. */
export function createCounter({ api, branchId, toast }: CounterOptions) {
  const bills = createOpenBills();
  const quote = createQuoteLoop({ branchId, ask: (sale) => quoteSale(api, sale) });
  const till = createTill({ api, bills, quote, toast });

  let followed = bills.get().shown;
  const priceShown = () => {
    followed = bills.get().shown;
    quote.follow(followed);
  };
  bills.subscribe(() => {
    const { number, lines, unanswered } = bills.get().shown;
    const isTyping =
      number === followed.number &&
      lines.length === followed.lines.length &&
      unanswered === followed.unanswered;
    // What is typed comes on screen first.
    if (isTyping) requestAnimationFrame(() => setTimeout(priceShown));
    else priceShown();
  });

  function hasRoom(): boolean {
    if (!isFull(bills.get())) return true;
    toast(t('billing.bills.full', { max: MOST_BILLS }), { tone: 'error' });
    return false;
  }

  return {
    bills,
    quote,
    ...createBillEdits(bills, toast),
    ...till,
    substitutes: createSubstituteOffers((productId) => fetchSubstitutes(api, productId, branchId)),
    /** The line whose product the cashier wants to replace, and the button that said so. */
    replacing: createStore<{ lineKey: string | null; opener?: FocusTarget }>({ lineKey: null }),

    /** Opens the payment, but only at the price that is on screen. */
    takePayment(): void {
      priceShown();
      if (bills.get().shown.unanswered) return;
      if (isCurrent(quote.get()) && !quote.get().isPricing) till.paying.set(true);
    },

    switchBill(number: number): void {
      const held = bills.get().held.find((bill) => bill.number === number);
      if (held) bills.set(showBill(bills.get(), held));
    },

    /** The next customer; this one waits. */
    newBill(): void {
      if (hasRoom()) bills.set(showBill(bills.get(), newBill(nextNumber(bills.get()))));
    },

    /** Bills a past sale again. Under a payment nothing moves: the new bill then waits among the others. */
    async repeatInvoice(invoiceId: string): Promise<void> {
      try {
        const { number, customer, lines, skipped } = await repeatInvoice(api, invoiceId);
        const { shown } = bills.get();
        const takesOver = isBlank(shown);
        if (!takesOver && !hasRoom()) return;
        const bill = { ...newBill(takesOver ? shown.number : nextNumber(bills.get())), customer, lines };
        bills.set(till.paying.get() ? holdBill(bills.get(), bill) : showBill(bills.get(), bill));
        const names = skipped.join(', ');
        toast(t(names ? 'billing.counter.repeatedSkipped' : 'billing.counter.repeated', { number, names }));
      } catch (error) {
        toast(formMessage(error as Error) || t('billing.counter.repeatFailed'), { tone: 'error' });
      }
    },
  };
}

export type Counter = ReturnType<typeof createCounter>;
