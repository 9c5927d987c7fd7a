/*
 * Compares the pack size printed on the bill with the product's active packs and renders a warning
 * when they disagree or the print is ambiguous. It renders nothing without a product or when the
 * print gives no size to compare. Adding the pack brings back a changed product, which replaces
 * the old one in all lines of that product, so that they share one list of packs.
 */
import { InlineBanner } from '@/components/feedback/InlineBanner';
import type { FormLines } from '@/components/forms/useFormLines';
import { useAction } from '@/data/useAction';
import { boxAndStrip } from '@/features/catalog/imports/packSizes';
import { activePacks, addPack } from '@/features/catalog/products/pack';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { unitsOnBill } from './linesFromBill';
import { packGuess } from './newMedicine';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

interface PackOnBillProps {
  line: ReceiptFormLine;
  lines: FormLines<ReceiptFormLine>;
  testID: string;
}

/** Says that the pack of the bill may be one of several, or that the product lacks it, and lets it be added then. */
export function PackOnBill({ line, lines, testID }: PackOnBillProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { run, error } = useAction();
  const { product, packId, packOnBill } = line;
  const units = unitsOnBill(line);
  const packs = product ? activePacks(product) : [];
  if (!product) return null;
  const values = {
    product: product.name,
    packs: packs.map((pack) => pack.name).join(', '),
    pack: packOnBill,
  };
  // A chosen pack settles the ambiguity, so such a line goes on to the size check instead.
  if (!packId && boxAndStrip(packOnBill)) {
    return (
      <InlineBanner tone="warning" message={t('errors.validation.mayBeBoxOrStrip', values)} testID={testID} />
    );
  }
  if (units === null || packs.some(({ unitsPerPack }) => unitsPerPack === units)) return null;

  const { name } = packGuess(packOnBill, product.baseUnit);
  const add = async () => {
    const changed = await run(() => addPack(api, product.id, { name, unitsPerPack: units }));
    // Without a changed product the lines stay as they were, and the banner can show the error.
    if (!changed) return;
    const added = activePacks(changed).find(({ unitsPerPack }) => unitsPerPack === units);
    lines.update((all) =>
      all.map((other) => {
        if (other.product?.id !== changed.id) return other;
        // The line of this banner gets the new pack even over an earlier choice. Another line of
        // the product gets it only when it has no pack and its bill names the same size: after
        // adding 15, an open line of "1x15" is filled, one of "10s" isn't.
        const isMeant = other.key === line.key || (!other.packId && unitsOnBill(other) === units);
        return { ...other, product: changed, packId: isMeant && added ? added.id : other.packId };
      }),
    );
  };

  return (
    <InlineBanner
      tone="warning"
      message={error?.message ?? t('errors.validation.comesAsNotAs', values)}
      action={
        can('catalog.manage')
          ? {
              label: t('purchasing.billPhoto.addPack', { pack: name }),
              onPress: () => void add(),
              testID: `${testID}-add`,
            }
          : undefined
      }
      testID={testID}
    />
  );
}
