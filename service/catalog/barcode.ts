import { randomUUID } from 'node:crypto';

import {
  asScanned,
  barcodeFault,
  type BarcodeKind,
  type BarcodeMatch,
  type NewBarcode,
} from '@/features/catalog/products/barcode';
import type { ProductPack } from '@/features/catalog/products/pack';
import { optional } from '@/format/typed';

import { defaultPackOf, packOf } from './pack';
import type { Product, ProductBarcode } from './product';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** The shop's own numbers look like a maker's, so that every scanner reads them; no maker gets these digits. */
const OWN_NUMBER = /^20\d{11}$/;
const FIRST_OWN_NUMBER = 200_000_000_001;

type Owner = Pick<Product, 'organizationId'>;

/** The pharmacy's product that has a barcode in use; undefined when none has it. */
export function productWithBarcode({ products }: State, owner: Owner, code: string): Product | undefined {
  return products.under(codesOf, codeOf(owner, code))[0];
}

function codesOf(product: Product): string[] {
  return product.barcodes.filter(({ isActive }) => isActive).map(({ code }) => codeOf(product, code));
}

function codeOf({ organizationId }: Owner, code: string): string {
  return `${organizationId} ${asScanned(code)}`;
}

/** The barcode in use that a product has under a code, however the scanner writes it. */
export function barcodeOn({ barcodes }: Pick<Product, 'barcodes'>, code: string): ProductBarcode | undefined {
  return barcodes.find((barcode) => barcode.isActive && asScanned(barcode.code) === asScanned(code));
}

/** The product to which a scanned code belongs; refused when there is none. */
export function findBarcode(state: State, owner: Owner, code: string): BarcodeMatch {
  const { id, name } =
    productWithBarcode(state, owner, code) ??
    refuse('barcode.not_found', {
      detail: `No product has barcode ${code}. Search by name, or add the barcode to the product.`,
    });
  return { productId: id, productName: name };
}

/** Checks a typed barcode for a product: it has to be well formed, and no product may have it already. */
export function checkBarcode(state: State, product: Product, typed: string, kind: BarcodeKind): string {
  const field = 'code';
  const code = optional(typed) ?? '';
  if (kind !== 'Gtin' && kind !== 'Internal') refuse('barcode.kind_invalid');
  const fault = barcodeFault(code, kind);
  if (fault) refuse(fault, { field });
  const owner = productWithBarcode(state, product, code);
  if (owner?.id === product.id) refuse('barcode.duplicate', { field, values: { barcodeCode: code } });
  if (owner) refuse('barcode.taken', { field, values: { code, owner: owner.name } });
  return code;
}

export function newBarcode(packId: string, kind: BarcodeKind, code: string): ProductBarcode {
  return { id: randomUUID(), code, kind, packId, isActive: true };
}

/** The pack that a barcode points at: without an id the default one. */
export function packToMark(product: Product, packId: string | null | undefined): ProductPack {
  const pack = packId ? packOf(product, packId) : defaultPackOf(product);
  return pack?.isActive
    ? pack
    : refuse('product.pack_inactive', { detail: 'Barcodes can only point at a pack in use.' });
}

/** Gives a product another barcode. Answers the fields of the product that change. */
export function addBarcode(state: State, product: Product, given: NewBarcode): Partial<Product> {
  const pack = packToMark(product, given.packId);
  const code = checkBarcode(state, product, given.code, given.kind);
  return { barcodes: [...product.barcodes, newBarcode(pack.id, given.kind, code)] };
}

/** Takes a barcode out of use; it stays on record. Answers the fields of the product that change. */
export function retireBarcode({ barcodes }: Product, barcodeId: string | undefined): Partial<Product> {
  const barcode =
    barcodes.find(({ id }) => id === barcodeId) ??
    refuse('barcode.not_found', { detail: 'Barcode not found on this product.' });
  return { barcodes: barcodes.map((one) => (one === barcode ? { ...one, isActive: false } : one)) };
}

/** Gives one new number after another for the shop's own labels. One that was ever on a label is never given again. */
export function ownNumbers({ products }: State, owner: Owner): () => string {
  const given = ownRecords(products, owner)
    .flatMap(({ barcodes }) => barcodes.map(({ code }) => code))
    .filter((code) => OWN_NUMBER.test(code))
    .map((code) => Math.floor(Number(code) / 10));
  let latest = given.reduce((highest, number) => Math.max(highest, number), FIRST_OWN_NUMBER - 1);
  return () => gtin((latest += 1));
}

/** Adds the check digit to the first twelve digits of a barcode. */
export function gtin(digits: number): string {
  const sum = [...String(digits)].reduce(
    (total, digit, position) => total + Number(digit) * (position % 2 === 0 ? 1 : 3),
    0,
  );
  return `${digits}${(10 - (sum % 10)) % 10}`;
}
