import { soundsAlike, soundsOf } from '@/features/catalog/spokenNames/soundsOf';

import type { Product } from './product';
import { searchProducts } from './searchProducts';

const product = (name: string, genericName: string | null) => ({ name, genericName }) as Product;

const PRODUCTS = [
  product('Ibuprofen + Paracetamol 400/325 mg Tablets', 'Ibuprofen + Paracetamol'),
  product('Paracetamol 650 mg Tablets (Oshvira)', 'Paracetamol'),
  product('Paracetamol 650 mg Tablets', 'Paracetamol'),
  product('Ibuprofen 400 mg Tablets', 'Ibuprofen'),
  product('Cetirizine 10 mg Tablets', 'Cetirizine'),
  product('Vitamin D3 60000 IU Capsules', 'Vitamin D3'),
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
  ['paracitamol 650', ['Paracetamol 650 mg Tablets', 'Paracetamol 650 mg Tablets (Oshvira)']],
  ['setrizin', ['Cetirizine 10 mg Tablets']],
  ['paracitamol 500', []],
  ['crocodile', []],
])('finds by ear what was typed as "%s"', (search, names) => {
  expect(searchProducts(PRODUCTS, search)).toEqual([]);
  expect(searchProducts(PRODUCTS, search, { byEar: true }).map(({ name }) => name)).toEqual(names);
});

it('looks behind what old software puts before a name', () => {
  const shop = [
    product('Pantoprazole 40 mg Tablets', 'Pantoprazole'),
    product('TAB PAN D 40', null),
    product('TAB PAN 40', null),
    product('SYP PANZOL', null),
  ];
  const found = (search: string) => searchProducts(shop, search).map(({ name }) => name);
  expect(found('pan 40')).toEqual(['TAB PAN 40', 'TAB PAN D 40', 'Pantoprazole 40 mg Tablets']);
  expect(found('pan40 tablet')[0]).toBe('TAB PAN 40');
  expect(found('pan syrup')).toEqual(['SYP PANZOL']);
});

it('puts first what is in stock, then what sells most, where the names are equally close', () => {
  const soldOf = ({ name }: Product) => (name === 'Paracetamol 650 mg Tablets (Oshvira)' ? 3 : 0);
  const [first] = searchProducts(PRODUCTS, 'para', { soldOf });
  expect(first?.name).toBe('Paracetamol 650 mg Tablets (Oshvira)');
  const isInStock = ({ name }: Product) => name !== 'Paracetamol 650 mg Tablets (Oshvira)';
  expect(searchProducts(PRODUCTS, 'para', { soldOf, isInStock })[0]?.name).toBe('Paracetamol 650 mg Tablets');
  // But whoever types a whole name means that product.
  const [named] = searchProducts(PRODUCTS, 'Paracetamol 650 mg Tablets', { soldOf });
  expect(named?.name).toBe('Paracetamol 650 mg Tablets');
});

it('lists all by name, also what has no generic name', () => {
  const found = searchProducts([product('Thermometer', 'Thermometer'), product('Zorvaq', null)], '');
  expect(found.map(({ name }) => name)).toEqual(['Thermometer', 'Zorvaq']);
});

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
