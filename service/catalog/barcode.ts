import { asScanned, barcodeKind } from '@/features/catalog/products/barcode';
import type { BarcodeKind } from '@/features/catalog/products/product';
import { optional } from '@/format/typed';

import type { Product, ProductBarcode } from './product';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

const GTIN_LENGTHS = [8, 12, 13, 14];
const OWN_LABEL = /^[A-Za-z\d-]{3,32}$/;

/** The shop's own numbers look like a maker's, so that every scanner reads them; no maker gets these digits. */
const OWN_NUMBER = /^20\d{11}$/;
const FIRST_OWN_NUMBER = 200_000_000_001;

type Owner = Pick<Product, 'organizationId'>;

/** The product that is found by a barcode. */
export function productWithBarcode({ products }: State, owner: Owner, code: string): Product | undefined {
  return ownRecords(products, owner).find((product) => barcodeOn(product, code));
}

/** The barcode in use that a product has under a code, however the scanner writes it. */
export function barcodeOn({ barcodes }: Pick<Product, 'barcodes'>, code: string): ProductBarcode | undefined {
  return barcodes.find((barcode) => barcode.isActive && asScanned(barcode.code) === asScanned(code));
}

/** The code as a product may get it: well formed, and pointing nowhere else. */
export function checkBarcode(state: State, product: Product, typed: string, kind: BarcodeKind): string {
  const field = 'code';
  const code = optional(typed) ?? '';
  if (kind !== 'Gtin' && kind !== 'Internal') refuse('barcode.kind_invalid');
  if (kind === 'Internal') {
    if (!OWN_LABEL.test(code)) refuse('barcode.internal_format', { field });
  } else if (!/^\d+$/.test(code) || !GTIN_LENGTHS.includes(code.length)) {
    refuse('barcode.gtin_format', { field });
  } else if (barcodeKind(code) !== 'Gtin') {
    refuse('barcode.gtin_check_digit', { field });
  }
  const owner = productWithBarcode(state, product, code);
  if (owner?.id === product.id) refuse('barcode.duplicate', { field, values: { barcodeCode: code } });
  if (owner) refuse('barcode.taken', { field, values: { code, owner: owner.name } });
  return code;
}

/** The next number for the shop's own labels. One that was ever on a label is never given again. */
export function nextOwnNumber({ products }: State, owner: Owner): string {
  const given = ownRecords(products, owner)
    .flatMap(({ barcodes }) => barcodes.map(({ code }) => code))
    .filter((code) => OWN_NUMBER.test(code))
    .map((code) => Math.floor(Number(code) / 10));
  return gtin(Math.max(FIRST_OWN_NUMBER - 1, ...given) + 1);
}

/** Twelve digits with the one that proves them: every second digit counts three times. */
export function gtin(digits: number): string {
  const sum = [...String(digits)].reduce(
    (total, digit, position) => total + Number(digit) * (position % 2 === 0 ? 1 : 3),
    0,
  );
  return `${digits}${(10 - (sum % 10)) % 10}`;
}
