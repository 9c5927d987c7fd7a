import type { ApiClient } from '@/api/createApiClient';

import { activePacks, type ProductPack } from './pack';
import type { Product } from './product';

/** The two kinds of barcodes: `Gtin` is printed by the maker, `Internal` is the shop's own label. */
export type BarcodeKind = 'Gtin' | 'Internal';

export interface ProductBarcode {
  id: string;
  code: string;
  kind: BarcodeKind;
  packName: string;
  isActive: boolean;
}

export interface NewBarcode {
  code: string;
  kind: BarcodeKind;
  /** Without it the server takes the default pack. */
  packId?: string;
}

/** The first values of the form for another barcode. Most codes are printed by the maker. */
export function usualBarcode({ packs }: Pick<Product, 'packs'>): NewBarcode {
  return { code: '', kind: 'Gtin', packId: packs.find(({ isDefault }) => isDefault)?.id };
}

/** The product to which a barcode belongs. */
export interface BarcodeMatch {
  productId: string;
  productName: string;
}

const GTIN = /^(\d{8}|\d{12,14})$/;
const OWN_LABEL = /^[A-Za-z\d-]{3,32}$/;

/** Whether something typed or scanned is looked up as a barcode, not as a name. */
export function looksLikeBarcode(text: string): boolean {
  return /^\d{8,14}$/.test(text.trim());
}

/** Whether a text may be a label of the shop's own: most names have no digit, or a blank. */
export function mayBeOwnLabel(text: string): boolean {
  return /^(?=.*\d)\S+$/.test(text);
}

/**
 * Whether a text comes from the QR code beside a pack's barcode, which is ignored: a web address, or "Batch:
 * DK7177 Exp: 07/28".
 */
export function isQrText(code: string): boolean {
  return /[:\n]/.test(code);
}

const GTIN_LENGTH = 13;

/**
 * The code in a search field. A scanner types it behind a search that still stands there:
 * "dolo8904510210176".
 */
export function codeBehindSearch(text: string): string {
  const typed = text.trim();
  const end = typed.slice(-GTIN_LENGTH);
  return barcodeKind(end) === 'Gtin' ? end : typed;
}

/**
 * The kind of a barcode. A maker's code proves itself by its last digit; every other code is the shop's own.
 */
export function barcodeKind(code: string): BarcodeKind {
  if (!GTIN.test(code)) return 'Internal';
  const digits = [...code].map(Number).reverse();
  const sum = digits.reduce((total, digit, place) => total + digit * (place % 2 ? 3 : 1), 0);
  return sum % 10 === 0 ? 'Gtin' : 'Internal';
}

/** Why a product can't get a code; null when it is well formed. */
export function barcodeFault(code: string, kind: BarcodeKind) {
  if (kind === 'Internal') return OWN_LABEL.test(code) ? null : 'barcode.internal_format';
  if (!GTIN.test(code)) return 'barcode.gtin_format';
  return barcodeKind(code) === 'Gtin' ? null : 'barcode.gtin_check_digit';
}

/** A barcode as most scanners read it: one of 12 digits gets a zero before it. Compare codes in this form. */
export function asScanned(code: string): string {
  return code.length === 12 && /^\d+$/.test(code) ? `0${code}` : code;
}

/** The pack in use that carries a barcode: a box, not one of the strips in it. */
export function packWithBarcode(
  { packs, barcodes }: Pick<Product, 'packs' | 'barcodes'>,
  code: string,
): ProductPack | undefined {
  const barcode = barcodes.find((known) => known.isActive && asScanned(known.code) === asScanned(code));
  return barcode && activePacks({ packs }).find(({ name }) => name === barcode.packName);
}

/** The product that has a barcode; refused with 404 when none has it. */
export function findBarcode(api: ApiClient, code: string): Promise<BarcodeMatch> {
  return api.get(`/api/v1/catalog/barcodes/${encodeURIComponent(code)}`);
}

export function addBarcode(
  api: ApiClient,
  id: string,
  barcode: NewBarcode,
  idempotencyKey?: string,
): Promise<Product> {
  return api.post(`/api/v1/catalog/products/${id}/barcodes`, barcode, { idempotencyKey });
}

export function retireBarcode(
  api: ApiClient,
  id: string,
  barcodeId: string,
  idempotencyKey: string,
): Promise<Product> {
  return api.post(`/api/v1/catalog/products/${id}/barcodes/${barcodeId}/retire`, undefined, {
    idempotencyKey,
  });
}
