/*
 * Draws the part of the product form that asks for stock already on the shelf. It keeps no state:
 * values come from the form's fields, and each edit goes back through change. The number of packs
 * decides what else is asked, since batch, expiry and MRP appear once something is typed there.
 */
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { FormGrid } from '@/components/layout/FormGrid';
import { typedCount } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { OpeningErrors } from './openingStock';
import type { FormPart } from './productFields';
import { unitWord } from '../products/unitTexts';

/**
 * The general form errors are replaced by those of the opening stock, which this card shows under
 * its own four inputs.
 */
interface OpeningStockCardProps extends Omit<FormPart, 'errors'> {
  errors: OpeningErrors;
}

/** What of a new product lies on the shelf already, for who may adjust the branch's stock. */
export function OpeningStockCard({ fields, change, errors, inputs }: OpeningStockCardProps) {
  const t = useT();
  const { branch, can } = useAuth();
  const { openingPacks, packName, baseUnit } = fields;
  // Used for the helper text only: 3 packs of 10 units tell a total of 30. Without a total above
  // zero the general help is shown instead.
  const total = typedCount(openingPacks) * typedCount(fields.unitsPerPack);
  // This return has to stay below the hooks, because React needs them called in the same order on
  // every render.
  if (!branch || !can('inventory.adjust')) return null;

  // The second argument of inputs.field names the input drawn next, so the packs field passes
  // batchNumber only while that input is there. The test is for typed text, not for an amount: "0"
  // also brings up the three further fields, although the total is then 0.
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
