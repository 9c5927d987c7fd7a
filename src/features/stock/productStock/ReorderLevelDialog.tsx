/*
 * A dialog in which the minimum and the usual order of a product are typed and saved for the
 * selected branch. The fields stay text in local state until saving, when `readFields` either
 * yields numbers or stops the save with a message. The level that the server returns goes to
 * `onSaved`; closing the dialog is left to the owner.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useAction } from '@/data/useAction';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fieldsOf, readFields, saveReorderLevel, type ReorderLevel } from './reorderLevel';

/**
 * The remaining dialog props, such as `visible`, come from `DialogControl` and are passed through
 * to `AppDialog`.
 */
interface ReorderLevelDialogProps extends DialogControl {
  productId: string;
  baseUnit: BaseUnit;
  level: ReorderLevel | null;
  onSaved: (level: ReorderLevel) => void;
}

/** Sets from when on a product is low in stock, and how much is then ordered. Every opening begins anew. */
export function ReorderLevelDialog(dialog: ReorderLevelDialogProps) {
  // The key from `useOpening` remounts the content, which is what resets its state.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ productId, baseUnit, level, onSaved, ...dialog }: ReorderLevelDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  // The initializer runs once for each mount, so a `level` that changes while the dialog is open
  // does not overwrite what has been typed.
  const [typed, setTyped] = useState(() => fieldsOf(level));
  const [isUnreadable, setIsUnreadable] = useState(false);
  const units = unitWord(baseUnit, true);

  const save = async () => {
    const read = readFields(typed);
    // Has to be set before the early return, and also when reading succeeds, so that an old
    // message disappears.
    setIsUnreadable(!read);
    if (!read) return;
    // `read` carries only the two quantities; the product id is added here.
    const saved = await run(() => saveReorderLevel(api, branch?.branchId ?? '', { productId, ...read }));
    // Without a result there is no snackbar and no `onSaved`, and the typed text stays for another
    // try.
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
        value={typed.minimum}
        onChangeText={(minimum) => setTyped((now) => ({ ...now, minimum }))}
        testID="reorder-minimum"
      />
      <NumberStepper
        decimal
        step={10}
        label={t('stock.reorder.usualOrder', { units })}
        helper={t('stock.reorder.usualOrderHelp')}
        value={typed.usualOrder}
        onChangeText={(usualOrder) => setTyped((now) => ({ ...now, usualOrder }))}
        testID="reorder-quantity"
      />
    </AppDialog>
  );
}
