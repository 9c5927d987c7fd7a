import type { ApiClient } from '@/api/createApiClient';
import { fewAtATime } from '@/api/fewAtATime';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';

import type { ProductBarcode } from './barcode';
import type { BaseUnit } from './baseUnits';
import type { DosageForm } from './dosageForms';
import type { NewPack, ProductPack } from './pack';
import type { Schedule } from './schedules';
import type { Storage } from './storage';

/** A medicine or another article that the pharmacy sells. */
export interface Product {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  /** As printed on the pack. */
  name: string;
  genericName: string | null;
  /** As printed on the pack; what a pharmacist confirmed is a record of its own. */
  composition: string | null;
  dosageForm: DosageForm | null;
  manufacturerId: string | null;
  manufacturerName: string | null;
  hsnCode: string | null;
  hsnDescription: string | null;
  schedule: Schedule;
  requiresPrescription: boolean;
  isNarcotic: boolean;
  pharmacistConfirmationRequired: boolean;
  /** May be sold in base units, less than a whole pack. */
  allowLooseSale: boolean;
  /** Null counts as ambient. */
  storage: Storage | null;
  notes: string | null;
  /** Where it is kept, such as AA1. */
  shelfCode: string | null;
  /** What new bill lines start with; null or 0 for none. */
  defaultDiscountPercent: number | null;
  /** What its stock is counted in. */
  baseUnit: BaseUnit;
  isActive: boolean;
  /** As `isIncomplete` says. */
  incomplete: boolean;
  /** "Import" when it came from a product list. */
  source: string;
  /** All packs, retired ones too. */
  packs: ProductPack[];
  /** All barcodes, retired ones too. */
  barcodes: ProductBarcode[];
}

/** A product as lists and searches show it. */
export interface ProductSummary extends Pick<
  Product,
  | 'id'
  | 'version'
  | 'name'
  | 'genericName'
  | 'manufacturerName'
  | 'baseUnit'
  | 'shelfCode'
  | 'schedule'
  | 'requiresPrescription'
  | 'isActive'
  | 'incomplete'
> {
  defaultPackName: string | null;
}

/** The fields of a product that people fill in, whether it is new or edited. */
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

export interface NewProduct {
  product: ProductInput;
  baseUnit: BaseUnit;
  firstPack: NewPack;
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

export const LONGEST_SHELF_CODE = 20;

/** The form of shelf codes, which are kept in capitals: "aa1" becomes "AA1". */
export const SHELF_CODE = /^[A-Z\d ./-]*$/;

/** Whether a product can't be billed yet, for lack of an HSN code. */
export function isIncomplete({ hsnCode }: Pick<Product, 'hsnCode'>): boolean {
  return !hsnCode;
}

/** The most products that a search gives. */
export const MOST_LISTED = 20;

const PRODUCTS = '/api/v1/catalog/products';

/** The first products whose name or generic name contains a text; without one the first of all. */
export async function searchProducts(
  api: ApiClient,
  search: string,
  { pageSize = MOST_LISTED, byEar = false }: { pageSize?: number; byEar?: boolean } = {},
): Promise<ProductSummary[]> {
  // Before anything is typed, what the branch sells most is the likeliest.
  const order = search ? { byEar } : { sortBy: 'sales' };
  const pathOf = pagePaths(PRODUCTS, { pageSize, search, ...order });
  const { items } = await api.get<PagedResult<ProductSummary>>(pathOf(1));
  return items;
}

export function fetchProduct(api: ApiClient, id: string): Promise<Product> {
  return api.get(`${PRODUCTS}/${id}`);
}

/** Several products by their ids, each read once. */
export async function fetchProducts(
  api: ApiClient,
  ids: readonly string[],
): Promise<ReadonlyMap<string, Product>> {
  const products = await fewAtATime([...new Set(ids)], (id) => fetchProduct(api, id));
  return new Map(products.map((product) => [product.id, product]));
}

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
export function setProductActive(
  api: ApiClient,
  id: string,
  isActive: boolean,
  idempotencyKey: string,
): Promise<Product> {
  return api.post(`${PRODUCTS}/${id}/${isActive ? 'activate' : 'deactivate'}`, undefined, { idempotencyKey });
}

export function changeProducts(
  api: ApiClient,
  change: BulkChange,
  idempotencyKey: string,
): Promise<{ updated: number }> {
  return api.post(`${PRODUCTS}/bulk`, change, { idempotencyKey });
}
