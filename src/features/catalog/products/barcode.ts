/** Printed on the pack by its maker, or the shop's own label. */
export type BarcodeKind = 'Gtin' | 'Internal';

const GTIN = /^(\d{8}|\d{12,14})$/;

/** Whether something typed or scanned is looked up as a barcode, not as a name. */
export function looksLikeBarcode(text: string): boolean {
  return /^\d{8,14}$/.test(text.trim());
}

/** A maker's code proves itself by its last digit; every other code is the shop's own. */
export function barcodeKind(code: string): BarcodeKind {
  if (!GTIN.test(code)) return 'Internal';
  const digits = [...code].map(Number).reverse();
  const sum = digits.reduce((total, digit, place) => total + digit * (place % 2 ? 3 : 1), 0);
  return sum % 10 === 0 ? 'Gtin' : 'Internal';
}
