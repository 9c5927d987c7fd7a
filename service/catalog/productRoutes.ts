import { createHash, randomUUID } from 'node:crypto';

import type { ProductSummary } from '@/features/catalog/products/product';
import type { NewProduct, ProductInput } from '@/features/catalog/products/productChanges';
import type { ProductBatch } from '@/features/stock/batches/batch';
import { todayIst } from '@/format/dates';

import { changeProduct, changeProducts } from './changeProducts';
import { checkBaseUnit, checkProduct } from './checkProduct';
import { newPack } from './pack';
import { defaultPackOf, type Product } from './product';
import { productAnswer } from './productAnswer';
import { createBillCounts, searchProducts } from './searchProducts';
import { ownRecords } from '../records/ownRecords';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { checkPart } from '../server/refuse';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';
import { expiryStatus, type Batch } from '../stock/batch';

/** What a device needs to match barcodes and names by itself. */
interface ScanIndex {
  version: string;
  products: { id: string; name: string; barcodes: string[] }[];
}

export function productRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const billCounts = createBillCounts({ state, now });
  const products = byId(state.products, 'product.not_found');

  get('/catalog/products', 'catalog.view', ({ user, branchId, query }) => {
    // The catalogue itself is read by name.
    const isRanked = Boolean(query.search) || query.sortBy === 'sales';
    const sold = branchId && isRanked ? billCounts(branchId) : undefined;
    const soldOf = ({ id }: Product) => sold?.get(id) ?? 0;
    const find = (byEar: boolean) =>
      searchProducts(ownRecords(state.products, user), query.search ?? '', { soldOf, byEar });
    const written = find(false);
    // A person sees at once what was found for "crosin"; a bill that was read by a machine must not.
    const own = written.length === 0 && query.byEar === 'true' ? find(true) : written;
    const active = own.filter(({ isActive }) => isActive);
    // Who asks for the inactive ones looks for them, so they stand before the thousands that are sold.
    const inactive = query.includeInactive === 'true' ? own.filter(({ isActive }) => !isActive) : [];
    return pageOf([...inactive, ...active], query, summary);
  });

  get('/catalog/products/:id', 'catalog.view', products, (product) => productAnswer(state, product));

  post('/catalog/products', 'catalog.manage', ({ user, body }) => {
    const given = body as NewProduct;
    const product = checkPart('product', () => checkProduct(state, user, given.product));
    const firstPack = checkPart('firstPack', () => newPack(given.firstPack, []));
    const added = state.products.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      version: 1,
      manufacturerId: null,
      manufacturerName: null,
      ...product,
      pharmacistConfirmationRequired: false,
      baseUnit: checkBaseUnit(given.baseUnit),
      isActive: true,
      source: 'Manual',
      packs: [firstPack],
      barcodes: [],
    });
    return productAnswer(state, added);
  });

  put('/catalog/products/:id', 'catalog.manage', products, (product, { body }) => {
    nextVersion(product, body);
    const { product: given } = body as { product: ProductInput };
    return changeProduct(
      state,
      product,
      checkPart('product', () => checkProduct(state, product, given, product)),
    );
  });

  activationRoutes({ post }, '/catalog/products', 'catalog.manage', products, (product, isActive) =>
    changeProduct(state, product, { isActive }),
  );

  post('/catalog/products/bulk', 'catalog.manage', ({ user, body }) => changeProducts(state, user, body));

  get('/catalog/products/:id/batches', 'catalog.view', products, (product, { query }): ProductBatch[] => {
    const { nearExpiryDays } = settingsOf(state, product.organizationId);
    const productId = product.id;
    const here = new Set(
      state.stock.where({ productId, branchId: query.branchId }).map(({ batchId }) => batchId),
    );
    // A form offers the first one that suits it, which must not be one that was sold out long ago.
    const byUse = (a: Batch, b: Batch) =>
      Number(here.has(b.id)) - Number(here.has(a.id)) || a.expiryDate.localeCompare(b.expiryDate);
    // Who bills doesn't learn what the goods had cost.
    const answer = (batch: Batch) => ({
      id: batch.id,
      batchNumber: batch.batchNumber,
      expiryDate: batch.expiryDate,
      status: expiryStatus(batch, todayIst(now()), nearExpiryDays),
    });
    return state.batches.where({ productId }).sort(byUse).map(answer);
  });

  /** A device asks again with the version that it has. */
  get('/catalog/scan-index', 'catalog.view', ({ user, reply }): ScanIndex => {
    const index = ownRecords(state.products, user)
      .filter(({ isActive }) => isActive)
      .map(({ id, name, barcodes }) => ({ id, name, barcodes: activeCodes(barcodes) }));
    const version = createHash('sha256').update(JSON.stringify(index)).digest('hex').slice(0, 16);
    reply.header('etag', `"${version}"`);
    return { version, products: index };
  });
}

function summary(product: Product): ProductSummary {
  const { id, version, name, genericName, manufacturerName, baseUnit, shelfCode } = product;
  const { schedule, requiresPrescription, isActive, hsnCode } = product;
  return {
    id,
    version,
    name,
    genericName,
    manufacturerName,
    baseUnit,
    defaultPackName: defaultPackOf(product)?.name ?? null,
    shelfCode,
    schedule,
    requiresPrescription,
    isActive,
    incomplete: !hsnCode,
  };
}

function activeCodes(barcodes: Product['barcodes']): string[] {
  return barcodes.filter(({ isActive }) => isActive).map(({ code }) => code);
}
