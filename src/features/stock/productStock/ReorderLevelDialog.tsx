import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useOpening';
import { useAction } from '@/data/useAction';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { decimalText, parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { saveReorderLevel, type ReorderLevel } from './reorderLevel';

interface ReorderLevelDialogProps extends DialogControl {
  productId: string;
  baseUnit: BaseUnit;
  level: ReorderLevel | null;
  onSaved: (level: ReorderLevel) => void;
}

/** Sets from when on a product is low in stock, and how much is then ordered. Every opening begins anew. */
export function ReorderLevelDialog(dialog: ReorderLevelDialogProps) {
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ productId, baseUnit, level, onSaved, ...dialog }: ReorderLevelDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [minimum, setMinimum] = useState(decimalText(level?.minimumQuantity));
  const [usualOrder, setUsualOrder] = useState(decimalText(level?.reorderQuantity || null));
  const [isUnreadable, setIsUnreadable] = useState(false);
  const units = unitWord(baseUnit, true);

  const save = async () => {
    const minimumQuantity = parseDecimal(minimum);
    // The server knows "none", but no order of nothing.
    const reorderQuantity = parseDecimal(usualOrder) || null;
    const isTyped = minimumQuantity !== null && !Number.isNaN(minimumQuantity);
    setIsUnreadable(!isTyped || Number.isNaN(parseDecimal(usualOrder)));
    if (!isTyped || Number.isNaN(parseDecimal(usualOrder))) return;
    const saved = await run(() =>
      saveReorderLevel(api, branch?.branchId ?? '', { productId, minimumQuantity, reorderQuantity }),
    );
    if (!saved) return;
    show(t('stock.reorder.saved'), { tone: 'success' });
    onSaved(saved);
  };

  return (
    <AppDialog
      {...dialog}
      scroll
      title={t('stock.reorder.title')}
      confirmLabel={t('stock.reorder.save')}
      loading={busy}
      onConfirm={() => void save()}
    >
      <FormError message={isUnreadable ? message('stock.reorder.notNumbers') : formMessage(error)} />
      <NumberStepper
        decimal
        label={t('stock.reorder.minimum', { units })}
        helper={t('stock.reorder.minimumHelp')}
        value={minimum}
        onChangeText={setMinimum}
        testID="reorder-minimum"
      />
      <NumberStepper
        decimal
        step={10}
        label={t('stock.reorder.usualOrder', { units })}
        helper={t('stock.reorder.usualOrderHelp')}
        value={usualOrder}
        onChangeText={setUsualOrder}
        testID="reorder-quantity"
      />
    </AppDialog>
  );
}
