/*
 * Checks which products a search finds and in what order, on two lists: tidy names with a generic
 * name, and abbreviated ones without. Searches come in Latin and in Devanagari script, and
 * misspelt ones are tried with byEar. Later tests pass sales and stock as functions, to show how
 * they decide between equally close names. The last test calls the sound comparison by itself,
 * without a search.
 */
import { soundsAlike, soundsOf } from '@/features/catalog/spokenNames/soundsOf';

import type { Product } from './product';
import { searchProducts } from './searchProducts';

/**
 * Sets just the fields that these tests need; the cast hides that the rest is undefined.
 */
const product = (name: string, genericName: string | null) => ({ name, genericName }) as Product;

/**
 * The combination and the Oshvira product stand before the plain ones, so a result that merely
 * kept this order would fail.
 */
const PRODUCTS = [
  product('Ibuprofen + Paracetamol 400/325 mg Tablets', 'Ibuprofen + Paracetamol'),
  product('Paracetamol 650 mg Tablets (Oshvira)', 'Paracetamol'),
  product('Paracetamol 650 mg Tablets', 'Paracetamol'),
  product('Ibuprofen 400 mg Tablets', 'Ibuprofen'),
  product('Cetirizine 10 mg Tablets', 'Cetirizine'),
  product('Vitamin D3 60000 IU Capsules', 'Vitamin D3'),
  product('NOVOMIX 30 PENFILL', 'Insulin Aspart'),
];

it.each([
  ['paracetamol 650 tab', ['Paracetamol 650 mg Tablets', 'Paracetamol 650 mg Tablets (Oshvira)']],
  ['ibuprofen', ['Ibuprofen 400 mg Tablets', 'Ibuprofen + Paracetamol 400/325 mg Tablets']],
  ['ibuprofen 400mg', ['Ibuprofen 400 mg Tablets', 'Ibuprofen + Paracetamol 400/325 mg Tablets']],
  ['पैरासिटामोल ६५० टैबलेट', ['Paracetamol 650 mg Tablets', 'Paracetamol 650 mg Tablets (Oshvira)']],
  ['सेटिरिज़ीन', ['Cetirizine 10 mg Tablets']],
  ['सेट', ['Cetirizine 10 mg Tablets']],
  ['आ', []],
  // Its consonants begin Ibuprofen, too.
  ['बोप', []],
  ['ओमी', []],
  ['विटामिन डी', ['Vitamin D3 60000 IU Capsules']],
  ['crocodile', []],
])('finds by "%s", the closest first', (search, names) => {
  expect(searchProducts(PRODUCTS, search).map(({ name }) => name)).toEqual(names);
});

it.each([
  // An antibiotic isn't the insulin of the shop.
  ['novamox', []],
  ['paracitamol 650', ['Paracetamol 650 mg Tablets', 'Paracetamol 650 mg Tablets (Oshvira)']],
  ['setrizin', ['Cetirizine 10 mg Tablets']],
  ['paracitamol 500', []],
  ['crocodile', []],
])('finds by ear what was typed as "%s"', (search, names) => {
  // The same words find nothing without byEar, so the matches below come from the sound. Numbers
  // aren't heard loosely: with 650 the misspelt name finds both products, with 500 none.
  expect(searchProducts(PRODUCTS, search)).toEqual([]);
  expect(searchProducts(PRODUCTS, search, { byEar: true }).map(({ name }) => name)).toEqual(names);
});

const OLD_LIST = [
  'PANDERM CREAM 15GM',
  'SYP PANZOL',
  'TAB PAN 40',
  'TAB PAN D 40',
  'GLYCOMET 500 SR',
  'GLYCOMET 500 TAB',
  'GLYCOMET GP 1 TAB',
  'GLYCOMET GP 2 FORTE',
  'GLYCOMET GP 2 TAB',
  'LIV 52 DS TAB',
  'LIV 52 SYP 100ML',
  'LIV 52 TAB',
  'MONTAIR 10',
  'MONTAIR LC TAB',
  'OKACET COLD',
  'OKACET 10MG',
  'ORS L ORANGE 200ML',
  'BANDAID',
  "WHISPER 7'S",
  'WHISPER 15S',
  'ENO LEMON 5G',
  'THYRONORM 100MCG TAB',
  'VICKS ACTION 500',
  'VITAMIN A CAP',
  'VITAMIN E 400',
].map(
  (name) => ({ ...product(name, null), baseUnit: name.includes('SYP') ? 'Bottle' : 'Tablet' }) as Product,
);

// The near misses decide here: 'pan 40' must not give TAB PAN D 40 first, and 'pan syrup' has to
// pass by the exact PAN for SYP PANZOL. 'glycomet 500' prefers TAB to SR, though SR stands first
// in the list.
it.each([
  ['pan 40', 'TAB PAN 40'],
  ['pan40 tablet', 'TAB PAN 40'],
  ['pan syrup', 'SYP PANZOL'],
  ['pand', 'TAB PAN D 40'],
  ['glycomet 500', 'GLYCOMET 500 TAB'],
  ['glycomet gp2', 'GLYCOMET GP 2 TAB'],
  ['liv52', 'LIV 52 TAB'],
  ['okacet tab', 'OKACET 10MG'],
  ['montairlc', 'MONTAIR LC TAB'],
  ['मोंटेयर एलसी', 'MONTAIR LC TAB'],
  ['ओआरएस', 'ORS L ORANGE 200ML'],
  ['ईनो', 'ENO LEMON 5G'],
  ['विक्स', 'VICKS ACTION 500'],
  ['विटामिन ए', 'VITAMIN A CAP'],
  ['विटामिन ई', 'VITAMIN E 400'],
  ['thyronom 100', 'THYRONORM 100MCG TAB'],
  ['band-aid', 'BANDAID'],
  ["WHISPER 15'S", 'WHISPER 15S'],
])('finds first in a list from old software by "%s": %s', (search, name) => {
  expect(searchProducts(OLD_LIST, search, { byEar: true })[0]?.name).toBe(name);
});

it('puts first what is in stock, then what sells most, where the names are equally close', () => {
  const soldOf = ({ name }: Product) => (name === 'Paracetamol 650 mg Tablets (Oshvira)' ? 3 : 0);
  const [first] = searchProducts(PRODUCTS, 'para', { soldOf });
  expect(first?.name).toBe('Paracetamol 650 mg Tablets (Oshvira)');
  const isInStock = ({ name }: Product) => name !== 'Paracetamol 650 mg Tablets (Oshvira)';
  // Stock goes before sales: the Oshvira product has 3 sold but none in stock, so the other one
  // with 0 sold comes first.
  expect(searchProducts(PRODUCTS, 'para', { soldOf, isInStock })[0]?.name).toBe('Paracetamol 650 mg Tablets');
  // But whoever types a whole name means that product.
  const [named] = searchProducts(PRODUCTS, 'Paracetamol 650 mg Tablets', { soldOf });
  expect(named?.name).toBe('Paracetamol 650 mg Tablets');
});

it('lists all by name, also what has no generic name', () => {
  // An empty search keeps the whole list, and the null has to pass through it without an error.
  const found = searchProducts([product('Thermometer', 'Thermometer'), product('Zorvaq', null)], '');
  expect(found.map(({ name }) => name)).toEqual(['Thermometer', 'Zorvaq']);
});

// Compares the sounds directly, so a failure here points to soundsOf or soundsAlike and not to the
// ranking.
it.each([
  ['Metformin', 'मेटफॉर्मिन'],
  ['Amoxicillin', 'अमोक्सिसिलिन'],
  ['Azithromycin', 'एज़िथ्रोमाइसिन'],
  ['Pantoprazole', 'पैंटोप्राज़ोल'],
  ['Ambroxol', 'एंब्रोक्सोल'],
  ['Gentamicin', 'जेंटामाइसिन'],
  ['Injection', 'इंजेक्शन'],
])('hears %s in %s', (latin, devanagari) => {
  expect(soundsAlike(soundsOf(devanagari), soundsOf(latin))).toBe(true);
});
