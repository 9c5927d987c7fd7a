/*
 * Lets a manager stop selling a product or take it up again, through one activation card that
 * holds the texts for both directions. The request goes out from here, but the product stays with
 * the caller: a success passes the answered product up with a message, and a refusal is just
 * reported.
 */
import { ActivationZone } from '@/components/cards/ActivationZone';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { Product } from '../products/product';
import { setProductActive } from '../products/productChanges';

interface SellingZoneProps {
  product: Product;
  /**
   * Must put the new product in place, since the card draws its state from the prop.
   */
  onChanged: (product: Product, message: string) => void;
  onRefused: () => void;
}

/** Stops selling a product, and sells it again. */
export function SellingZone({ product, onChanged, onRefused }: SellingZoneProps) {
  const t = useT();
  const { api } = useAuth();
  const { name } = product;
  // The message is chosen by isActive in the server's answer, so it tells what the product now is.
  return (
    <ActivationZone
      record={product}
      stop={{
        hint: t('catalog.detail.stopHint'),
        button: t('catalog.detail.stopSelling'),
        title: t('catalog.detail.stopTitle'),
        message: t('catalog.detail.stopMessage', { name }),
        confirm: t('catalog.detail.stopConfirm'),
      }}
      resume={{
        hint: t('catalog.detail.inactiveHint'),
        button: t('catalog.detail.sellAgain'),
        title: t('catalog.detail.sellAgainTitle'),
        message: t('catalog.detail.sellAgainMessage', { name }),
        confirm: t('catalog.detail.sellAgainConfirm'),
      }}
      send={({ id }, isActive) => setProductActive(api, id, isActive)}
      onDone={(changed) =>
        onChanged(changed, t(changed.isActive ? 'catalog.detail.activated' : 'catalog.detail.deactivated'))
      }
      onRefused={onRefused}
      testID="product-selling"
    />
  );
}
