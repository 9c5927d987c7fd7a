import { useState } from 'react';

import type { FormLines } from '@/components/forms/useFormLines';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';

import { blankLine, type ReceiptFormLine } from './receiptLine';
import { packIdOnBill } from '../billPhoto/linesFromBill';

interface Opened {
  /** Null while it is closed. */
  lineKey: string | null;
  /** The line was added for what is chosen now. */
  isNew: boolean;
  search: string;
}

/** What is typed first of a line that has its product. */
const FIRST_TYPED = 'batchNumber';

/** Puts a product of the catalogue on a line; `picker` belongs at the end of the form. */
export function useProductChoice(lines: FormLines<ReceiptFormLine>) {
  const [{ lineKey, isNew, search }, setOpened] = useState<Opened>({
    lineKey: null,
    isNew: false,
    search: '',
  });
  const close = () => setOpened({ lineKey: null, isNew: false, search });

  const pick = (product: Product, scannedPackId?: string) => {
    const line = lines.get().lines.find(({ key }) => key === lineKey);
    const packId = scannedPackId ?? packIdOnBill(product, line?.packOnBill);
    if (line) {
      lines.change(line.key, { product, packId, fromBill: null });
      lines.goTo(line.key, FIRST_TYPED);
    }
    close();
  };

  /** Where several products could be meant, the bill's own words find them. */
  const chooseFor = (key: string) => {
    const fromBill = lines.get().lines.find((line) => line.key === key)?.fromBill;
    setOpened({ lineKey: key, isNew: false, search: fromBill?.isUnclear ? fromBill.name : '' });
  };

  const addLine = () => {
    const line = blankLine();
    lines.add(line);
    setOpened({ lineKey: line.key, isNew: true, search: '' });
  };

  /** The bill had no more lines. */
  const dismiss = () => {
    if (lineKey && isNew) lines.remove(lineKey);
    close();
  };

  return {
    chooseFor,
    addLine,
    /** Whoever is done with a line goes on with the next one, so that a long bill needs no hand on the screen. */
    goOnAfter(key: string) {
      const { lines: all } = lines.get();
      const next = all[all.findIndex((line) => line.key === key) + 1];
      if (!next) addLine();
      else if (next.product) lines.goTo(next.key, FIRST_TYPED);
      else chooseFor(next.key);
    },
    picker: (
      <ProductPicker
        key={search}
        search={search}
        visible={lineKey !== null}
        onPick={pick}
        onDismiss={dismiss}
      />
    ),
  };
}
