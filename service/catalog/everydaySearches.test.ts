/*
 * Types everyday searches into the product list of a test pharmacy and checks what comes first.
 * One pharmacy is opened for all cases and shared by them, while find builds a new product list
 * for each search. The first table asks for a product that can be sold on the fixed day; the
 * second asks for an empty result, so that matching by ear doesn't become too generous.
 */
import type { Product } from './product';
import { createProductList } from './searchProducts';
import { isSellable } from '../stock/sellingOrder';
import { openTestPharmacy } from '../testPharmacy';

/**
 * Filled in by beforeAll, so it can be read inside a test but not while the tables of cases are
 * being built.
 */
let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

/**
 * Both the clock of the search and the stock check use this day, so they can't disagree about what
 * is sellable.
 */
const TODAY = '2026-03-10';

function find(search: string): Product[] {
  // A date without a time is parsed as midnight UTC, which is 05:30 of the same day in India.
  const listProducts = createProductList({ state: pharmacy.state, now: () => Date.parse(TODAY) });
  return listProducts({ organizationId: 'nirogdhara' }, 'kothrud', { search, byEar: 'true' });
}

// The cases go from short beginnings over misspellings and Hindi to the way bills write names.
// Some need a number to be understood: "alpra 25" means 0.25 mg, "60K" means 60000 IU, and "५००"
// is 500 in Devanagari digits.
it.each([
  ['para', 'Paracetamol 650 mg Tablets'],
  ['para 500', 'Paracetamol 500 mg Tablets'],
  ['para syp', 'Paracetamol 125 mg/5 ml Syrup'],
  ['amlo 5', 'Amlodipine 5 mg Tablets'],
  ['amlo 2.5', 'Amlodipine 2.5 mg Tablets'],
  ['amlo aten', 'Amlodipine + Atenolol'],
  ['telmi 40', 'Telmisartan 40 mg Tablets'],
  ['telmi amlo', 'Telmisartan + Amlodipine'],
  ['ator 10', 'Atorvastatin 10 mg Tablets'],
  ['rosu 10', 'Rosuvastatin 10 mg Tablets'],
  ['metf 500', 'Metformin 500 mg Tablets'],
  ['glim 2', 'Glimepiride 2 mg Tablets'],
  ['azi 500', 'Azithromycin 500 mg Tablets'],
  ['amox 500', 'Amoxicillin 500 mg Capsules'],
  ['amox clav 625', 'Amoxicillin + Clavulanic Acid 625 mg Tablets'],
  ['panto 40', 'Pantoprazole 40 mg Tablets'],
  ['panto dom', 'Pantoprazole + Domperidone'],
  ['cetir', 'Cetirizine'],
  ['thyroxine 50', 'Levothyroxine 50 mcg Tablets'],
  ['alpra .25', 'Alprazolam 0.25 mg Tablets'],
  ['alpra 25', 'Alprazolam 0.25 mg Tablets'],
  ['warf 5', 'Warfarin 5 mg Tablets'],
  ['ors', 'Oral Rehydration Salts'],
  ['vit c', 'Vitamin C 500 mg Tablets'],
  ['vitamin d', 'Calcium Carbonate + Vitamin D3'],
  ['b complex', 'Vitamin B Complex'],
  ['folic', 'Folic Acid 5 mg Tablets'],
  ['insulin 40', 'Insulin Human 40 IU/ml'],
  ['d3 500', 'Calcium Carbonate + Vitamin D3 500 mg Tablets'],
  ['paracitamol 650', 'Paracetamol 650 mg Tablets'],
  ['parasit', 'Paracetamol'],
  ['azithromicin 250', 'Azithromycin 250 mg Tablets'],
  ['amoxycillin 500', 'Amoxicillin 500 mg Capsules'],
  ['setrizin', 'Cetirizine'],
  ['levocetrizine', 'Levocetirizine 5 mg Tablets'],
  ['pantaprazole 40', 'Pantoprazole 40 mg Tablets'],
  ['omiprazole', 'Omeprazole'],
  ['metfromin 500', 'Metformin 500 mg Tablets'],
  ['diclofenec', 'Diclofenac'],
  ['ibuprofin 400', 'Ibuprofen 400 mg Tablets'],
  ['asprin', 'Aspirin 75 mg Tablets'],
  ['montelucast 10', 'Montelukast 10 mg Tablets'],
  ['losarten 50', 'Losartan 50 mg Tablets'],
  ['siprofloxacin 500', 'Ciprofloxacin 500 mg Tablets'],
  ['cap amoxycillin', 'Amoxicillin'],
  ['पैरासिटामोल 650', 'Paracetamol 650 mg Tablets'],
  ['पेरासिटामॉल ५०० एमजी', 'Paracetamol 500 mg Tablets'],
  ['टेल्मिसार्टन 40', 'Telmisartan 40 mg Tablets'],
  ['एमलोडिपिन 5', 'Amlodipine 5 mg Tablets'],
  ['मेटफार्मिन 500', 'Metformin 500 mg Tablets'],
  ['एजिथ्रोमाइसिन 500', 'Azithromycin 500 mg Tablets'],
  ['सिट्रीजिन', 'Cetirizine'],
  ['पेंटाप्राजोल 40', 'Pantoprazole 40 mg Tablets'],
  ['थायरोक्सिन 50', 'Levothyroxine 50 mcg Tablets'],
  ['विटामिन सी', 'Vitamin C 500 mg Tablets'],
  ['पैरासिटामोल सिरप', 'Paracetamol'],
  ["TAB. AMLODIPINE-5MG 10'S", 'Amlodipine 5 mg Tablets'],
  ['ATORVASTATIN 20MG TAB', 'Atorvastatin 20 mg Tablets'],
  ['CAP.OMEPRAZOLE 20', 'Omeprazole 20 mg Capsules'],
  ['SYP AMBROXOL', 'Ambroxol 30 mg/5 ml Syrup'],
  ['INJ CEFTRIAXONE 1GM', 'Ceftriaxone 1 g Injection'],
  ['MUPIROCIN OINT', 'Mupirocin 2% Ointment'],
  ['CHOLECALCIFEROL 60K', 'Cholecalciferol 60000 IU Capsules'],
  ['TELMISARTAN40', 'Telmisartan 40 mg Tablets'],
])('"%s" finds %s first, and it is in stock', (search, meant) => {
  const [first] = find(search);
  // Only the beginning is compared: "Cetirizine" has 10 letters, so any strength of it passes.
  // Without a result the left side is undefined and the test fails here, before the stock is asked
  // about.
  expect(first?.name.slice(0, meant.length)).toBe(meant);
  expect(isSellable(pharmacy.state, 'kothrud', first?.id ?? '', TODAY)).toBe(true);
});

// A partial match isn't enough: losartan itself is in stock, yet "losartan h" has to give an empty
// list.
it.each([
  'dolo',
  'kaka',
  'omez',
  'eno',
  'razo',
  'lasix',
  'okacet',
  'losartan h',
  'raciper',
  'udapa',
  'डोलो',
  'काका',
  'शेल्कल',
])('finds nothing for "%s", which the shop lacks', (search) => expect(find(search)).toEqual([]));
