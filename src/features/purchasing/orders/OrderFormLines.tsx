/*
 * Shows the lines of an order as cards, adds products through a picker and tells when there are
 * none. The lines live in the store passed in, which low stock can fill too; only the picker's
 * visibility is kept here. Each card edits its line through the tools that the line list hands it.
 * Lines that came from low stock carry extra data, which gives them a stock chip, an entrance and
 * a flash.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { FieldMessage } from '@/components/fields/FieldMessage';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { FormLines, type LineTools } from '@/components/forms/FormLines';
import type { FormLines as Lines } from '@/components/forms/useFormLines';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { FormGrid } from '@/components/layout/FormGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { useStore } from '@/data/useStore';
import { PackField } from '@/features/catalog/picker/PackField';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { formatQuantity } from '@/format/money';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';

import { pickedLine, type OrderFormLine } from './orderFields';

interface OrderFormLinesProps {
  /**
   * Shared with whoever else adds lines, so its content can change without a press in this
   * component.
   */
  lines: Lines<OrderFormLine>;
  /** Low stock comes on the order by itself or on a press. */
  isFilled: boolean;
  /** Why the order can't go without a product. */
  fault: Message | undefined;
  /** Raised each time that has to come into sight. */
  wantedTimes: number;
}

/** The products of an order, as they are typed. */
export function OrderFormLines({ lines, isFilled, fault, wantedTimes }: OrderFormLinesProps) {
  const t = useT();
  const { show } = useSnackbar();
  // Only the number is selected, as the heading and the empty card need no more; the cards get
  // their lines from the list below.
  const count = useStore(lines, (state) => state.lines.length);
  const [isPicking, setIsPicking] = useState(false);

  // Closes the picker in either case, then adds the product or says that it is already there.
  const pick = (product: Product) => {
    setIsPicking(false);
    // Reads the store at the moment of picking, so lines that were filled in meanwhile count too.
    // The comparison is by product, not by pack: a product on order in one pack can't be added
    // again in another, and its pack is changed on its card instead.
    if (lines.get().lines.some((line) => line.product.id === product.id)) {
      return show(t('purchasing.orderForm.already', { name: product.name }));
    }
    lines.add(pickedLine(product));
  };

  // The fault is shown inside the empty card, so it goes away with the first product. Problems of
  // single lines appear on their own cards.
  return (
    <>
      <SectionHeader
        title={t('purchasing.orderForm.products')}
        subtitle={
          count > 0 ? t('purchasing.orderForm.onOrder', { count }) : t('purchasing.orderForm.productsHint')
        }
      />
      {count === 0 && (
        <ComesIntoSight times={wantedTimes}>
          <AppCard icon="clipboard-list-outline" title={t('purchasing.orderForm.noProducts')}>
            <Text variant="bodyMedium">
              {t(
                isFilled
                  ? 'purchasing.orderForm.noProductsBody'
                  : 'purchasing.orderForm.noProductsNoSupplier',
              )}
            </Text>
            <FieldMessage error={fault} />
          </AppCard>
        </ComesIntoSight>
      )}
      <FormLines
        lines={lines}
        removedText={({ product }) => t('purchasing.orderForm.removed', { name: product.name })}
      >
        {(tools) => <OrderLineCard {...tools} />}
      </FormLines>
      <AddRowButton
        title={t('purchasing.orderForm.addProduct')}
        onPress={() => setIsPicking(true)}
        testID="order-add-product"
      />
      <ProductPicker visible={isPicking} onPick={pick} onDismiss={() => setIsPicking(false)} />
    </>
  );
}

/** One product of an order: in which pack, how many and, if that is known, for how much. */
function OrderLineCard({ line, position, problems, field, change, remove }: LineTools<OrderFormLine>) {
  const t = useT();
  // `lowStock` is null for lines without stock figures. Its `position` is the place among the
  // suggestions, unlike the `position` of the line in the form.
  const { product, packId, lowStock } = line;
  // Positions count from 1 but test IDs from 0, so the first card's fields start with `oline-0`.
  // The number belongs to the place and not to the product: after the first line is removed, the
  // second one takes over its IDs.
  const id = `oline-${position - 1}`;

  // Only low-stock lines fade in, each delayed by its place among the suggestions. That place can
  // skip numbers: if the second of three suggestions has no product, the cards carry 0 and 2.
  // Other lines pass a null flash key, and their delay is worked out from 0 while the fade is off.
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
 * The flash lies over the whole card, drawn after it. Without `pointerEvents: 'none'` this layer
 * would take the touches meant for the fields and the remove button beneath.
 */
const styles = StyleSheet.create({ flash: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
