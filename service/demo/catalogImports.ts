/*
 * Adds two records of past catalog imports, whose totals are counted from the products now in the
 * state. The products must therefore be there first, or the totals would be zero.
 */
import type { Demo } from './demo';
import { PHARMACY } from './organizations';

/** The lists from which the pharmacy's own line and then all other products came. */
export function demoCatalogImports({ state, past }: Demo): void {
  const lists = [
    { fileName: 'nirjhari-generics.csv', sourceDescription: 'Nirjhari Generics, full range', daysAgo: 412 },
    {
      fileName: 'sahyog-product-list.xlsx',
      sourceDescription: 'Sahyog Pharma Agencies, all makers',
      daysAgo: 409,
    },
  ];
  lists.forEach(({ fileName, sourceDescription, daysAgo }, index) => {
    const isOwnLine = index === 0;
    // The first list takes the products of one manufacturer and the second takes the rest, so each
    // product is counted in exactly one of them and the totals add up to the whole catalog.
    const products = state.products.filter(
      ({ manufacturerId }) => (manufacturerId === 'nirjhari-generics') === isOwnLine,
    );
    state.catalogImports.put({
      id: `import-${index + 1}`,
      organizationId: PHARMACY,
      fileName,
      sourceDescription,
      importedAt: new Date(past(daysAgo).now()).toISOString(),
      productsCreated: products.length,
      packsCreated: products.flatMap(({ packs }) => packs).length,
      barcodesCreated: products.flatMap(({ barcodes }) => barcodes).length,
    });
  });
}
