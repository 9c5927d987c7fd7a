import { DEMO_PASSWORD } from '../service/demo/people';
import type { Product, ProductSummary } from '../src/features/catalog/products/product';

/** Enough for every quantity that the bench types. */
const PACKS = 11;

/** Products that anybody can buy at the cashier's branch: well in stock, and without a prescription. */
export async function findProducts(url: string): Promise<Product[]> {
  const headers: Record<string, string> = { 'Content-Type': 'application/json' };
  const ask = (path: string, body?: object) =>
    fetch(`${url}/api/v1${path}`, {
      method: body ? 'POST' : 'GET',
      headers,
      body: body && JSON.stringify(body),
    });
  const read = async <T>(answer: Promise<Response>) => (await (await answer).json()) as T;

  const who = { username: 'cashier', password: DEMO_PASSWORD, deviceName: 'bench' };
  const { accessToken } = await read<{ accessToken: string }>(ask('/auth/login', who));
  Object.assign(headers, { Authorization: `Bearer ${accessToken}`, 'X-Branch-Id': 'kothrud' });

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
