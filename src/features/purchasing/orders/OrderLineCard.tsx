/*
 * Draws the editable card for one product of the order form. It holds no state: pack choices go
 * back through change, while quantity and rate get their props from field, and the caller owns the
 * line. A line that came from low stock also fades in, flashes and shows its stock against the
 * minimum.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { StatusChip } from '@/components/display/StatusChip';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { NumberStepper } from '@/components/fields/NumberStepper';
import type { LineTools } from '@/components/forms/FormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { PackField } from '@/features/catalog/picker/PackField';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';

import type { OrderFormLine } from './orderFields';

/** One product of an order: in which pack, how many and, if that is known, for how much. */
export function OrderLineCard({ line, position, problems, field, change, remove }: LineTools<OrderFormLine>) {
  const t = useT();
  // lowStock is null for lines picked by hand or loaded from a saved order. They get no entrance,
  // no stock chip and a null flash key. For the others, the position among those added together
  // sets the delay, so they appear one after another.
  const { product, packId, lowStock } = line;
  // Test ids count from 0 and positions from 1, so the card at position 1 has the id oline-0.
  const id = `oline-${position - 1}`;

  return (
    <FadeInView enabled={lowStock !== null} delay={staggerDelay(lowStock?.position ?? 0)}>
      <AppCard
        title={product.name}
        right={
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('purchasing.orderForm.remove', { name: product.name })}
            onPress={remove}
            testID={`${id}-remove`}
          />
        }
      >
        {lowStock && (
          <StatusChip
            tone="warning"
            icon="package-variant-closed"
            label={t('purchasing.orderForm.inStock', {
              stock: formatQuantity(lowStock.sellable),
              minimum: formatQuantity(lowStock.minimumQuantity),
            })}
          />
        )}
        <FormGrid columns={1}>
          <PackField
            label={t('purchasing.orderForm.pack')}
            product={product}
            value={packId}
            onChange={(chosen) => change({ packId: chosen })}
            error={problems.packId}
            testID={`${id}-pack`}
          />
          <NumberStepper
            decimal
            label={t('purchasing.orderForm.packs')}
            {...field('quantity')}
            testID={`${id}-quantity`}
          />
          <AppTextInput
            label={t('purchasing.orderForm.rate')}
            prefix="₹"
            keyboardType="decimal-pad"
            {...field('rate')}
            testID={`${id}-rate`}
          />
        </FormGrid>
      </AppCard>
      <View style={styles.flash}>
        <FlashOverlay flashKey={lowStock ? line.key : null} onMount radius={radius.card} />
      </View>
    </FadeInView>
  );
}

/**
 * The flash layer covers the whole card and comes after it, so it must let touches through;
 * otherwise the fields and the remove button beneath couldn't be reached.
 */
const styles = StyleSheet.create({ flash: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
