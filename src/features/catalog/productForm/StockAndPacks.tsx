import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { useT } from '@/i18n/useLanguage';

import type { FormPart } from './productFields';
import { BASE_UNIT_ICONS, baseUnitOptions } from '../products/baseUnits';
import { unitWord } from '../products/unitTexts';

interface StockAndPacksProps extends FormPart {
  isNew: boolean;
  /** A scanned code that the first pack gets. */
  barcode: string | null;
  onRemoveBarcode: () => void;
}

/** How the stock is counted, and in which size it is sold first. Both can't be changed here later. */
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
