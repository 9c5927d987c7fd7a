/*
 * Lets the user put a catalogue product on a receipt line. The button component reports the key of
 * its line, and the hook keeps track of the line being picked for and draws one picker for the
 * whole form. A choice is written back to the shared `lines` store, from which the lines are drawn
 * again. What a bill names on a line serves as the first search, and gives way once a product is
 * chosen.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { FieldMessage } from '@/components/fields/FieldMessage';
import type { FormLines } from '@/components/forms/useFormLines';
import { useLinePicking } from '@/components/forms/useLinePicking';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { blankLine, type ReceiptFormLine } from './receiptLine';
import { packIdOnBill } from '../billPhoto/linesFromBill';

interface ProductChoiceProps {
  line: ReceiptFormLine;
  /**
   * Shown only while the line has no product, so an old message can't stand beside a chosen one.
   */
  error: Message | undefined;
  /**
   * Gets the line's key rather than its position, which shifts when a line above is removed.
   */
  onChoose: (lineKey: string) => void;
  /** Adds to the catalogue what the bill names. */
  onAddMedicine: (lineKey: string) => void;
  testID: string;
}

/** Chooses the product of a line; until then it shows what the bill calls it. */
export function ProductChoice({ line, error, onChoose, onAddMedicine, testID }: ProductChoiceProps) {
  // A line is in one of three states here: with a product, without one but named by a bill, or
  // plainly empty. The banner belongs to the second alone.
  const t = useT();
  const { can } = useAuth();
  const { product, fromBill } = line;
  return (
    <>
      <AppButton
        variant="secondary"
        icon="pill"
        title={t(product ? 'purchasing.receiptForm.changeProduct' : 'purchasing.receiptForm.chooseProduct')}
        accessibilityLabel={
          product ? t('purchasing.receiptForm.changeProductSpoken', { name: product.name }) : undefined
        }
        onPress={() => onChoose(line.key)}
        testID={`${testID}-product`}
      />
      {!product && fromBill && (
        <InlineBanner
          tone="warning"
          title={fromBill.isNew ? undefined : fromBill.name}
          message={
            fromBill.isNew
              ? t('purchasing.billPhoto.lineNew', { name: fromBill.name })
              : t('purchasing.billPhoto.lineLikeOurs')
          }
          action={
            can('catalog.manage')
              ? {
                  label: t('purchasing.billPhoto.add'),
                  // Reached only by users who may manage the catalogue; the others see the banner
                  // without a button.
                  onPress: () => onAddMedicine(line.key),
                  testID: `${testID}-add-medicine`,
                }
              : undefined
          }
          testID={`${testID}-new`}
        />
      )}
      {!product && <FieldMessage error={error} />}
    </>
  );
}

/** Puts a product of the catalogue on a line. Draw `picker` at the end of the form. */
export function useProductChoice(lines: FormLines<ReceiptFormLine>) {
  // `pickingFor` is the key of the line the picker is open for, or null while it is closed. The
  // rest of the result goes to the caller unchanged.
  const { pickingFor, finish, dismiss, ...picking } = useLinePicking(lines, {
    emptyLine: blankLine,
    isPicked: ({ product }) => product !== null,
    typedFirst: 'batchNumber',
  });
  // Remembers for which line the picker was last opened, so that its search is worked out once per
  // line and not at every render.
  const [opened, setOpened] = useState<{ key: string | null; search: string }>({ key: null, search: '' });
  // Sets state while rendering, which React allows because the condition turns false at once:
  // after the update `opened.key` equals `pickingFor`. Without that comparison the component would
  // render without end.
  if (pickingFor && pickingFor !== opened.key) {
    // What the bill names may be found among our products.
    const fromBill = lines.get().lines.find(({ key }) => key === pickingFor)?.fromBill;
    setOpened({ key: pickingFor, search: fromBill?.search ?? '' });
  }

  const pick = (product: Product, scannedPackId?: string) => {
    // Read from the store at the moment of the choice, so the line is the current one. It may be
    // gone by then, in which case nothing is written but the picking still ends.
    const line = lines.get().lines.find(({ key }) => key === pickingFor);
    // A scanned pack wins, because the barcode names it exactly; otherwise the pack is worked out
    // from what the bill says.
    const packId = scannedPackId ?? packIdOnBill(product, line?.packOnBill);
    // Product and pack change together, so the line never holds a new product with the pack of the
    // former one. Clearing `fromBill` takes the banner away.
    if (line) lines.change(line.key, { product, packId, fromBill: null });
    finish();
  };

  // The search is also the picker's key: other words mount a new picker, which therefore starts
  // with them instead of keeping the state of the last search.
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
