/*
 * Loads, shows and edits the reorder level of one product at the selected branch. The owner of the
 * card calls `useReorderLevel` and passes the result in, so it can use the same level for its own
 * purposes. The card chooses what to show from that result and opens the dialog, which keeps the
 * typed text in a draft and turns it into numbers on saving. The saved level travels back through
 * `onSaved` to `putInPlace`, which changes the loaded list, and so the card, without calling
 * `reload`.
 */
import { useState } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { SkeletonCard } from '@/components/states/Skeleton';
import { useDraft } from '@/data/useDraft';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatQuantity } from '@/format/money';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  fetchReorderLevels,
  type ReorderLevel,
  fieldsOf,
  levelOf,
  readFields,
  saveReorderLevel,
} from './reorderLevel';
import { sellableMeter } from '../lowStock/lowStock';

/** Loads a product's reorder level at the selected branch, `after` its stock is there. */
export function useReorderLevel(productId: string, after: boolean) {
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';
  // The request is for the levels of the branch, not of one product; the product's own is picked
  // out of the list below.
  const { status, data, reload, change } = useOptionalQuery(
    () => fetchReorderLevels(api, branchId),
    [productId],
    { after },
  );
  return {
    status,
    reload,
    /** Null when the product has none; undefined while nobody knows. */
    level: data && levelOf(productId, data),
    // The former level has to go before the saved one is added, since `levelOf` takes the first
    // match and would go on finding the old one. With levels for p1 and p2, saving p1 leaves p2
    // and the new p1.
    putInPlace: (saved: ReorderLevel) =>
      change((levels) => [...levels.filter((level) => level.productId !== productId), saved]),
  };
}

interface ReorderLevelCardProps {
  productId: string;
  baseUnit: BaseUnit;
  /**
   * In base units, like the minimum, so the two can be compared directly.
   */
  sellable: number;
  /** From `useReorderLevel`. */
  reorder: ReturnType<typeof useReorderLevel>;
}

/** The reorder level of a product, and how close its stock is to it. */
export function ReorderLevelCard({ productId, baseUnit, sellable, reorder }: ReorderLevelCardProps) {
  const t = useT();
  const { can } = useAuth();
  const [isEditing, setIsEditing] = useState(false);
  const { status, level } = reorder;
  // Shared by the failed and the loaded card, so the heading stays the same when a retry succeeds.
  const header = { title: t('stock.reorder.title'), icon: 'arrow-down-bold-box-outline' };

  // Must come before the test of `level`, which would otherwise show these two states as a failed
  // load.
  if (status === 'unavailable' || status === 'idle') return null;
  // Strictly undefined, because null is an answer too: the product has no level, and the card
  // below must offer to set one. Once a level is known, a status of 'loading' does not bring the
  // skeleton back.
  if (level === undefined) {
    if (status === 'loading') return <SkeletonCard lines={2} />;
    return (
      <AppCard {...header} iconTone="teal">
        <Text variant="bodyMedium">{t('stock.reorder.loadFailed')}</Text>
        <AppButton
          variant="text"
          icon="refresh"
          title={t('common.actions.retry')}
          onPress={() => void reorder.reload()}
        />
      </AppCard>
    );
  }

  // Without the adjust permission the card still shows the level but has no button. A usual order
  // of null or 0 selects the sentence that leaves the order out.
  return (
    <AppCard
      {...header}
      iconTone="teal"
      headerAction={
        can('inventory.adjust')
          ? {
              label: t(level ? 'stock.reorder.change' : 'stock.reorder.set'),
              onPress: () => setIsEditing(true),
              testID: 'reorder-level-edit',
            }
          : undefined
      }
    >
      {level && <SellableMeter level={level} sellable={sellable} baseUnit={baseUnit} />}
      <Text variant="bodyMedium" testID="reorder-level-text">
        {level
          ? t(level.reorderQuantity ? 'stock.reorder.levelWithOrder' : 'stock.reorder.level', {
              minimum: formatQuantity(level.minimumQuantity),
              units: unitWord(baseUnit, level.minimumQuantity !== 1),
              order: formatQuantity(level.reorderQuantity),
            })
          : t('stock.reorder.notSet')}
      </Text>
      <ReorderLevelDialog
        visible={isEditing}
        onDismiss={() => setIsEditing(false)}
        productId={productId}
        baseUnit={baseUnit}
        level={level}
        reload={reorder.reload}
        onSaved={(saved) => {
          // What goes into the list is the level the server returned, not the text that was typed.
          // The dialog is closed only here or when dismissed, so a failed save leaves it open.
          reorder.putInPlace(saved);
          setIsEditing(false);
        }}
      />
    </AppCard>
  );
}

interface SellableMeterProps {
  level: ReorderLevel;
  sellable: number;
  baseUnit: BaseUnit;
}

/**
 * The wording shows a negative sellable quantity as 0, while `sellableMeter` receives the figure
 * as it is. The unit word follows the sellable quantity: 1 sellable against a minimum of 20 asks
 * for the singular.
 */
function SellableMeter({ level, sellable, baseUnit }: SellableMeterProps) {
  const t = useT();
  const figures = {
    sellable: formatQuantity(Math.max(0, sellable)),
    minimum: formatQuantity(level.minimumQuantity),
    units: unitWord(baseUnit, sellable !== 1),
  };
  return (
    <ProgressBar
      {...sellableMeter(sellable, level.minimumQuantity)}
      label={t('stock.reorder.meter', figures)}
      accessibilityLabel={t('stock.reorder.meterSpoken', figures)}
    />
  );
}

/**
 * A `level` of null stands for a product that has none yet; the same dialog then creates it.
 */
interface ReorderLevelDialogProps extends DialogControl {
  productId: string;
  baseUnit: BaseUnit;
  level: ReorderLevel | null;
  reload: () => Promise<unknown>;
  onSaved: (level: ReorderLevel) => void;
}

/** Sets from when on a product is low in stock, and how much is then ordered. Every opening begins anew. */
function ReorderLevelDialog(dialog: ReorderLevelDialogProps) {
  // A new key makes React mount a fresh `OneOpening`, so typed text, a failed save and the
  // unreadable flag do not outlive the opening they belong to.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ productId, baseUnit, level, reload, onSaved, ...dialog }: ReorderLevelDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const branchId = branch?.branchId ?? '';
  // The draft starts from `level` as text. `latest` gives the hook a way to get this product's
  // level as the server has it now, again by fetching the branch's list and picking from it.
  const { fields, change, save } = useDraft(level, fieldsOf, {
    reload,
    latest: async () => levelOf(productId, await fetchReorderLevels(api, branchId)),
  });
  // Kept apart from `save.error` because unreadable input never gets as far as a save. While it is
  // set, its message takes precedence over that of an earlier failed save.
  const [isUnreadable, setIsUnreadable] = useState(false);
  const units = unitWord(baseUnit, true);
  const errors = fieldErrors(save.error, { typed: ['minimum', 'usualOrder'] });

  const submit = async () => {
    // Set on every attempt, in both directions, so that a readable second try clears the message
    // left by the first.
    setIsUnreadable(!readFields(fields));
    // Nothing is sent for unreadable input. "12.5" with an empty order passes as 12.5 and null;
    // "1,000" stops here.
    if (!readFields(fields)) return;
    const saved = await save.run(async (_key, typed) => {
      // Reads the fields that the draft hands over, not the `fields` of this render. `readFields`
      // may return null by its type, and in that case no request is made.
      const read = readFields(typed);
      return read && saveReorderLevel(api, branchId, { productId, ...read });
    });
    // No saved level means that the save did not go through: the dialog stays open with its text,
    // and `save.error` supplies the message.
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
      loading={save.busy}
      onConfirm={() => void submit()}
    >
      <FormError message={isUnreadable ? message('stock.reorder.notNumbers') : formMessage(save.error)} />
      <NumberStepper
        decimal
        label={t('stock.reorder.minimum', { units })}
        helper={t('stock.reorder.minimumHelp')}
        value={fields.minimum}
        onChangeText={(minimum) => change({ minimum })}
        error={errors.minimum}
        testID="reorder-minimum"
      />
      <NumberStepper
        decimal
        step={10}
        label={t('stock.reorder.usualOrder', { units })}
        helper={t('stock.reorder.usualOrderHelp')}
        value={fields.usualOrder}
        onChangeText={(usualOrder) => change({ usualOrder })}
        error={errors.usualOrder}
        testID="reorder-quantity"
      />
    </AppDialog>
  );
}
