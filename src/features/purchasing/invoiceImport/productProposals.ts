import type { ApiClient } from '@/api/createApiClient';
import { mappedCell, type BuiltCsv, type ColumnMapping } from '@/devices/imports/columnMapping';
import type { CsvRecord } from '@/devices/imports/csvTable';
import type { ImportProblem } from '@/devices/imports/importProblem';
import {
  buildNewProductsCsv,
  sendCatalogImport,
  type CatalogImportRequest,
  type CatalogImportResult,
  type NewProductProposal,
} from '@/features/catalog/imports/catalogImport';
import { unitsFromPack } from '@/features/catalog/imports/packSizes';
import { baseUnitFrom } from '@/features/catalog/products/baseUnits';
import { isPackSize } from '@/features/catalog/products/pack';
import { message, type Message } from '@/i18n/message';

import type { InvoiceColumn, ReceiptImportResult } from './supplierInvoice';

/**
 * The details of a new product that the user has typed. The units stand under the name of the pack in small
 * letters.
 */
export interface ProductEdits extends Partial<
  Pick<NewProductProposal, 'schedule' | 'baseUnit' | 'hsn' | 'prescription'>
> {
  units?: Record<string, string>;
}

/** In these columns an item may be named that the catalogue lacks. */
const PRODUCT_COLUMNS: unknown[] = ['product_name', 'barcode', 'pack'] satisfies InvoiceColumn[];

export function isProductMissing({ column, code }: ImportProblem): boolean {
  return PRODUCT_COLUMNS.includes(column) && code !== 'product.inactive';
}

/**
 * The products of an invoice that the catalogue lacks, each with all its packs, as far as the invoice tells.
 */
export function unknownProducts(
  { errors }: Pick<ReceiptImportResult, 'errors'>,
  rows: readonly CsvRecord[],
  mapping: ColumnMapping,
): NewProductProposal[] {
  const proposals = new Map<string, NewProductProposal & { codes: Set<string> }>();
  for (const { code, line } of errors) {
    // The header of what was sent is line 1, and every row gave one line.
    const row = rows[(line ?? 0) - 2];
    if (code !== 'product.not_found' || !row) continue;
    const cell = (column: InvoiceColumn) => mappedCell(row, mapping[column]);
    const [name, pack, hsn] = [cell('product_name'), cell('pack'), cell('hsn_code')];
    if (!name || !pack) continue;

    const key = name.toLowerCase();
    const known = proposals.get(key);
    const proposal = known ?? { ...blankProposal(key, name), codes: new Set<string>() };
    if (hsn) proposal.codes.add(hsn);
    if (!proposal.packs.some((other) => other.name.toLowerCase() === pack.toLowerCase())) {
      proposal.packs.push({ name: pack, units: unitsFromPack(pack) ?? '', line: row.line });
    }
    proposals.set(key, proposal);
  }
  return [...proposals.values()].map(({ codes, ...proposal }) => ({
    ...proposal,
    hsn: codes.size === 1 ? [...codes].join() : '',
    baseUnit: baseUnitFrom(proposal.name, ...proposal.packs.map(({ name }) => name)) ?? '',
  }));
}

function blankProposal(key: string, name: string): NewProductProposal {
  return { key, name, hsn: '', schedule: '', prescription: false, baseUnit: '', packs: [] };
}

export function withEdits(proposal: NewProductProposal, edits: ProductEdits = {}): NewProductProposal {
  const { units = {}, ...changes } = edits;
  const packs = proposal.packs.map((pack) => ({
    ...pack,
    units: units[pack.name.toLowerCase()] ?? pack.units,
  }));
  return { ...proposal, ...changes, packs };
}

/** The first thing that is missing before an invoice's new products can be made. */
export function missingIn(products: readonly NewProductProposal[]): Message {
  if (products.some(({ schedule }) => !schedule))
    return message('purchasing.import.newProducts.needSchedule');
  const isIncomplete = products.some(
    ({ baseUnit, packs }) => !baseUnit || packs.some(({ units }) => !isPackSize(units)),
  );
  return isIncomplete ? message('purchasing.import.newProducts.needUnits') : null;
}

export interface ProductsOutcome extends Pick<
  CatalogImportResult,
  'imported' | 'productsCreated' | 'errors'
> {
  /** The lines of the invoice's file, by those of the list that was sent. */
  lines: BuiltCsv['lines'];
  /** The names of those without an HSN code. */
  withoutHsn: string[];
}

/**
 * Makes all the products or none. One whose HSN code the tax master lacks is made without the code. There is
 * no check beforehand: after a lost answer it would refuse what was made already.
 */
export async function createProducts(
  api: ApiClient,
  products: readonly NewProductProposal[],
  about: Pick<CatalogImportRequest, 'fileName' | 'sourceDescription'>,
): Promise<ProductsOutcome> {
  const send = async (given: readonly NewProductProposal[]) => {
    const { csv, lines, keys } = buildNewProductsCsv(given);
    const result = await sendCatalogImport(
      api,
      { ...about, createManufacturers: false, csv },
      { dryRun: false },
    );
    const withoutHsn = given.filter(({ hsn }) => !hsn.trim()).map(({ name }) => name);
    return { ...result, lines, keys, withoutHsn };
  };

  const made = await send(products);
  const refused = made.errors
    .filter(({ column }) => column === 'hsn_code')
    .map(({ line }) => made.keys[line ?? 0]);
  if (refused.length === 0) return made;
  return send(products.map((product) => (refused.includes(product.key) ? { ...product, hsn: '' } : product)));
}
