import { useRef } from 'react';

import type { ApiClient } from '@/api/createApiClient';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import type { FormLines } from '@/components/forms/useFormLines';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction, type Action } from '@/data/useAction';
import { fetchProducts, type Product } from '@/features/catalog/products/product';
import { decimalText } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { pickedLine, type OrderFormLine } from './orderFields';
import { fetchSuggestions, type OrderSuggestion } from './purchaseOrder';

interface FillTools extends Pick<Action, 'busy' | 'error'> {
  /** Adds what runs out and belongs to the chosen supplier. */
  add: () => void;
  /** Tells whose order it is now; puts that supplier's products in place of those that came by themselves before. */
  follow: (supplierId: string) => void;
}

interface AddLowStockProps {
  fill: FillTools;
  /** A supplier is chosen. */
  canFill: boolean;
}

/** Offers to add the supplier's products that are running out to an order. */
export function AddLowStock({ fill, canFill }: AddLowStockProps) {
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

/** Adds products that are running out to an order: by itself when a supplier is chosen, or on a press. */
export function useAddLowStock(
  lines: FormLines<OrderFormLine>,
  { supplierId, isAutomatic }: { supplierId: string; isAutomatic: boolean },
): FillTools {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const chosen = useRef(supplierId);
  /** Whose products came by themselves last, and their lines. */
  const followed = useRef({ supplierId: '', keys: [] as readonly string[] });

  const fill = (replaced: readonly string[]) =>
    run(async () => {
      const isKept = ({ key }: OrderFormLine) => !replaced.includes(key);
      const kept = () => lines.get().lines.filter(isKept);
      const found = await findForChosen(chosen, (id) =>
        lowStockLines(api, branch?.branchId ?? '', id, productIds(kept())),
      );
      // Somebody may have added one of them by hand meanwhile.
      const there = productIds(kept());
      const added = found.filter(({ product }) => !there.includes(product.id));
      lines.update((now) => [...now.filter(isKept), ...added]);
      if (added.length === 0) show(t('purchasing.orderForm.noneToAdd'));
      else show(t('purchasing.orderForm.added', { count: added.length }), { tone: 'success' });
      return added.map(({ key }) => key);
    });

  return {
    busy,
    error,
    add: () => void fill([]),
    follow(id) {
      chosen.current = id;
      if (!isAutomatic || !id || id === followed.current.supplierId) return;
      followed.current = { ...followed.current, supplierId: id };
      void fill(followed.current.keys).then((keys) => {
        if (keys) followed.current = { ...followed.current, keys };
      });
    },
  };
}

const productIds = (lines: readonly OrderFormLine[]) => lines.map(({ product }) => product.id);

/** What is found for a supplier who is no longer chosen counts for nothing: it is looked for again. */
async function findForChosen<Found>(
  chosen: { readonly current: string },
  find: (supplierId: string) => Promise<Found>,
): Promise<Found> {
  const supplierId = chosen.current;
  const { result, failure } = await outcomeOf(() => find(supplierId));
  if (chosen.current !== supplierId) return findForChosen(chosen, find);
  if (failure) throw failure;
  return result as Found;
}

/** What runs out and last came from the supplier, or from nobody yet. */
async function lowStockLines(
  api: ApiClient,
  branchId: string,
  supplierId: string,
  onOrder: readonly string[],
): Promise<OrderFormLine[]> {
  const taken = (await fetchSuggestions(api, branchId)).filter(
    ({ productId, lastSupplierId }) =>
      (!lastSupplierId || lastSupplierId === supplierId) && !onOrder.includes(productId),
  );
  const products = await fetchProducts(
    api,
    taken.map(({ productId }) => productId),
  );
  return taken.flatMap((suggestion, position) => {
    const product = products.get(suggestion.productId);
    return product ? [suggestedLine(suggestion, product, position)] : [];
  });
}

function suggestedLine(
  { packId, suggestedPacks, lastRatePerPack, sellable, minimumQuantity }: OrderSuggestion,
  product: Product,
  position: number,
): OrderFormLine {
  return {
    ...pickedLine(product),
    packId: packId ?? '',
    quantity: decimalText(suggestedPacks),
    rate: decimalText(lastRatePerPack),
    lowStock: { sellable, minimumQuantity, position },
  };
}
