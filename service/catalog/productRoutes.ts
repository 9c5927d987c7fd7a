/*
 * Connects the catalogue's paths to the functions that hold its rules. A route names the
 * permission it needs, and where its path holds a product's id, a shared lookup turns that into
 * the product that the handler receives. Changes to packs, barcodes and the active flag go through
 * one helper, while creating, editing, bulk changes and shelf moves have functions of their own.
 * The list function is made once, when the routes are registered, and serves each request for the
 * list.
 */
import type { NewBarcode } from '@/features/catalog/products/barcode';
import type { NewPack } from '@/features/catalog/products/pack';
import type { BulkChange, NewProduct, ProductInput } from '@/features/catalog/products/product';

import { addBarcode, retireBarcode } from './barcode';
import { makePackDefault, addPack, retirePack, renamePack } from './pack';
import {
  changeProduct,
  changeProducts,
  moveShelf,
  createProduct,
  editProduct,
  productAnswer,
  productSummary,
  type Product,
} from './product';
import { createProductList } from './searchProducts';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';

/** The catalogue. Every change of a product, its packs and its barcodes answers the whole product. */
export function productRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const listProducts = createProductList({ state, now });
  const products = byId(state.products, 'product.not_found');
  // The pack and barcode functions work out the changed fields from the product, and changeProduct
  // gets them together with the state. If such a function throws, changeProduct isn't reached.
  const change = (product: Product, changes: Partial<Product>) => changeProduct(state, product, changes);

  get('/catalog/products', 'catalog.view', ({ user, branchId, query }) =>
    pageOf(listProducts(user, branchId, query), query, productSummary),
  );

  get('/catalog/products/:id', 'catalog.view', products, (product) => productAnswer(state, product));

  post('/catalog/products', 'catalog.manage', ({ user, body }) =>
    createProduct(state, user, body as NewProduct),
  );

  // The version is the one that the caller had read. A second edit with the same version is
  // answered with concurrency_conflict, so it can't overwrite the first.
  put('/catalog/products/:id', 'catalog.manage', products, (product, { body }) =>
    editProduct(service, product, body as { product: ProductInput; version: number }),
  );

  activationRoutes({ post }, '/catalog/products', 'catalog.manage', products, (product, isActive) =>
    change(product, { isActive }),
  );

  post('/catalog/products/bulk', 'catalog.manage', ({ user, body }) =>
    changeProducts(state, user, body as BulkChange),
  );

  post('/catalog/products/shelf-move', 'catalog.manage', ({ user, body }) =>
    moveShelf(state, user, body as { from?: string; to?: string }),
  );

  post('/catalog/products/:id/packs', 'catalog.manage', products, (product, { body }) =>
    change(product, addPack(product, body as NewPack)),
  );

  // Takes the name alone from the body, so units sent along change nothing.
  put('/catalog/products/:id/packs/:packId', 'catalog.manage', products, (product, { params, body }) =>
    change(product, renamePack(product, params.packId, (body as NewPack).name)),
  );

  post('/catalog/products/:id/packs/:packId/default', 'catalog.manage', products, (product, { params }) =>
    change(product, makePackDefault(product, params.packId)),
  );

  post('/catalog/products/:id/packs/:packId/retire', 'catalog.manage', products, (product, { params }) =>
    change(product, retirePack(product, params.packId)),
  );

  // Adding gets the whole state, unlike retiring: a code in use on another product has to be
  // refused.
  post('/catalog/products/:id/barcodes', 'catalog.manage', products, (product, { body }) =>
    change(product, addBarcode(state, product, body as NewBarcode)),
  );

  post(
    '/catalog/products/:id/barcodes/:barcodeId/retire',
    'catalog.manage',
    products,
    (product, { params }) => change(product, retireBarcode(product, params.barcodeId)),
  );
}
