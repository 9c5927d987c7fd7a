import { randomUUID } from 'node:crypto';

import type { ProductSummary } from '@/features/catalog/products/product';
import type { NewProduct, ProductInput } from '@/features/catalog/products/productChanges';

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
