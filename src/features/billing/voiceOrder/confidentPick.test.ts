/*
 * Checks when a name settles on one product and when the choice stays open, by comparing the
 * picked name, or null, with the expected one.
 */
import { confidentPick } from './confidentPick';

/**
 * A name ending in "(old)" makes an inactive product. "Paracetamol 650 (old)" is therefore passed
 * over, which leaves "Paracetamol 500" as the only active one.
 */
const products = (...names: string[]) =>
  names.map((name) => ({ name, isActive: name.endsWith('(old)') ? false : undefined }));

test.each([
  ['cough syrup', ['Dolo 650'], 'Dolo 650'],
  ['paracetamol', ['Paracetamol 500', 'Paracetamol 650 (old)'], 'Paracetamol 500'],
  ['paracetamol 650', ['Paracetamol 650 Tablet', 'Paracetamol 500 Tablet'], 'Paracetamol 650 Tablet'],
  ['paracetamol 650', ['Paracetamol 6500', 'Paracetamol-650 Tab.'], 'Paracetamol-650 Tab.'],
  ['paracetamol', ['Paracetamol 650 Tablet', 'Paracetamol 500 Tablet'], null],
  ['मेटफॉर्मिन 500', ['Metformin 500', 'Metformin 1000'], 'Metformin 500'],
  ['ज़िंक'.normalize('NFC'), ['\u095Bिंक 20', 'आयरन'], '\u095Bिंक 20'],
  ['atorvastatin 4', ['Atorvastatin 40 mg Tablets'], null],
  ['सिट्रीज़िन १', ['Cetirizine 10'], null],
  ['?', ['Zinc', 'Iron'], null],
  ['zinc', [], null],
])('"%s" among %j means %p', (name, found, pick) => {
  expect(confidentPick(name, products(...found))?.name ?? null).toBe(pick);
});
