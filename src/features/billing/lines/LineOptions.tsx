import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { discountError } from '@/features/catalog/products/discountError';
import { activePacks } from '@/features/catalog/products/product';
import { describePack } from '@/features/catalog/products/unitTexts';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { BillLine } from '../bill/billLine';

interface LineOptionsProps {
  line: BillLine;
  onChange: (patch: Partial<BillLine>) => void;
  testID: string;
}

/** What few lines need: another pack, a discount. */
export function LineOptions({ line, onChange, testID }: LineOptionsProps) {
  const t = useT();
  const maxDiscountPercent = useAuth().branch?.maxDiscountPercent ?? 0;
  const { product, mode, packId, discount } = line;
  const packs = activePacks(product);

  return (
    <FormGrid>
      {mode === 'pack' && packs.length > 1 && (
        <SelectField
          label={t('billing.line.pack')}
          value={packId}
          options={packs.map((pack) => ({ value: pack.id, label: describePack(pack, product.baseUnit) }))}
          onChange={(chosen) => onChange({ packId: chosen })}
          testID={`${testID}-pack`}
        />
      )}
      <AppTextInput
        label={t('billing.line.discount')}
        value={discount}
        onChangeText={(text) => onChange({ discount: text })}
        keyboardType="decimal-pad"
        suffix="%"
        error={discountError(discount)}
        helper={maxDiscountPercent > 0 ? t('billing.line.upTo', { max: maxDiscountPercent }) : undefined}
        testID={`${testID}-discount`}
      />
    </FormGrid>
  );
}
