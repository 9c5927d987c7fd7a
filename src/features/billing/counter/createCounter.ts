import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import type { ToastOptions } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/createStore';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { Product } from '@/features/catalog/products/product';
import type { Customer } from '@/features/customers/customer';
import { t } from '@/i18n/translate';
import { announce } from '@/platform/accessibility';

import { checkedLines, packLineOf, withScanned } from '../bill/addedLines';
import { isBlank, newBill, NOTHING_SOLD, type Bill } from '../bill/bill';
import { newLine, type BillLine } from '../bill/billLine';
import {
  billOf,
  changeBill,
  closeBill,
  holdBill,
  isFull,
  MOST_BILLS,
  nextNumber,
  showBill,
  startBills,
} from '../bill/openBills';
import { quantityPlus } from '../bill/quantityPlus';
import { repeatInvoice } from '../bill/repeatInvoice';
import { createQuoteLoop, isCurrent } from '../quote/createQuoteLoop';
import { quoteSale } from '../quote/saleQuote';
import type { AddedLine } from '../voiceOrder/lineDraft';

interface CounterOptions {
  api: ApiClient;
  branchId: string;
  toast: (message: string, options?: ToastOptions) => void;
}

/**
 * The counter without its screen: the open bills, the price of the one on screen, and all that a cashier does
 * to them. What takes a while names its bill by key, and changes nothing once that bill is gone.
 */
export function createCounter({ api, branchId, toast }: CounterOptions) {
  const bills = createStore(startBills());
  const quote = createQuoteLoop({ branchId, ask: (sale) => quoteSale(api, sale) });
  /** By line key, how often its product was added once more. */
  const raises = createStore<Readonly<Record<string, number>>>({});
  const paying = createStore(false);
  let priced = bills.get().shown;
  const followBill = () => {
    priced = bills.get().shown;
    quote.follow(priced);
  };
  bills.subscribe(() => {
    const { number, lines } = bills.get().shown;
    const isTyping = number === priced.number && lines.length === priced.lines.length;
    // What is typed comes on screen first.
    if (isTyping) setTimeout(followBill);
    else followBill();
  });

  const change = (key: string, changed: (bill: Bill) => Partial<Bill>) =>
    bills.set(changeBill(bills.get(), key, changed));
  const changeShown = (changed: (bill: Bill) => Partial<Bill>) => change(bills.get().shown.key, changed);

  /** The undo is offered for the bill on screen only: nobody would see it change another one. */
  function offerUndo(message: string, undo: (bill: Bill) => Partial<Bill>): void {
    const { key } = bills.get().shown;
    toast(message, {
      actionLabel: t('billing.counter.undo'),
      onAction: () => bills.get().shown.key === key && change(key, undo),
    });
  }

  function report(...messages: (string | false)[]): void {
    const message = messages.filter(Boolean).join(' ');
    if (!message) return;
    toast(message);
    announce(message);
  }

  function open(bill: Bill): void {
    bills.set(showBill(bills.get(), bill));
  }

  function hasRoom(): boolean {
    if (!isFull(bills.get())) return true;
    toast(t('billing.bills.full', { max: MOST_BILLS }), { tone: 'error' });
    return false;
  }

  return {
    bills,
    quote,
    raises,

    changeBill: changeShown,

    changeLine(lineKey: string, patch: Partial<BillLine>): void {
      changeShown(({ lines }) => ({ lines: withLine(lines, lineKey, patch) }));
    },

    addProduct(key: string, product: Product): void {
      const line = packLineOf(billOf(bills.get(), key)?.lines ?? [], product);
      if (!line) {
        change(key, ({ lines }) => ({ lines: [...lines, newLine(product)] }));
        return;
      }
      const quantity = quantityPlus(line.quantity, 1);
      change(key, ({ lines }) => ({ lines: withLine(lines, line.key, { quantity }) }));
      raises.set({ ...raises.get(), [line.key]: (raises.get()[line.key] ?? 0) + 1 });
      announce(t('billing.counter.addedQuantityA11y', { name: product.name, quantity }));
    },

    addScanned(key: string, items: ScanCartItem[], skipped: string[] = []): void {
      change(key, ({ lines }) => ({ lines: withScanned(lines, items) }));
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
      change(key, ({ lines }) => ({ lines: [...lines, ...checkedLines(items)] }));
      const isAllRead = items.every(({ source }) => source === 'Prescription');
      const count = items.length;
      report(t(isAllRead ? 'billing.counter.addedFromRx' : 'billing.counter.addedByVoice', { count }));
    },

    removeLine(lineKey: string): void {
      const { lines } = bills.get().shown;
      const position = lines.findIndex(({ key }) => key === lineKey);
      const line = lines[position];
      if (!line) return;
      changeShown(() => ({ lines: lines.filter((other) => other !== line) }));
      offerUndo(t('billing.counter.removed', { name: line.product.name }), ({ lines: left }) => ({
        lines: left.some(({ key }) => key === lineKey)
          ? left
          : [...left.slice(0, position), line, ...left.slice(position)],
      }));
    },

    clearWithUndo(): void {
      const { lines, customer, prescription, delivery, priceAt } = bills.get().shown;
      changeShown(() => NOTHING_SOLD);
      offerUndo(t('billing.counter.cleared'), () => ({ lines, customer, prescription, delivery, priceAt }));
    },

    switchBill(number: number): void {
      const held = bills.get().held.find((bill) => bill.number === number);
      if (held) open(held);
    },

    newBill(): void {
      if (hasRoom()) open(newBill(nextNumber(bills.get())));
    },

    /** Bills a past sale again. Under a payment nothing moves: the new bill then waits among the others. */
    async repeatInvoice(invoiceId: string): Promise<void> {
      try {
        const { number, customer, lines, skipped } = await repeatInvoice(api, invoiceId);
        const { shown } = bills.get();
        const takesOver = isBlank(shown);
        if (!takesOver && !hasRoom()) return;
        const bill = { ...newBill(takesOver ? shown.number : nextNumber(bills.get())), customer, lines };
        bills.set(paying.get() ? holdBill(bills.get(), bill) : showBill(bills.get(), bill));
        const names = skipped.join(', ');
        toast(t(names ? 'billing.counter.repeatedSkipped' : 'billing.counter.repeated', { number, names }));
      } catch (error) {
        toast(formMessage(error as Error) || t('billing.counter.repeatFailed'), { tone: 'error' });
      }
    },

    setCustomer: (key: string, customer: Customer) => change(key, () => ({ customer })),

    /** The key under which the bill on screen is posted. A new one goes on naming the same bill. */
    key: {
      get current() {
        return bills.get().shown.key;
      },
      set current(key: string) {
        changeShown(() => ({ key }));
      },
    },

    /** Whether a payment is being taken for the bill on screen. */
    paying,

    /** Only at the price that is on screen. */
    takePayment(): void {
      followBill();
      if (isCurrent(quote.get()) && !quote.get().isPricing) paying.set(true);
    },

    /** The bill has been sold. */
    closeSale(key: string): void {
      paying.set(false);
      bills.set(closeBill(bills.get(), key));
    },
  };
}

export type Counter = ReturnType<typeof createCounter>;

function withLine(lines: Bill['lines'], lineKey: string, patch: Partial<BillLine>): Bill['lines'] {
  return lines.map((line) => (line.key === lineKey ? { ...line, ...patch } : line));
}
