/*
 * Shows the pack choice and the discount of a line, both controlled by the line and answered with
 * patches of one field. The pack field appears just for lines sold in packs, and only if there is
 * more than one active pack.
 */
import { StyleSheet, View } from 'react-native';

import { AppTextInput } from '@/components/fields/AppTextInput';
import { PackField } from '@/features/catalog/picker/PackField';
import { discountError } from '@/features/catalog/products/discountError';
import { activePacks } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import type { BillLine } from '../bill/billLine';

interface LineOptionsProps {
  line: BillLine;
  onChange: (patch: Partial<BillLine>) => void;
  testID: string;
}

/** What few lines need: another pack, a discount. */
export function LineOptions({ line, onChange, testID }: LineOptionsProps) {
  const t = useT();
  // Feeds the helper text alone. It is 0 without a branch or a limit, and then no helper is shown.
  const maxDiscountPercent = useAuth().branch?.maxDiscountPercent ?? 0;
  const { product, mode, packId, discount } = line;
  const packs = activePacks(product);

  // The pack's name is looked up among the active packs, so a packId that isn't there gives no
  // label. The discount is passed on as typed, with its error beside it.
  return (
    <View style={styles.options}>
      {mode === 'pack' && packs.length > 1 && (
        <View style={styles.pack}>
          <PackField
            label={t('billing.line.pack')}
            product={product}
            value={packId}
            // What is in it is said in the list; here the name fits beside the discount.
            valueLabel={packs.find(({ id }) => id === packId)?.name}
            onChange={(chosen) => onChange({ packId: chosen })}
            testID={`${testID}-pack`}
          />
        </View>
      )}
      <View style={styles.discount}>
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
      </View>
    </View>
  );
}

/**
 * The pack gets five parts of the width and the discount four; alone, the discount fills the row.
 */
const styles = StyleSheet.create({
  options: { flexDirection: 'row', gap: spacing.md },
  pack: { flex: 5 },
  discount: { flex: 4 },
});
