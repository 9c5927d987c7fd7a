import type { Toaster } from '@/components/feedback/useSnackbar';
import { createStore } from '@/data/useStore';
import type { ScanCartItem } from '@/devices/scanning/scanCart';
import type { Product } from '@/features/catalog/products/product';
import type { Customer } from '@/features/customers/customer';
import { t } from '@/i18n/translate';
import { announce } from '@/platform/accessibility';
import { newId } from '@/platform/newId';

import { NOTHING_SOLD, type Bill, type BillPrescription } from '../bill/bill';
import {
  checkedLines,
  newLine,
  packLineOf,
  quantityPlus,
  withScanned,
  type BillLine,
} from '../bill/billLine';
import { billOf, type BillChange, type OpenBillsStore } from '../bill/openBills';
import type { AddedLine } from '../lineReview/orderedQuantity';

/**
 * Puts things on bills and takes them off. What may come late names the bill that was on screen when it was
 * asked for; the rest is about the one that is on screen now.
 */
export function createBillEdits(bills: OpenBillsStore, toast: Toaster['show']) {
  /** By line key, how often its product was added once more. */
  const raises = createStore<Readonly<Record<string, number>>>({});
  /** The key of a bill that may be saved and would be emptied, until the cashier has said whether that is meant. */
  const emptying = createStore<string | null>(null);

  /** Only for the bill that is still on screen, nobody would see another one change, and while the undoing fits it. */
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

    /** A pack that was named by its barcode joins only packs of its own kind. */
    addProduct(key: string, product: Product, packId?: string): void {
      const bill = billOf(bills.get(), key);
      // On a slow connection the bill may be sold before the product is there. The customer has it in hand.
      if (!bill || !product.isActive) {
        const { name } = product;
        toast(
          bill
            ? t('billing.counter.scanSkipped', { names: name })
            : t('billing.counter.cameTooLate', { name }),
          { tone: 'error' },
        );
        return;
      }
      const line = packLineOf(bill.lines, product, packId);
      if (!line) {
        bills.change(key, ({ lines }) => ({ lines: [...lines, newLine(product, packId)] }));
        return;
      }
      const quantity = quantityPlus(line.quantity, 1);
      bills.change(key, ({ lines }) => ({ lines: withLine(lines, line.key, { quantity }) }));
      raises.set({ ...raises.get(), [line.key]: (raises.get()[line.key] ?? 0) + 1 });
      announce(t('billing.counter.addedQuantityA11y', { name: product.name, quantity }));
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
      bills.change(key, ({ lines }) => ({ lines: [...lines, ...checkedLines(items)] }));
      const isAllRead = items.every(({ source }) => source === 'Prescription');
      const count = items.length;
      report(t(isAllRead ? 'billing.counter.addedFromRx' : 'billing.counter.addedByVoice', { count }));
    },

    setCustomer(key: string, customer: Customer): void {
      bills.change(key, () => ({ customer }));
    },

    /** Takes what was read from a prescription; the rest stays as it was typed. */
    prefillPrescription(key: string, read: Partial<BillPrescription>): void {
      bills.change(key, ({ prescription }) => ({ prescription: { ...prescription, ...read } }));
      report(t('billing.counter.rxPrefilled'));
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
      if (lines.length === 1 && mayBeSaved(shown)) return emptying.set(shown.key);
      bills.changeShown(() => ({ lines: lines.filter((other) => other !== line) }));
      offerUndo(t('billing.counter.removed', { name: line.product.name }), ({ lines: left }) => ({
        lines: left.some(({ key }) => key === lineKey)
          ? left
          : [...left.slice(0, position), line, ...left.slice(position)],
      }));
    },

    clearWithUndo({ isMeant = false } = {}): void {
      const before = bills.get().shown;
      if (mayBeSaved(before) && !isMeant) return emptying.set(before.key);
      // What comes next is another sale. Under the key of one that was sent, the server would take the same goods for
      // that one, and not sell them.
      bills.changeShown(() => ({ ...NOTHING_SOLD, ...(before.unanswered && { key: newId() }) }));
      // It would take the next customer's medicine off the bill again.
      offerUndo(
        t('billing.counter.cleared'),
        () => before,
        ({ lines }) => lines.length === 0,
      );
    },
  };
}

function mayBeSaved({ unanswered, isDoubtful }: Bill): boolean {
  return Boolean(unanswered) || Boolean(isDoubtful);
}

function withLine(lines: Bill['lines'], lineKey: string, patch: Partial<BillLine>): Bill['lines'] {
  return lines.map((line) => (line.key === lineKey ? { ...line, ...patch } : line));
}
