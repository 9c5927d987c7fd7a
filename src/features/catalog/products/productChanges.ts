import type { ApiClient } from '@/api/createApiClient';

import type { BaseUnit } from './baseUnits';
import type { ProductPack } from './pack';
import type { BarcodeKind, Product, ProductSummary } from './product';

/** What people say about a product, whether it is new or edited. */
export interface ProductInput extends Pick<
  Product,
  | 'name'
  | 'genericName'
  | 'composition'
  | 'dosageForm'
  | 'manufacturerId'
  | 'hsnCode'
  | 'schedule'
  | 'requiresPrescription'
  | 'isNarcotic'
  | 'allowLooseSale'
  | 'storage'
  | 'notes'
> {
  /** Blank for none; the server keeps it in capitals. */
  shelfCode: string;
  /** 0 for none. */
  defaultDiscountPercent: number;
}

export type NewPack = Pick<ProductPack, 'name' | 'unitsPerPack'>;

export interface NewProduct {
  product: ProductInput;
  baseUnit: BaseUnit;
  firstPack: NewPack;
}

export interface NewBarcode {
  code: string;
  kind: BarcodeKind;
  /** Without it the server takes the default pack. */
  packId?: string;
}

/** What the form for another barcode begins with: most codes are printed by the maker. */
export function firstBarcode({ packs }: Pick<Product, 'packs'>): NewBarcode {
  return { code: '', kind: 'Gtin', packId: packs.find(({ isDefault }) => isDefault)?.id };
}

/** How many products can be changed at once. */
export const MOST_CHANGED = 500;

/** One thing set on many products at once; only one of the three carries a value. */
export interface BulkChange {
  products: Pick<ProductSummary, 'id' | 'version'>[];
  hsnCode: string | null;
  manufacturerId: string | null;
  shelfCode?: string;
}

const PRODUCTS = '/api/v1/catalog/products';

export function createProduct(
  api: ApiClient,
  product: NewProduct,
  idempotencyKey?: string,
): Promise<Product> {
  return api.post(PRODUCTS, product, { idempotencyKey });
}

export function editProduct(
  api: ApiClient,
  { id, version }: Pick<Product, 'id' | 'version'>,
  product: ProductInput,
): Promise<Product> {
  return api.put(`${PRODUCTS}/${id}`, { product, version });
}

/** Stops selling a product, or sells it again. */
export function setProductActive(api: ApiClient, id: string, isActive: boolean): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/${isActive ? 'activate' : 'deactivate'}`);
}

export function addPack(api: ApiClient, id: string, pack: NewPack): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/packs`, pack);
}

export function renamePack(api: ApiClient, id: string, packId: string, name: string): Promise<Product> {
  return api.put(`${PRODUCTS}/${id}/packs/${packId}`, { name });
}

export function makePackDefault(api: ApiClient, id: string, packId: string): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/packs/${packId}/default`);
}

/** Its barcodes are retired with it. */
export function retirePack(api: ApiClient, id: string, packId: string): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/packs/${packId}/retire`);
}

export function addBarcode(api: ApiClient, id: string, barcode: NewBarcode): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/barcodes`, barcode);
}

export function retireBarcode(api: ApiClient, id: string, barcodeId: string): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/barcodes/${barcodeId}/retire`);
}

export function changeProducts(
  api: ApiClient,
  change: BulkChange,
  idempotencyKey: string,
): Promise<{ updated: number }> {
  return api.post(`${PRODUCTS}/bulk`, change, { idempotencyKey });
}
