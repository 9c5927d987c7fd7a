import { useState } from 'react';

import type { FormLines } from '@/components/forms/useFormLines';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';

import type { ReceiptFormLine } from './receiptLine';
import { packIdOnBill } from '../billPhoto/linesFromBill';

/** Puts a product of the catalogue on a line; `picker` belongs at the end of the form. */
export function useProductChoice(lines: FormLines<ReceiptFormLine>) {
  const [{ lineKey, search }, setOpened] = useState<{ lineKey: string | null; search: string }>({
    lineKey: null,
    search: '',
  });
  const close = () => setOpened({ lineKey: null, search });

  const pick = (product: Product, scannedPackId?: string) => {
    const line = lines.get().lines.find(({ key }) => key === lineKey);
    const packId = scannedPackId ?? packIdOnBill(product, line?.packOnBill);
    if (line) lines.change(line.key, { product, packId, fromBill: null });
    close();
  };

  return {
    /** Where several products could be meant, the bill's own words find them. */
    chooseFor(key: string) {
      const fromBill = lines.get().lines.find((line) => line.key === key)?.fromBill;
      setOpened({ lineKey: key, search: fromBill?.isUnclear ? fromBill.name : '' });
    },
    picker: (
      <ProductPicker
        key={search}
        search={search}
        visible={lineKey !== null}
        onPick={pick}
        onDismiss={close}
      />
    ),
  };
}
