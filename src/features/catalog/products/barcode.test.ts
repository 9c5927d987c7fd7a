/*
 * Tables of codes and search texts pin how `barcode.ts` tells a maker's code from the shop's own
 * label, including blanks, lengths and wrong last digits.
 */
import { barcodeKind, codeBehindSearch, looksLikeBarcode } from './barcode';

// Read from the right with weights 1 and 3, 8904510210176 sums to 90 and passes; ending in 7 it
// sums to 91.
test.each([
  ['12345670', 'Gtin'],
  ['12345678', 'Internal'],
  ['123456789', 'Internal'],
  ['123456789012', 'Gtin'],
  ['8904510210176', 'Gtin'],
  ['8904510210177', 'Internal'],
  [' 8904510210176', 'Internal'],
  ['SHELF-12', 'Internal'],
])('the code %p is %s', (code, kind) => {
  expect(barcodeKind(code)).toBe(kind);
});

test.each([
  [' 8904510210176 ', true],
  ['12345678', true],
  ['1234567', false],
  ['123456789012345', false],
  ['1234567A', false],
])('%p is looked up as a barcode: %p', (text, isBarcode) => {
  expect(looksLikeBarcode(text)).toBe(isBarcode);
});

// The 14-digit code stays whole because its last 13 digits sum to 87.
test.each([
  [' 8904510210176', '8904510210176'],
  ['dolo 6508904510210176', '8904510210176'],
  ['18904510210173', '18904510210173'],
  ['123456789012', '123456789012'],
  ['dolo 650', 'dolo 650'],
  ['SHELF-12', 'SHELF-12'],
])('the code in %p is %p', (text, code) => {
  expect(codeBehindSearch(text)).toBe(code);
});
