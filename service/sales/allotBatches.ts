import { translate } from '@/i18n/translate';

import type { SaleLine } from './checkSale';
import type { SaleTerms } from './saleQuote';
import { unitWord } from '../catalog/product';
import { refuse } from '../server/refuse';
import { exactQuantity } from '../stock/quantity';
import { takeUnits, type Lot } from '../stock/sellingOrder';

/**
 * Gives each line its batches; what one line takes is gone for the next. A scanned batch goes to its own line first, and
 * others make up for what the books no longer have of it. All short lines are refused at once.
 */
export function allotBatches(lines: SaleLine[], { lots, today }: SaleTerms): { line: SaleLine; lot: Lot }[] {
  const left = new Map(lots);
  const serve = (line: SaleLine) => {
    const { product, units, unitsPerSaleUnit } = line;
    const shelf = left.get(product.id) ?? [];
    const isScanned = ({ batch }: Lot) => batch.id === line.batch?.id;
    const scannedFirst = [...shelf.filter(isScanned), ...shelf.filter((lot) => !isScanned(lot))];
    const isGood = ({ batch }: Lot) => batch.expiryDate >= today;
    const result = takeUnits(scannedFirst, units, isGood, unitsPerSaleUnit);
    const isSame = (lot: Lot) => (other: Lot) => other.batch === lot.batch && other.location === lot.location;
    left.set(
      product.id,
      shelf.flatMap((lot) => result.left.find(isSame(lot)) ?? []),
    );
    return { line, ...result };
  };
  const served = [...lines.filter(({ batch }) => batch), ...lines.filter(({ batch }) => !batch)]
    .map(serve)
    .sort((a, b) => a.line.number - b.line.number);

  const shortages = served
    .filter(({ missing }) => missing > 0)
    .map(({ line, missing }) => shortage(line, exactQuantity(line.units - missing)));
  if (shortages.length > 0) refuse('stock.insufficient', { detail: shortages.join('\n') });
  return served.flatMap(({ line, taken }) => taken.map((lot) => ({ line, lot })));
}

function shortage({ number, product }: SaleLine, available: number): string {
  const values = { line: number, available, unit: unitWord(product, available), product: product.name };
  return translate('en', 'errors.stock.insufficient_sellable', values);
}
