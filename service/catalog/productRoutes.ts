import type { NewProduct, ProductInput } from '@/features/catalog/products/productChanges';

import { changeProducts } from './changeProducts';
import { changeProduct, checkProduct, newProduct, productAnswer, productSummary } from './product';
import { createProductList } from './searchProducts';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { checkPart } from '../server/refuse';
import type { Service } from '../server/service';

export function productRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const listProducts = createProductList({ state, now });
  const products = byId(state.products, 'product.not_found');

  get('/catalog/products', 'catalog.view', ({ user, branchId, query }) =>
    pageOf(listProducts(user, branchId, query), query, productSummary),
  );

  get('/catalog/products/:id', 'catalog.view', products, (product) => productAnswer(state, product));

  post('/catalog/products', 'catalog.manage', ({ user, body }) =>
    productAnswer(state, state.products.put(newProduct(state, user, body as NewProduct))),
  );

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
