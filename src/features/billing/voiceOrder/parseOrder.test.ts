/*
 * Checks how spoken orders are split into medicines with a name, quantity, unit and strength. The
 * first table covers whole orders; the next two set strengths against amounts, where the same kind
 * of number can be either. The last test covers the text that is shown to the user.
 */
import { parseOrder } from './parseOrder';

type Item = [term: string, quantity: number | null, unit: string | null, strength: string | null];

// An order may be followed by any number of items, and one without items must give an empty list.
// "do aur aadha patta" stays one item because "and a half" becomes 2.5 before the order is split
// at "aur". An amount alone between commas joins the medicine before it, or else the one after it.
test.each<[order: string, ...items: Item[]]>([
  [
    'paracetamol 650 do patta aur cetirizine syrup ek bottle',
    ['paracetamol 650', 2, 'strip', '650'],
    ['cetirizine syrup', 1, 'bottle', null],
  ],
  [
    'पैरासिटामोल ६५० दो पत्ते और सिट्रीज़ीन सिरप एक बोतल',
    ['पैरासिटामोल 650', 2, 'strip', '650'],
    ['सिट्रीज़ीन सिरप', 1, 'bottle', null],
  ],
  ['two strips of paracetamol 500', ['paracetamol 500', 2, 'strip', '500']],
  ['paracetamol 500mg 2 strips', ['paracetamol 500', 2, 'strip', '500 mg']],
  ['cetirizine 2', ['cetirizine', 2, null, null]],
  ['paracetamol 650', ['paracetamol 650', null, null, '650']],
  ['paracetamol 650 15', ['paracetamol 650', 15, null, '650']],
  ['half a strip of cetirizine', ['cetirizine', 0.5, 'strip', null]],
  ['a strip of cetirizine', ['cetirizine', 1, 'strip', null]],
  ['do aur aadha patta cetirizine', ['cetirizine', 2.5, 'strip', null]],
  ['cetirizine x2', ['cetirizine', 2, null, null]],
  ['3 x azithromycin', ['azithromycin', 3, null, null]],
  ['mujhe cetirizine de do', ['cetirizine', null, null, null]],
  ['cetirizine tablet', ['cetirizine tablet', null, null, null]],
  ['cetirizine strip', ['cetirizine', null, 'strip', null]],
  ['pantoprazole 40 wala 3', ['pantoprazole 40', 3, null, '40']],
  ['2 strips', ['', 2, 'strip', null]],
  ['cetirizine, do patta', ['cetirizine', 2, 'strip', null]],
  ['do patta, cetirizine', ['cetirizine', 2, 'strip', null]],
  ['aur and, please'],
  [''],
])('the order "%s" is understood', (order, ...items) => {
  const parsed = parseOrder(order).map(({ term, quantity, unit, strength }) => [
    term,
    quantity,
    unit,
    strength,
  ]);
  expect(parsed).toEqual(items);
});

// A number of 100 or more after a name is its strength, even before "tablet" or "strip". The 10 of
// "cetirizine 10 tablet 2 strips" is one too, because another count follows. In "650 paracetamol"
// it is neither, since a strength is not looked for in the first word.
test.each<[order: string, ...item: Item]>([
  ['paracetamol 650 tablet', 'paracetamol 650 tablet', null, null, '650'],
  ['Dolo ki 650 goli', 'Dolo 650 goli', null, null, '650'],
  ['पैरासिटामोल ६५० टैबलेट दो पत्ते', 'पैरासिटामोल 650 टैबलेट', 2, 'strip', '650'],
  ['cetirizine 10 tablet 2 strips', 'cetirizine 10 tablet', 2, 'strip', '10'],
  ['paracetamol 650 strip', 'paracetamol 650', null, 'strip', '650'],
  ['650 paracetamol', '650 paracetamol', null, null, null],
  ['aceclofenac 100 paracetamol 325', 'aceclofenac 100 paracetamol 325', null, null, '100'],
])('the strength in "%s" is not an amount', (order, term, quantity, unit, strength) => {
  expect(parseOrder(order)).toEqual([expect.objectContaining({ term, quantity, unit, strength })]);
});

// Without a later count, the 10 of "cetirizine 10 tablets" is the quantity. The 120 after
// "metformin 500" is one despite its size, because it follows a number and not a name. "gloves 100
// pieces" counts as well, since the limit of 100 applies only to tablets, capsules and strips.
test.each<[order: string, ...item: Item]>([
  ['cetirizine 10 tablets', 'cetirizine', 10, 'tablet', null],
  ['metformin 500 mg 120 tablets', 'metformin 500', 120, 'tablet', '500 mg'],
  ['metformin 500 120 tablets', 'metformin 500', 120, 'tablet', '500'],
  ['120 tablets of metformin', 'metformin', 120, 'tablet', null],
  ['10 Dolo 650 tablets', 'Dolo 650', 10, 'tablet', '650'],
  ['azithromycin 500 tablet 3', 'azithromycin 500', 3, 'tablet', '500'],
  ['gloves 100 pieces', 'gloves', 100, 'piece', null],
])('the amount in "%s" is not a strength', (order, term, quantity, unit, strength) => {
  expect(parseOrder(order)).toEqual([expect.objectContaining({ term, quantity, unit, strength })]);
});

test('what was said is shown with its numbers and units told apart', () => {
  const said = (order: string) => parseOrder(order).map(({ text }) => text);
  expect(said('Paracetamol 500mg two and a half strips, x2 cetirizine')).toEqual([
    'Paracetamol 500 mg 2.5 strips',
    'x 2 cetirizine',
  ]);
  // The amount is joined to the medicine before it, and the comma between them is lost.
  expect(said('cetirizine, do patta')).toEqual(['cetirizine do patta']);
});
