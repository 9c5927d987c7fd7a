/*
 * Asks for which pack and how many barcode labels to print, fetches the sheets through the API and
 * hands them to the printer. The dialog holds just the typed number and the chosen pack; the
 * running state and the error live in the action that the page passes in. A refused fetch
 * therefore leaves the dialog open with the reason beside the field, while a failed print, which
 * comes after closing, is left for the page to show.
 */
import { useState } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import type { Action } from '@/data/useAction';
import { printA4 } from '@/devices/printing/devicePrinter';
import { typedCount } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchLabelSheets, LABELS_PER_SHEET } from '../products/labelSheet';
import { activePacks } from '../products/pack';
import type { Product } from '../products/product';

interface LabelsDialogProps extends DialogControl {
  product: Product;
  /** The page's own action: what goes wrong after the dialog has closed shows on the page. */
  printing: Action;
  /** Packs without a barcode have one now. */
  onNumbered: () => void;
}

/** Prints barcode labels for one of the product's packs. */
export function LabelsDialog({ visible, product, printing, onNumbered, onDismiss }: LabelsDialogProps) {
  const t = useT();
  const { api } = useAuth();
  // Kept as text because it is being typed; typedCount turns it into a number when printing
  // starts.
  const [copies, setCopies] = useState(String(LABELS_PER_SHEET));
  // Read on mounting and not again, so a later change of default doesn't move the choice; null
  // when no pack is the default.
  const [packId, setPackId] = useState(product.packs.find(({ isDefault }) => isDefault)?.id ?? null);
  const packs = activePacks(product);
  // The page shows the same error once the dialog is hidden, so it is dropped here to appear in
  // one place at a time.
  const error = visible ? printing.error : null;

  const print = async () => {
    const label = { productId: product.id, packId, copies: typedCount(copies) };
    const sheets = await fetchLabelSheets(api, [label]);
    // Closing waits for the sheets, so a refusal above skips it and keeps the typed number on
    // screen.
    onDismiss();
    onNumbered();
    await printA4(sheets, `Labels ${product.name}`);
  };

  return (
    <AppDialog
      visible={visible}
      title={t('catalog.labels.title')}
      message={t('catalog.labels.help')}
      confirmLabel={t('catalog.labels.confirm')}
      loading={printing.busy}
      onConfirm={() => void printing.run(print)}
      onDismiss={onDismiss}
      confirmTestID="labels-confirm"
      testID="labels"
    >
      {packs.length > 1 && (
        <SegmentedField
          label={t('catalog.labels.pack')}
          value={packId}
          options={packs.map(({ id, name }) => ({ value: id, label: name }))}
          onChange={setPackId}
          testID="labels-pack"
        />
      )}
      <AppTextInput
        label={t('catalog.labels.copies')}
        helper={t('catalog.labels.copiesHelper')}
        keyboardType="number-pad"
        value={copies}
        onChangeText={setCopies}
        error={fieldErrors(error).copies}
        testID="labels-copies"
      />
      <FormError message={formMessage(error)} />
    </AppDialog>
  );
}
