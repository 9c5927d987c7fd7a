import { serviceAs } from '../e2e/serviceAs';
import type { Product, ProductSummary } from '../src/features/catalog/products/product';

/** Enough for every quantity that the bench types. */
const PACKS = 11;

/** Products that anybody can buy at the cashier's branch: well in stock, and without a prescription. */
export async function findProducts(url: string): Promise<Product[]> {
  const { ask, read } = await serviceAs(url, 'cashier');

  const { items } = await read<{ items: ProductSummary[] }>(ask('/catalog/products?pageSize=1000'));
  const products = await Promise.all(items.map(({ id }) => read<Product>(ask(`/catalog/products/${id}`))));
  const isSold = await Promise.all(
    products.map(async ({ id: productId, packs: [pack] }) => {
      const lines = [{ productId, packId: pack?.id, quantity: PACKS, batchId: null, discountPercent: null }];
      return (await ask('/sales/quote', { branchId: 'kothrud', customerId: null, prescription: null, lines }))
        .ok;
    }),
  );
  return products.filter((_, index) => isSold[index]);
}
