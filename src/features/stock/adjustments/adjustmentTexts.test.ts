/*
 * Checks `inPacks`: 184 in packs of 15 makes 12 with 4 left; packs of one give nothing.
 */
import { inPacks } from './adjustmentTexts';

it.each([
  [184, 15, '= 12 × Strip and 4 tablets'],
  [31, 15, '= 2 × Strip and 1 tablet'],
  [30, 15, '= 2 × Strip'],
  [4, 15, undefined],
  [3, 1, undefined],
])('says %s units in packs of %s as a shop counts them', (units, unitsPerPack, said) => {
  expect(inPacks(units, { name: 'Strip', unitsPerPack }, 'Tablet')).toBe(said);
});
