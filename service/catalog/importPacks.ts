import type { ImportColumn } from '@/features/catalog/imports/importColumns';
import { barcodeKind } from '@/features/catalog/products/barcode';
import { comesInStrips } from '@/features/catalog/products/baseUnits';
import type { ProductPack } from '@/features/catalog/products/pack';

import { barcodeOn, checkBarcode, newBarcode } from './barcode';
import { checkNotRounded, type importCells } from './importCells';
import { packNameFor, packsLike, stripInBox, writtenPackSize } from './importUnits';
import { newPack } from './pack';
import type { Product } from './product';
import type { ImportRow } from '../imports/importRows';
import type { State } from '../records/state';
import { fieldMessage, refuse } from '../server/refuse';

type Row = ImportRow<ImportColumn>;

interface ProductList {
  state: State;
  cells: ReturnType<typeof importCells>;
  /** It brings the new medicines of a supplier's bill. */
  isBill: boolean;
  /** The product was in the catalogue before the list. */
  isOld: boolean;
}

const BARCODE_KINDS = { Gtin: true, Internal: true };

/**
 * A product with the pack and the barcode that a row names, where it lacks them. Of a box of strips it gets the strip,
 * too.
 */
export function withListedPack(row: Row, before: Product, list: ProductList): Product {
  const { isOld, isBill, cells } = list;
  const { filledIn, yesOrNo } = cells;
  const name = row.read('pack_name', filledIn('pack_name'));
  if (!name) return before;
  const unitsPerPack = row.read('units_per_pack', (text) =>
    text ? Number(text) : (writtenPackSize(name, before.baseUnit) ?? sizeUnknown(name)),
  );
  if (unitsPerPack === undefined) return before;

  // The first pack becomes the default one.
  const strip = stripInBox(name, before.baseUnit, unitsPerPack);
  const lacksStrip = strip && packsLike(before, strip.name, strip.unitsPerPack).length === 0;
  const product = lacksStrip ? { ...before, packs: [...before.packs, newPack(strip, before.packs)] } : before;
  const [known] = packsLike(product, name, unitsPerPack);
  // A pack that a supplier's bill brings along keeps the bill's name for it, so that its lines find it.
  const packName = isBill ? name : packNameFor(name, product.baseUnit, unitsPerPack);
  const pack =
    known ?? row.read('units_per_pack', () => newPack({ name: packName, unitsPerPack }, product.packs));
  if (!pack) return product;
  const packs = known ? product.packs : [...product.packs, pack];
  const isDefault = !isOld && row.read('default_pack', yesOrNo('default_pack'));
  const isCut =
    !isOld && !row.text('allow_loose_sale') && comesInStrips(product.baseUnit) && unitsPerPack > 1;
  const allowLooseSale = product.allowLooseSale || isCut;
  const withIt = known && !isDefault ? product : { ...product, packs, allowLooseSale };
  return withBarcode(
    row,
    isDefault ? { ...withIt, packs: packs.map((one) => ({ ...one, isDefault: one === pack })) } : withIt,
    strip ? [...packsLike(product, strip.name, strip.unitsPerPack), pack] : [pack],
    list,
  );
}

/** The code of a box of strips is that of its strip, which is what was sold, unless the strip has one already. */
function withBarcode(
  row: Row,
  product: Product,
  packs: ProductPack[],
  { state, cells: { choiceOf } }: ProductList,
): Product {
  const code = row.text('barcode');
  const known = code && barcodeOn(product, code);
  if (!code || (known && packs.some(({ id }) => id === known.packId))) return product;
  const kind = row.read('barcode_kind', choiceOf(BARCODE_KINDS, 'barcode_kind')) ?? barcodeKind(code);
  const checked = row.read('barcode', () => {
    checkNotRounded(code);
    return checkBarcode(state, product, code, kind);
  });
  const marked = packs.find(({ id }) => !product.barcodes.some(({ packId }) => packId === id)) ?? packs[0];
  if (!checked || !marked) return product;
  return { ...product, barcodes: [...product.barcodes, newBarcode(marked.id, kind, checked)] };
}

function sizeUnknown(pack: string): never {
  return refuse('validation_failed', { detail: fieldMessage('howManyAreInAPack', { pack }) });
}
