/*
 * Draws two cards that describe how a product is counted and what already lies in stock. The first
 * asks for the base unit and first pack of a new product, and offers loose sale for new and
 * existing ones alike. The second multiplies the typed packs by the pack size to show a total, and
 * asks for batch, expiry and MRP once a pack count is typed. Both write to the caller's draft
 * through change, so the pack name and size typed in the first card are used in the second.
 */
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { typedCount } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { FormPart, OpeningFaults } from './productFields';
import { baseUnitOptions } from '../products/baseUnitOptions';
import { BASE_UNIT_ICONS } from '../products/baseUnits';
import { unitWord } from '../products/unitTexts';

interface StockAndPacksProps extends FormPart {
  /**
   * False drops the unit and pack inputs, which leaves the loose sale switch and, if there is a
   * code, the barcode banner.
   */
  isNew: boolean;
  /** A scanned code that the first pack gets. */
  barcode: string | null;
  /**
   * The banner only reports the press; it goes away once the caller passes null as barcode.
   */
  onRemoveBarcode: () => void;
}

/** The unit in which a new product is counted, and its first pack. Neither can be changed here later. */
export function StockAndPacks({
  fields,
  change,
  errors,
  inputs,
  isNew,
  barcode,
  onRemoveBarcode,
}: StockAndPacksProps) {
  const t = useT();
  const { baseUnit } = fields;
  // The plural, for places where no particular count is meant: helper and suffix of the pack size,
  // and the loose sale hint.
  const units = unitWord(baseUnit, true);

  return (
    <AppCard
      title={t('catalog.form.stockTitle')}
      subtitle={t(isNew ? 'catalog.form.stockSubtitleNew' : 'catalog.form.stockSubtitleEdit')}
      right={isNew && <StatusChip size="sm" icon="lock-outline" label={t('catalog.form.setOnce')} />}
    >
      {barcode && (
        <InlineBanner
          tone="info"
          message={t('catalog.form.barcodeBanner', { barcode })}
          action={{ label: t('catalog.form.remove'), onPress: onRemoveBarcode }}
        />
      )}
      {isNew && (
        <FormGrid>
          <FormGrid.Full>
            <SelectField
              label={t('catalog.form.countedIn')}
              helper={t('catalog.form.countedInHelper')}
              icon={BASE_UNIT_ICONS[baseUnit]}
              value={baseUnit}
              options={baseUnitOptions(t)}
              onChange={(unit) => change({ baseUnit: unit })}
              testID="product-base-unit"
            />
          </FormGrid.Full>
          <AppTextInput
            {...inputs.field('packName', 'unitsPerPack')}
            label={t('catalog.form.packName')}
            helper={t('catalog.form.packNameHelper')}
            value={fields.packName}
            onChangeText={(packName) => change({ packName })}
            error={errors['firstPack.name']}
            testID="product-pack-name"
          />
          <AppTextInput
            {...inputs.field('unitsPerPack')}
            label={t('catalog.form.packSize')}
            helper={t('catalog.form.packSizeHelper', { unit: units })}
            value={fields.unitsPerPack}
            onChangeText={(unitsPerPack) => change({ unitsPerPack })}
            keyboardType="number-pad"
            suffix={units}
            error={errors['firstPack.unitsPerPack']}
            testID="product-pack-size"
          />
        </FormGrid>
      )}
      <SwitchRow
        label={t('catalog.form.loose')}
        description={t('catalog.form.looseHint', { unit: units })}
        value={fields.allowLooseSale}
        onValueChange={(allowLooseSale) => change({ allowLooseSale })}
        testID="product-loose"
      />
    </AppCard>
  );
}

interface OpeningStockCardProps extends Omit<FormPart, 'errors'> {
  /**
   * Keyed by the field itself, such as openingPacks or mrp, and not by names like product.name,
   * which is why the errors of FormPart are left out above.
   */
  errors: OpeningFaults;
}

/** The stock of a new product that lies on the shelf already, for users who may adjust stock. */
export function OpeningStockCard({ fields, change, errors, inputs }: OpeningStockCardProps) {
  const t = useT();
  const { branch, can } = useAuth();
  // Clearing the pack count hides the batch inputs, but this card sends no change for their
  // values. The hidden inputs are also why batchNumber is named as the next input only while a
  // count is typed.
  const { openingPacks, packName, baseUnit } = fields;
  // 3 packs of 10 give 30, which the helper then shows. Without a total above zero it falls back
  // to its general text. The batch inputs follow a different test, a pack count that isn't blank,
  // so they appear even before the pack size is known.
  const total = typedCount(openingPacks) * typedCount(fields.unitsPerPack);
  // Without a branch or the right to adjust stock there is no card at all. The return stands after
  // the hooks, because React needs them called in the same order on each render.
  if (!branch || !can('inventory.adjust')) return null;

  return (
    <AppCard title={t('catalog.form.openingTitle')} subtitle={t('catalog.form.openingSubtitle')}>
      <FormGrid>
        <AppTextInput
          {...inputs.field('openingPacks', openingPacks.trim() ? 'batchNumber' : undefined)}
          label={t('catalog.form.openingPacks', { pack: packName.trim() || t('catalog.form.packs') })}
          helper={
            total > 0
              ? t('catalog.form.openingTotal', { total, unit: unitWord(baseUnit, total !== 1) })
              : t('catalog.form.openingHelper')
          }
          value={openingPacks}
          onChangeText={(typed) => change({ openingPacks: typed })}
          keyboardType="number-pad"
          error={errors.openingPacks}
          testID="opening-packs"
        />
        {openingPacks.trim() !== '' && (
          <>
            <AppTextInput
              {...inputs.field('batchNumber', 'expiry')}
              label={t('stock.adjust.batchNumber')}
              value={fields.batchNumber}
              onChangeText={(batchNumber) => change({ batchNumber })}
              autoCapitalize="characters"
              autoCorrect={false}
              error={errors.batchNumber}
              testID="opening-batch"
            />
            <ExpiryField
              {...inputs.field('expiry', 'mrp')}
              label={t('stock.adjust.expiry')}
              helper={t('stock.adjust.expiryHelp')}
              value={fields.expiry}
              onChangeText={(expiry) => change({ expiry })}
              error={errors.expiry}
              testID="opening-expiry"
            />
            <AppTextInput
              {...inputs.field('mrp')}
              label={t('catalog.form.openingMrp', { pack: packName.trim() || t('catalog.form.pack') })}
              value={fields.mrp}
              onChangeText={(mrp) => change({ mrp })}
              keyboardType="decimal-pad"
              prefix="₹"
              error={errors.mrp}
              testID="opening-mrp"
            />
          </>
        )}
      </FormGrid>
    </AppCard>
  );
}
