import { isRefusal } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import type { Toaster } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/useStore';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { Product } from '@/features/catalog/products/product';
import type { Customer } from '@/features/customers/customer';
import { fetchSubstitutes } from '@/features/substitutes/candidates/substitute';
import { t } from '@/i18n/translate';
import { announce, type FocusTarget } from '@/platform/accessibility';
import { newId } from '@/platform/newId';

import { createSubstituteOffers } from './createSubstituteOffers';
import { withChecked, withProduct, withScanned } from '../bill/addToBill';
import { isBlank, isPerhapsSaved, NOTHING_SOLD, type Bill, type BillLine } from '../bill/bill';
import {
  billOf,
  createOpenBills,
  holdBill,
  isFull,
  MOST_BILLS,
  newBill,
  nextNumber,
  showBill,
  type BillChange,
  type OpenBillsStore,
} from '../bill/openBills';
import { isPrescriptionReady, needsPrescription } from '../bill/prescriptionNeeds';
import { refreshCustomer, refreshProducts } from '../bill/refreshBill';
import { repeatInvoice } from '../bill/repeatInvoice';
import type { AddedLine } from '../lineReview/orderedQuantity';
import { createTill } from '../payment/createTill';
import { isAnotherPrescription, withPrefill, type CardPrefill } from '../prescription/prescriptionDetails';
import { createQuoteLoop, isCurrent } from '../quote/createQuoteLoop';
import { shortagesIn } from '../quote/refusalTexts';
import { quoteSale } from '../quote/saleQuote';

interface CounterOptions {
  api: ApiClient;
  branchId: string;
  toast: Toaster['show'];
}

/** The counter without its screen: the open bills, the price of the one on screen, and all that is done to them. */
export function createCounter({ api, branchId, toast }: CounterOptions) {
  const bills = createOpenBills();
  const quote = createQuoteLoop({
    branchId,
    ask: (sale) =>
      quoteSale(api, sale).catch((error: Error) => {
        // A product may have changed since it came on the bill, which then has to ask for more.
        if (isRefusal(error) && shortagesIn(error).length === 0) void refreshProducts(api, bills);
        throw error;
      }),
  });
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

  bills.subscribe(() => {
    if (!till.paying.get() || isPrescriptionReady(bills.get().shown)) return;
    // A medicine needs a prescription by now. Its payment begins anew once that is typed, and not in the middle of it.
    till.paying.set(false);
    toast(t('errors.sales.prescription_required'), { tone: 'error' });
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

    refreshCustomer: () => void refreshCustomer(api, bills),
    refreshProducts: () => void refreshProducts(api, bills),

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

    /** Opens a bill for the next customer; the one on screen waits. */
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

/**
 * All changes of bills. Those that may come late name the bill that was on screen when they were asked for;
 * the others are about the one on screen now.
 */
export function createBillEdits(bills: OpenBillsStore, toast: Toaster['show']) {
  /** By line key, how often its product was added once more. */
  const raises = createStore<Readonly<Record<string, number>>>({});
  /** The key of a bill that may be saved and would be emptied, until the cashier has said whether that is meant. */
  const emptying = createStore<string | null>(null);

  /**
   * Offers to undo a change, but only while its bill is on screen, as nobody would see another one change, and while
   * `fits` allows it.
   */
  function offerUndo(message: string, undo: BillChange, fits = (_: Bill) => true): void {
    const { key } = bills.get().shown;
    const isOpen = () => bills.get().shown.key === key && fits(bills.get().shown);
    const withdraw = toast(message, {
      actionLabel: t('billing.counter.undo'),
      onAction: () => isOpen() && bills.change(key, undo),
    });
    const stop = bills.subscribe(() => {
      if (isOpen()) return;
      stop();
      withdraw();
    });
  }

  function report(...messages: (string | false)[]): void {
    const message = messages.filter(Boolean).join(' ');
    if (!message) return;
    toast(message);
    announce(message);
  }

  return {
    raises,
    emptying,

    /** Whether the product is on the bill now; if not, the cashier has been told. */
    addProduct(key: string, product: Product, packId?: string): boolean {
      const bill = billOf(bills.get(), key);
      // On a slow connection the bill may be sold before the product is there. The customer has it in hand, so the
      // cashier must hear of it.
      if (!bill || !product.isActive) {
        const { name } = product;
        toast(
          bill
            ? t('billing.counter.scanSkipped', { names: name })
            : t('billing.counter.cameTooLate', { name }),
          { tone: 'error' },
        );
        return false;
      }
      const { lines, raised } = withProduct(bill.lines, product, packId);
      bills.change(key, () => ({ lines }));
      if (!raised) return true;
      raises.set({ ...raises.get(), [raised.key]: (raises.get()[raised.key] ?? 0) + 1 });
      const { quantity } = raised;
      announce(t('billing.counter.addedQuantityA11y', { name: product.name, quantity }));
      return true;
    },

    addScanned(key: string, items: ScanCartItem[], skipped: string[] = []): void {
      bills.change(key, ({ lines }) => ({ lines: withScanned(lines, items) }));
      const count = items.reduce((sum, { quantity }) => sum + quantity, 0);
      report(
        items.length > 0 &&
          t('billing.counter.scanAdded', {
            products: t('billing.counter.products', { count: items.length }),
            units: t('billing.counter.units', { count }),
          }),
        skipped.length > 0 && t('billing.counter.scanSkipped', { names: skipped.join(', ') }),
      );
    },

    /** Takes what was heard or read, once somebody has checked it. */
    addLines(key: string, items: AddedLine[]): void {
      if (items.length === 0) return;
      bills.change(key, ({ lines }) => ({ lines: withChecked(lines, items) }));
      const isAllRead = items.every(({ source }) => source === 'Prescription');
      const count = items.length;
      report(t(isAllRead ? 'billing.counter.addedFromRx' : 'billing.counter.addedByVoice', { count }));
    },

    setCustomer(key: string, customer: Customer): void {
      bills.change(key, () => ({ customer }));
    },

    /** Takes what was read from a prescription; the rest stays as it was typed. */
    prefillPrescription(key: string, read: CardPrefill): void {
      const bill = billOf(bills.get(), key);
      if (!bill) return;
      bills.change(key, ({ prescription }) => ({ prescription: withPrefill(prescription, read) }));
      const isSecond = needsPrescription(bill) && isAnotherPrescription(bill.prescription, read);
      report(t('billing.counter.rxPrefilled'), isSecond && t('billing.counter.rxSecond'));
    },

    changeLine(lineKey: string, patch: Partial<BillLine>): void {
      bills.changeShown(({ lines }) => ({ lines: withLine(lines, lineKey, patch) }));
    },

    removeLine(lineKey: string): void {
      const { shown } = bills.get();
      const { lines } = shown;
      const position = lines.findIndex(({ key }) => key === lineKey);
      const line = lines[position];
      if (!line) return;
      if (lines.length === 1 && isPerhapsSaved(shown)) return emptying.set(shown.key);
      bills.changeShown(() => ({ lines: lines.filter((other) => other !== line) }));
      offerUndo(t('billing.counter.removed', { name: line.product.name }), ({ lines: left }) => ({
        lines: left.some(({ key }) => key === lineKey)
          ? left
          : [...left.slice(0, position), line, ...left.slice(position)],
      }));
    },

    clearWithUndo({ isMeant = false } = {}): void {
      const before = bills.get().shown;
      if (isPerhapsSaved(before) && !isMeant) return emptying.set(before.key);
      // What comes next is another sale. Under the key of one that was sent, the server would take the same goods for
      // that one, and not sell them.
      bills.changeShown(() => ({ ...NOTHING_SOLD, ...(before.unanswered && { key: newId() }) }));
      // Only while the bill is empty: else the undoing would take the next customer's medicine off it.
      offerUndo(
        t('billing.counter.cleared'),
        () => before,
        ({ lines }) => lines.length === 0,
      );
    },
  };
}

function withLine(lines: Bill['lines'], lineKey: string, patch: Partial<BillLine>): Bill['lines'] {
  return lines.map((line) => (line.key === lineKey ? { ...line, ...patch } : line));
}
