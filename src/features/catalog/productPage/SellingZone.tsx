import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { useRecordAction } from '@/data/useRecordAction';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { Product } from '../products/product';
import { setProductActive } from '../products/productChanges';

interface SellingZoneProps {
  product: Product;
  onChanged: (product: Product, message: string) => void;
  onRefused: () => void;
}

/** Stops selling a product, and sells it again. */
export function SellingZone({ product, onChanged, onRefused }: SellingZoneProps) {
  const t = useT();
  const { api } = useAuth();
  const change = useRecordAction({
    send: ({ id, isActive }: Product) => setProductActive(api, id, !isActive),
    onDone: (changed) =>
      onChanged(changed, t(changed.isActive ? 'catalog.detail.activated' : 'catalog.detail.deactivated')),
    onRefused,
  });
  const { name, isActive: stops } = change.asked ?? product;

  return (
    <DangerZone>
      <Text variant="bodyMedium">
        {t(product.isActive ? 'catalog.detail.stopHint' : 'catalog.detail.inactiveHint')}
      </Text>
      <AppButton
        variant={product.isActive ? 'destructive' : 'secondary'}
        icon={product.isActive ? 'store-off-outline' : 'restore'}
        title={t(product.isActive ? 'catalog.detail.stopSelling' : 'catalog.detail.sellAgain')}
        onPress={() => change.ask(product)}
        testID="product-selling"
      />
      <ConfirmDialog
        {...change.dialog}
        destructive={stops}
        title={t(stops ? 'catalog.detail.stopTitle' : 'catalog.detail.sellAgainTitle')}
        message={t(stops ? 'catalog.detail.stopMessage' : 'catalog.detail.sellAgainMessage', { name })}
        confirmLabel={t(stops ? 'catalog.detail.stopConfirm' : 'catalog.detail.sellAgainConfirm')}
      />
    </DangerZone>
  );
}
