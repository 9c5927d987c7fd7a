import type { ApiClient } from '@/api/createApiClient';
import { fewAtATime } from '@/api/fewAtATime';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';

import type { BaseUnit } from './baseUnits';
import type { DosageForm } from './dosageForms';
import type { ProductPack } from './pack';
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
  /** With the retired ones. */
  packs: ProductPack[];
  /** With the retired ones. */
  barcodes: ProductBarcode[];
}

/** Printed on the pack by its maker, or the shop's own label. */
export type BarcodeKind = 'Gtin' | 'Internal';

export interface ProductBarcode {
  id: string;
  code: string;
  kind: BarcodeKind;
  packName: string;
  isActive: boolean;
}

export const LONGEST_SHELF_CODE = 20;

/** Shelf codes are kept in capitals: "aa1" is "AA1". */
export const SHELF_CODE = /^[A-Z\d ./-]*$/;

/** Without an HSN code it can't be billed. */
export function isIncomplete({ hsnCode }: Pick<Product, 'hsnCode'>): boolean {
  return !hsnCode;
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

/** So many are offered for one search. */
export const MOST_LISTED = 20;

/** The first products whose name or generic name contains a text; without one the first of all. */
export async function searchProducts(
  api: ApiClient,
  search: string,
  { pageSize = MOST_LISTED, byEar = false }: { pageSize?: number; byEar?: boolean } = {},
): Promise<ProductSummary[]> {
  // Before anything is typed, what the branch sells most is the likeliest.
  const order = search ? { byEar } : { sortBy: 'sales' };
  const pathOf = pagePaths('/api/v1/catalog/products', { pageSize, search, ...order });
  const { items } = await api.get<PagedResult<ProductSummary>>(pathOf(1));
  return items;
}

export function fetchProduct(api: ApiClient, id: string): Promise<Product> {
  return api.get(`/api/v1/catalog/products/${id}`);
}

/** Several products by their ids, each read once. */
export async function fetchProducts(
  api: ApiClient,
  ids: readonly string[],
): Promise<ReadonlyMap<string, Product>> {
  const products = await fewAtATime([...new Set(ids)], (id) => fetchProduct(api, id));
  return new Map(products.map((product) => [product.id, product]));
}
