/*
 * Pins down how label texts are split into ingredients with strengths, and when a release type is
 * recognized. Labels and expected results stand in tables, and `inWords` shortens each part to one
 * line so that a row stays readable.
 */
import { readLabel, readRelease } from './readLabel';

/**
 * A problem takes the place of the strength, and `filter(Boolean)` drops a missing `per`. So 125,
 * "Mg", 5 and "Ml" become "125 Mg · per 5 Ml" after the name.
 */
const inWords = (label: string) =>
  readLabel(label).map(({ name, strength, unit, per, perQuantity, problem }) =>
    [name, problem ?? `${strength} ${unit}`, per && `per ${perQuantity} ${per}`].filter(Boolean).join(' · '),
  );

test.each([
  ['Loratadine 10 mg', ['Loratadine · 10 Mg']],
  ['Paracetamol IP 500mg, Caffeine 65 mg', ['Paracetamol · 500 Mg', 'Caffeine · 65 Mg']],
  ['Ibuprofen + Paracetamol 400/325 mg', ['Ibuprofen · 400 Mg', 'Paracetamol · 325 Mg']],
  ['Paracetamol 125 mg/5 ml', ['Paracetamol · 125 Mg · per 5 Ml']],
  ['Insulin Human 40 IU/ml', ['Insulin Human · 40 Iu · per 1 Ml']],
  ['Timolol 0.0015%', ['Timolol · 0.0015 Percent']],
  ['Metformin SR 1,000 mg', ['Metformin · 1000 Mg']],
  ['Vitamin B12 500 mcg', ['Vitamin B12 · 500 Mcg']],
  ['Amlodipine (5mg), Atenolol(50 mg)', ['Amlodipine · 5 Mg', 'Atenolol · 50 Mg']],
  [
    'Each 5 ml contains: Ambroxol I.P. 15 mg & Menthol 1 mg',
    ['Ambroxol · 15 Mg · per 5 Ml', 'Menthol · 1 Mg · per 5 Ml'],
  ],
  [
    'Each capsule contains: Omeprazole 20 mg Domperidone Maleate eq. to Domperidone 10 mg',
    ['Omeprazole · 20 Mg', 'Domperidone · 10 Mg'],
  ],
  // 625 mg is the sum of 500 and 125.
  ['Amoxicillin + Clavulanic Acid 625 mg', ['Amoxicillin · oneStrength', 'Clavulanic Acid · oneStrength']],
  ['Paracetamol 500 mg + Caffeine', ['Paracetamol · 500 Mg', 'Caffeine · noStrength']],
  ['Cetirizine 10 mg Tablets (Oshvira)', ['Cetirizine · 10 Mg']],
  ['', []],
])('"%s" is read as %j', (label, parts) => {
  expect(inWords(label)).toEqual(parts);
});

// "Dr" is no mark, as only capitals count. XL and ER both mean Extended, so they agree; SR and CR
// differ, which gives null.
test.each([
  ['Metformin SR 500 mg Tablets', 'Sustained'],
  ['Metformin 500 mg Tablets (Dr Rao)', null],
  ['Metformin XL ER 500 mg', 'Extended'],
  ['Metformin SR 500 mg CR', null],
])('the release type of "%s" is %p', (label, release) => {
  expect(readRelease(label)).toBe(release);
});
