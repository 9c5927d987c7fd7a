/*
 * Keeps the substitute offers in step with the products on the shown bill, and shows the offer for
 * the line the cashier wants to replace. An effect hands the bill's products, the short ones and
 * the low ones to the `substitutes` store; the sheet reads its offer back from there by product
 * ID.
 */
import { useEffect } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useEachFocus } from '@/data/useEachFocus';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useStore } from '@/data/useStore';
import { fetchProduct } from '@/features/catalog/products/product';
import { fetchLowStock } from '@/features/stock/lowStock/lowStock';
import { canLookUpSubstitutes } from '@/features/substitutes/access';
import { SubstitutesSheet } from '@/features/substitutes/candidates/SubstitutesSheet';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { useCounter } from './useCounter';

/** Finds out what could be sold in place of products that are short, and offers it. */
export function Substitutes() {
  const t = useT();
  const auth = useAuth();
  const { api, branch } = auth;
  const branchId = branch?.branchId ?? '';
  const { show } = useSnackbar();
  const { bills, quote, substitutes, replacing, addProduct } = useCounter();
  const isOn = canLookUpSubstitutes(auth);

  const billKey = useStore(bills, ({ shown }) => shown.key);
  // The set drops repeats: two lines of the same product give one ID to look up.
  const productIds = useStore(bills, ({ shown }) => [
    ...new Set(shown.lines.map(({ product }) => product.id)),
  ]);
  const shortIds = useStore(quote, ({ shortProducts }) => shortProducts);
  const { data: lowStock } = useOptionalQuery(() => fetchLowStock(api, branchId), [branchId], {
    enabled: isOn && productIds.length > 0,
  });

  useEffect(() => {
    if (!isOn || productIds.length === 0) {
      substitutes.forget();
      return;
    }
    // Until the low stock has loaded there is no array, and the short products are followed alone.
    // The effect runs again once the data arrives.
    const lowIds = Array.isArray(lowStock) ? lowStock.map(({ productId }) => productId) : [];
    substitutes.follow(productIds, shortIds, lowIds);
  }, [substitutes, isOn, productIds, shortIds, lowStock]);

  useEachFocus(substitutes.refresh);

  const { lineKey, opener } = useStore(replacing, (state) => state);
  // Undefined when no line was chosen, and also when the line has been removed or another bill is
  // on screen.
  const line = useStore(bills, ({ shown }) => shown.lines.find(({ key }) => key === lineKey));
  const productId = line?.product.id ?? '';
  const offer = useStore(substitutes, ({ offers }) => offers[productId]);

  // The opener stays in the store, because the sheet still needs it to give the focus back.
  const close = () => replacing.set({ lineKey: null, opener });

  if (!isOn) return null;
  return (
    <SubstitutesSheet
      line={line}
      data={offer?.data}
      error={offer?.error}
      onRetry={() => void substitutes.ask(productId)}
      onAdd={async (candidate) => {
        // Fetching comes before closing, so the sheet stays open if the product can't be fetched.
        const product = await fetchProduct(api, candidate.productId);
        close();
        // `billKey` is the bill of the render in which the candidate was picked, even if another
        // is shown by now. On false `addProduct` has already told the cashier, so no success
        // message follows.
        const isAdded = addProduct(billKey, product);
        if (isAdded) show(t('billing.counter.substituteAdded', { name: product.name }));
      }}
      onDismiss={close}
      returnFocusRef={opener}
    />
  );
}
