/*
 * Draws a card whose button puts low-stock products on the order; the adding itself and its busy
 * state belong to the fill passed in.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';

import type { LowStockFill } from './useLowStockFill';

interface SmartFillProps {
  fill: LowStockFill;
  /** A supplier is chosen. */
  canFill: boolean;
}

/** Offers to put on an order what runs out and comes from its supplier. */
export function SmartFill({ fill, canFill }: SmartFillProps) {
  // canFill does two things: it enables the button and picks the text, which asks about the
  // supplier while none is chosen. This keeps the disabled button explained.
  const t = useT();
  return (
    <AppCard
      icon="auto-fix"
      title={t('purchasing.orderForm.smartFill')}
      actions={
        <AppButton
          variant="tonal"
          icon="playlist-plus"
          title={t('purchasing.orderForm.addLowStock')}
          disabled={!canFill}
          loading={fill.busy}
          onPress={fill.add}
          testID="order-suggest"
        />
      }
    >
      <Text variant="bodyMedium">
        {t(canFill ? 'purchasing.orderForm.smartFillBody' : 'purchasing.orderForm.smartFillNoSupplier')}
      </Text>
    </AppCard>
  );
}
