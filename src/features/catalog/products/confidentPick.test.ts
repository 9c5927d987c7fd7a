/*
 * Names as people type, speak or print them are run against small lists of found products, to pin
 * when one may be picked without asking. The tables go from the whole pick, through the stricter
 * rule for names on paper, down to `isAnotherMedicine`, which rules products out before the pick
 * compares what is left.
 */
import { confidentPick, isAnotherMedicine, writtenPick } from './confidentPick';

/**
 * A name ending in "(old)" makes an inactive row. The others get undefined rather than true, since
 * the pick leaves out only rows where `isActive` is false.
 */
const products = (...names: string[]) =>
  names.map((name) => ({ name, isActive: name.endsWith('(old)') ? false : undefined }));

// A sole active product is accepted even when no word matches, as "Dolo 650" for "cough syrup",
// unless a later check objects: "Cetriz-D" tells of a "D" that nobody said. Among several, an
// equal name goes before one that merely holds the words, so "glyciz 500" gets the plain tablets
// and not the SR ones.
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
  [
    'paracetamol 650mg',
    ['Paracetamol 650 mg Tablets', 'Paracetamol 650 mg Tablets (Oshvira)'],
    'Paracetamol 650 mg Tablets',
  ],
  [
    'cefixime 100 mg',
    ['Cefixime 100 mg/5 ml Suspension', 'Cefixime 100 mg/5 ml Suspension (Oshvira)'],
    'Cefixime 100 mg/5 ml Suspension',
  ],
  ['azithromycin 500 mg', ['Azithromycin 500 mg Tablets', 'Azithromycin 500 mg Capsules'], null],
  [
    'azithromycin 500 mg syrup',
    ['Azithromycin 500 mg Tablets', 'Azithromycin 500 mg Tablets (Oshvira)'],
    null,
  ],
  ['calpol', ['Calpol Syrup', 'Calpol 500'], null],
  ['calpol', ['Calpol 500', 'Calpol 500 Plus'], null],
  ['पैरासिटामोल ६५०', ['Paracetamol 650 mg Tablets'], 'Paracetamol 650 mg Tablets'],
  ['डोलो', ['Duloxetine 20 mg Capsules'], null],
  ['glyciz 500', ['Glyciz 500 SR'], null],
  ['glyciz 500 sr', ['Glyciz 500 SR'], 'Glyciz 500 SR'],
  ['glyciz 500', ['Glyciz 500 SR Tablets', 'Glyciz 500 Tablets'], 'Glyciz 500 Tablets'],
  ['cetriz', ['Cetriz-D Tablets'], null],
  ['cetriz', ['TAB CETRIZ IP 10mg (GSK)'], 'TAB CETRIZ IP 10mg (GSK)'],
  ['pan', ['PAN 20 TAB', 'TAB PAN 40'], null],
  ['pan 40', ['Pantocid 40 Tablets'], null],
  ['met 500', ['Galvus Met 50/500'], null],
  ['मेट 500', ['Galvus Met 50/500'], null],
  ['pan 40 tab', ['TAB. PAN 40', 'PANTOCID 40 TAB'], 'TAB. PAN 40'],
  ["TAB DOLO-650 MG 15'S", ['DOLO 650 TAB', 'DOLO 500 TAB'], 'DOLO 650 TAB'],
  ['liv.52 ds tab 1x60', ['LIV 52 DS TAB', 'LIV 52 TAB'], 'LIV 52 DS TAB'],
  ['glycomet gp1', ['GLYCOMET GP 1 TAB', 'GLYCOMET GP 2 TAB'], 'GLYCOMET GP 1 TAB'],
  ['glycomet sr', ['GLYCOMET SR 1GM', 'GLYCOMET 500 SR'], null],
  ['टेल्मा एलसी', ['Telma LC'], 'Telma LC'],
  ['विटामिन सी 500', ['Vitamin C 500 mg Tablets'], 'Vitamin C 500 mg Tablets'],
  ['?', ['Zinc', 'Iron'], null],
  ['zinc', [], null],
])('"%s" among %j means %p', (name, found, pick) => {
  expect(confidentPick(name, products(...found))?.name ?? null).toBe(pick);
});

test('what only the product or only the paper tells is asked about', () => {
  // Voglibose is one of three ingredients here, so naming it alone doesn't mean this mixture.
  const trio = { name: 'GLYCOMET TRIO 1 TAB', genericName: 'Glimepiride + Metformin + Voglibose' };
  expect(confidentPick('Voglibose', [trio])).toBeNull();
  const glycomet = { name: 'GLYCOMET 500 TAB', genericName: 'Metformin' };
  // The "M" stands as a word in neither the name nor the generic name.
  expect(confidentPick('Glycomet M 500', [glycomet])).toBeNull();
  // The 40 is a strength that the paper doesn't tell, so even the only product is refused.
  expect(writtenPick('Telma', products('TELMA 40 TAB'))).toBeNull();
  // The 20 gm is what the tube holds; it is cut off before strengths are compared, so nobody has
  // to write it.
  expect(writtenPick('Candid cream', products('CANDID CREAM 20GM'))?.name).toBe('CANDID CREAM 20GM');
});

// A number is refused when it is only part of a longer one, as 5 in 0.5, and a single letter has
// to be a word of its own: the "c" of "vitamin c" is found only inside "capsules". Sharing no
// word, like "Dolo 650", rules nothing out.
test.each([
  ['atorvastatin 4 mg', 'Atorvastatin 40 mg Tablets', true],
  ['alprazolam 5', 'Alprazolam 0.5 mg Tablets', true],
  ['chlorthalidone 25 mg', 'Chlorthalidone 6.25 mg Tablets', true],
  ['amlodipine 50 mg', 'Amlodipine + Atenolol 5/50 mg Tablets', true],
  ['Prednisolone 4 mg', 'Methylprednisolone 4 mg Tablets', true],
  ['vitamin c 400', 'Vitamin E 400 mg Capsules', true],
  ['paracetamol 650', 'Paracetamol 650 mg Tablets', false],
  ['paracetamol 650', 'Dolo 650', false],
  ['cefix 200', 'Cefixime 200 mg Tablets', false],
  ['azithromycin 200 mg', 'Azithromycin 200 mg/5 ml Suspension', false],
  ['Amlodipine and Atenolol', 'Amlodipine + Atenolol 5/50 mg Tablets', false],
  ['cough syrup 100 ml', 'Ambroxol + Guaifenesin Syrup', false],
  ['पैरासिटामोल ६५०', 'Paracetamol 650 mg Tablets', false],
])('"%s" is not %s: %p', (said, name, isAnother) => {
  expect(isAnotherMedicine(said, name)).toBe(isAnother);
});
