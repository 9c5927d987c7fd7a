/*
 * Lets a form line get its product from the catalogue. `useLinePicking` says which line is
 * waiting, the picker opens for it, and `pick` writes the choice back into `lines` before it ends
 * the picking. The caller gets the remaining picking functions together with the ready picker
 * element.
 */
import { useState } from 'react';

import type { FormLines } from '@/components/forms/useFormLines';
import { useLinePicking } from '@/components/forms/useLinePicking';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';

import { blankLine, type ReceiptFormLine } from './receiptLine';
import { packIdOnBill } from '../billPhoto/linesFromBill';

/** Puts a product of the catalogue on a line; `picker` belongs at the end of the form. */
export function useProductChoice(lines: FormLines<ReceiptFormLine>) {
  const { pickingFor, finish, dismiss, ...picking } = useLinePicking(lines, {
    emptyLine: blankLine,
    isPicked: ({ product }) => product !== null,
    typedFirst: 'batchNumber',
  });
  const [opened, setOpened] = useState<{ key: string | null; search: string }>({ key: null, search: '' });
  // Setting state while rendering makes React render again at once, so the picker already opens
  // with this line's search. The key comparison stops the second pass from doing it again.
  if (pickingFor && pickingFor !== opened.key) {
    // Where several products could be meant, the bill's own words find them.
    const fromBill = lines.get().lines.find(({ key }) => key === pickingFor)?.fromBill;
    setOpened({ key: pickingFor, search: fromBill?.isUnclear ? fromBill.name : '' });
  }

  const pick = (product: Product, scannedPackId?: string) => {
    const line = lines.get().lines.find(({ key }) => key === pickingFor);
    // A scanned pack wins over the one read from the bill.
    const packId = scannedPackId ?? packIdOnBill(product, line?.packOnBill);
    if (line) lines.change(line.key, { product, packId, fromBill: null });
    finish();
  };

  return {
    ...picking,
    picker: (
      <ProductPicker
        key={opened.search}
        search={opened.search}
        visible={pickingFor !== null}
        onPick={pick}
        onDismiss={dismiss}
      />
    ),
  };
}
