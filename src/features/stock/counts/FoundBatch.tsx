/*
 * Asks for a product, then in a dialog for one of its batches and a quantity, and saves that as
 * one line of the count. Before saving, the dialog loads the count again and compares it with what
 * is typed. If the batch already has another number, that number is remembered in the typed entry
 * and shown, and it takes a second confirmation to replace it.
 */
import { useState } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SelectField } from '@/components/fields/SelectField';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { formatExpiry } from '@/format/expiry';
import { formatQuantity } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import { fetchCount, saveCounted, type StockCount } from './count';
import { countedByOthers, countedLine, typedNow, type TypedCount } from './countDrafts';
import { fetchBatches } from '../batches/batch';

interface FoundBatchProps {
  countId: string;
  /** Whether the batch's product is being looked for. */
  isPicking: boolean;
  onPickingDone: () => void;
  onAdded: (count: StockCount, batchId: string) => void;
}

/** Counts a batch that was found on the shelf, expected there or not: first its product, then how much there is. */
export function FoundBatch({ countId, isPicking, onPickingDone, onAdded }: FoundBatchProps) {
  const found = useDialogAbout<{ key: string; product: Product }>();
  return (
    <>
      <ProductPicker
        visible={isPicking}
        onPick={(product) => {
          onPickingDone();
          // A new key for each pick makes React mount a fresh dialog, so a batch or quantity
          // entered before can't carry over, even when the same product is picked twice.
          found.open({ key: newId(), product });
        }}
        onDismiss={onPickingDone}
      />
      {found.item && (
        <FoundDialog
          {...found.dialog}
          key={found.item.key}
          countId={countId}
          product={found.item.product}
          onAdded={(answer, batchId) => {
            found.dialog.onDismiss();
            onAdded(answer, batchId);
          }}
        />
      )}
    </>
  );
}

interface FoundDialogProps {
  countId: string;
  product: Product;
  visible: boolean;
  onDismiss: () => void;
  onAdded: (count: StockCount, batchId: string) => void;
}

function FoundDialog({ countId, product, visible, onDismiss, onAdded }: FoundDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { run, busy, error } = useAction();
  const [chosenId, setChosenId] = useState<string>();
  const [typed, setTyped] = useState<TypedCount>();
  // Set on each add, so an empty field isn't complained about before somebody confirms. The
  // complaint checks isCount as well and goes away once the text is a quantity.
  const [isFaulty, setIsFaulty] = useState(false);
  // Nothing typed is no zero: that would write off what lies there.
  const isCount = !Number.isNaN(parseDecimal(typed?.text) ?? NaN);
  const { data: batches, error: loadError } = useScreenData(
    () => fetchBatches(api, product.id, branch?.branchId ?? ''),
    [product.id],
  );
  // The first batch stands until another is chosen. While there are no batches this is undefined,
  // and the confirm button is disabled.
  const batchId = chosenId ?? batches?.[0]?.id;

  const add = async () => {
    setIsFaulty(!isCount);
    if (!batchId || !typed || !isCount) return;
    const saved = await run(async () => {
      const { lines } = await fetchCount(api, countId);
      // Only this batch is compared. With 12 on the server and 13 typed, over is null at first, so
      // 12 comes back and nothing is saved; on the next add over is 12, which counts as known, and
      // 13 is saved. The same number as typed is no conflict either.
      const earlier = countedByOthers(lines, { [batchId]: typed })[batchId];
      if (earlier === undefined) {
        return saveCounted(api, countId, [countedLine({ productId: product.id, batchId }, typed)]);
      }
      // The spread keeps typedAt, so the age sent later still runs from the typing. Returning
      // undefined leaves saved empty, which keeps the dialog open for the second add.
      setTyped({ ...typed, over: earlier });
      return undefined;
    });
    if (saved) onAdded(saved, batchId);
  };
  const complaint = () => {
    if (isFaulty && !isCount) return t('stock.counts.enterCount');
    const { over = null } = typed ?? {};
    // Compared with null, as an earlier count of 0 has to be shown too.
    return over === null ? null : t('stock.counts.countedBefore', { quantity: formatQuantity(over) });
  };

  return (
    <ConfirmDialog
      visible={visible}
      busy={busy}
      error={error ?? loadError}
      title={product.name}
      confirmLabel={t('stock.counts.add')}
      confirmDisabled={!batchId}
      onConfirm={() => void add()}
      onDismiss={onDismiss}
      confirmTestID="count-found-add"
    >
      {batches?.length === 0 && <InfoNote tone="warning">{t('stock.counts.noBatches')}</InfoNote>}
      <SelectField
        label={t('stock.counts.batch')}
        value={batchId}
        options={(batches ?? []).map(({ id: value, batchNumber: batch, expiryDate }) => ({
          value,
          label: t('stock.counts.batchOption', { batch, date: formatExpiry(expiryDate) }),
        }))}
        onChange={(id) => {
          setChosenId(id);
          // The number typed over belongs to the batch chosen before. If kept, it could equal the
          // new batch's count by chance, which would then be replaced without a warning.
          setTyped((now) => now && { ...now, over: null });
        }}
        testID="count-found-batch"
      />
      <NumberStepper
        decimal
        label={t('stock.counts.counted')}
        value={typed?.text ?? ''}
        onChangeText={(text) => setTyped((now) => typedNow(text, now?.over))}
        error={complaint()}
        testID="count-found-counted"
      />
    </ConfirmDialog>
  );
}
