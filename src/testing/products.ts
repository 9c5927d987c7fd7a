import { withoutNulls } from '@/api/withoutNulls';
import type { Product, ProductSummary } from '@/features/catalog/products/product';

/** A medicine of the catalogue as the server of tests gives it: tablets in strips of ten, sold loose too, unless the test says otherwise. */
export function testProduct(change: Partial<Product> & Pick<Product, 'id' | 'name'>): Product {
  return withoutNulls<Product>({
    version: 1,
    genericName: 'Paracetamol',
    composition: null,
    dosageForm: 'Tablet',
    manufacturerId: null,
    manufacturerName: null,
    hsnCode: '30049099',
    hsnDescription: null,
    schedule: 'NotScheduled',
    requiresPrescription: false,
    isNarcotic: false,
    pharmacistConfirmationRequired: false,
    allowLooseSale: true,
    storage: null,
    notes: null,
    shelfCode: null,
    defaultDiscountPercent: null,
    baseUnit: 'Tablet',
    isActive: true,
    incomplete: false,
    source: 'Manual',
    packs: [
      { id: `${change.id}-strip`, name: 'Strip of 10', unitsPerPack: 10, isDefault: true, isActive: true },
    ],
    barcodes: [],
    ...change,
  });
}

/** The product as a search of the server gives it. */
export function summaryOf({ packs, ...product }: Product): ProductSummary {
  return { ...product, defaultPackName: packs.find(({ isDefault }) => isDefault)?.name ?? null };
}

/** One page with all that there is. */
export function pageOf<Row>(items: Row[]) {
  return { items, page: 1, pageSize: items.length, totalCount: items.length };
}
