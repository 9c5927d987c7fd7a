/*
 * Checks how the text of a prescription is taken apart into the doctor's and patient's details and
 * the name, strength, dose and quantity of its medicines. One test runs a whole prescription, and
 * the tables after it vary a single line or detail at a time. The rule behind many of the rows is
 * that a quantity is worked out only where the writing leaves one reading; otherwise it is null,
 * while the name must still come out free of dosing words.
 */
import { parsePrescription } from './parsePrescription';

const TEXT = `Dr. Anagha Sohoni, MD
Reg. No: MMC-48213
Patient: Baban Wagle     9/3/26
1. Tab. Paracetamol 650 mg 1-0-1 x 5 days
2) Cap Amoxicillin 500mg TDS for 1 week
Syp Ambroxol 30 mg/5 ml, 2 bottles
Syp Cetirizine 100 ml
Tab Telmisartan 40 mg OD
5) Cetirizine 10 SOS
Drink plenty of water`;

it('finds the details and the medicines of a prescription', () => {
  const { medicines, ...details } = parsePrescription(TEXT);
  // The day comes first in a date: 9/3/26 is the 9th of March.
  expect(details).toMatchObject({
    doctorName: { value: 'Anagha Sohoni, MD' },
    doctorRegistrationNumber: { value: 'MMC-48213' },
    patientName: { value: 'Baban Wagle' },
    date: { value: '2026-03-09', text: '9/3/26' },
  });
  // Each line with a letter is parsed as a medicine, the doctor's and the patient's included. The
  // filter leaves those with a form, strength, dose or number in front, so the advice about water
  // drops out too. Calculated quantities are doses a day times days: 1-0-1 for 5 days is 10, TDS
  // for a week is 21. Telmisartan has no duration and so no quantity.
  expect(
    medicines
      .filter(({ isSurelyOne }) => isSurelyOne)
      .map(({ nameAsWritten, strength, dose, quantity }) => [
        nameAsWritten,
        strength?.text,
        dose?.text,
        quantity && `${quantity.value} ${quantity.unit} ${quantity.source}`,
      ]),
  ).toEqual([
    ['Paracetamol', '650 mg', '1-0-1', '10 tablet Calculated'],
    ['Amoxicillin', '500mg', 'TDS', '21 capsule Calculated'],
    ['Ambroxol', '30 mg/5 ml', undefined, '2 bottle Written'],
    ['Cetirizine', undefined, undefined, '100 ml Written'],
    ['Telmisartan', '40 mg', 'OD', null],
    ['Cetirizine 10', undefined, 'SOS', null],
  ]);
});

// The name ends before a digit or a word such as "Age" or "Reg", without the comma or bracket in
// between. "Ptosis" shows that "Pt" counts only as a whole word.
it.each([
  ['Pt: Ramesh Pawar', 'Ramesh Pawar'],
  ['Pt.Ramesh Pawar, 45/M', 'Ramesh Pawar'],
  ['Patient Name: Ramesh Pawar Age: 45', 'Ramesh Pawar'],
  ['Name Ramesh Pawar 9/3/26', 'Ramesh Pawar'],
  ['Patient: Ramesh Pawar (Reg. No: 2027/1234)', 'Ramesh Pawar'],
  ['Ptosis of the left eye', undefined],
])('"%s" names the patient %s', (line, name) => {
  expect(parsePrescription(`Dr Rao\n${line}\nTab X`).patientName?.value).toBe(name);
});

// The total is rounded, not each dose: ½ a day for 7 days is 3.5 and becomes 4, and 1.5 a day is
// 10.5 and becomes 11.
it.each([
  ['1/2-0-1/2', 7],
  ['½-0-0', 4],
  ['0.5-0-1', 11],
])('counts half tablets of %s as halves', (dose, tablets) => {
  const [medicine] = parsePrescription(`Tab Prednisolone 10 mg ${dose} x 7 days`).medicines;
  expect(medicine).toMatchObject({ nameAsWritten: 'Prednisolone', quantity: { value: tablets } });
});

// Counted as daily, "1-0-0 weekly x 4 weeks" would give 28 tablets instead of 4. Other rows change
// the dose midway, state two amounts at once or, like "BD x 5", don't say five of what.
it.each([
  '1-0-0 weekly x 4 weeks',
  'OD once a week for 1 month',
  '1-0-0 alternate days x 10 days',
  '3-0-0 every Sunday x 4 weeks',
  'Sunday 1-0-0 x 4 weeks',
  'once/week x 4 weeks',
  'EOD x 10 days',
  'once in 15 days x 3 months',
  'OD x 5 days then EOD x 5 days',
  '2 tabs 1-0-1 x 5 days',
  'BD x 5',
])('leaves it to the pharmacist how many tablets "%s" needs', (dosing) => {
  const [medicine] = parsePrescription(`Tab Methotrexate 7.5 mg ${dosing}`).medicines;
  expect(medicine).toMatchObject({ nameAsWritten: 'Methotrexate', quantity: null });
});

// A number may belong to the name or to the dose. In "Pan 40 1 TDS" the 40 stays in the name and
// the 1 is taken three times on 5 days, which makes 15. A strength with its unit is cut out even
// from the middle, so "Glycomet 500 mg SR" leaves "Glycomet SR".
it.each<[string, string, string | null]>([
  ['Tab Dolo 650 1 tab OD x 3 days', 'Dolo 650', '3 tablet'],
  ['T. Pan 40 1 TDS before food x 5 days', 'Pan 40', '15 tablet'],
  ['Tab Glycomet 500 mg SR od x 10 days', 'Glycomet SR', '10 tablet'],
  ['Cap Omez 20 b.i.d. x 1 week', 'Omez 20', '14 capsule'],
  ['Tab Telma 40 once daily (after breakfast) x 1 month', 'Telma 40', '30 tablet'],
  ['Tab Razo 20 OD HS 30 min before food x 10 days', 'Razo 20', '10 tablet'],
  ['Tab Clopilet 75 0-1-0 30 tabs', 'Clopilet 75', '30 tablet'],
  ['Glimepiride 1 OD', 'Glimepiride 1', null],
  ['Tab Folitrax 7.5 tab OD x 4 weeks', 'Folitrax', null],
  ['Tab Olmezest AM 20 5 OD x 4 weeks', 'Olmezest AM 20', null],
  // One of 2 mg, or two of any.
  ['Tab Amaryl 2 OD x 30 days', 'Amaryl 2', null],
  ['Dolo 650 tab', 'Dolo 650 tab', null],
  ['Tab Pan 40 tab', 'Pan 40 tab', null],
  ['Tab Combiflam 10 tabs', 'Combiflam', '10 tablet'],
  ['Syp Calpol 5 ml TDS x 3 days', 'Calpol', null],
  ['Tab Zentel 400 stat, 1 tab', 'Zentel 400', null],
])('parts the name from the dosing in "%s"', (line, name, quantity) => {
  const [medicine] = parsePrescription(line).medicines;
  expect(medicine?.nameAsWritten).toBe(name);
  // A null quantity passes through as null, but a line without any medicine gives undefined and
  // fails.
  expect(medicine?.quantity && `${medicine.quantity.value} ${medicine.quantity.unit}`).toBe(quantity);
});

// The second text puts the patient's number first, so taking the first "Reg. No" found would give
// the wrong one.
it.each([
  'Dr. Anagha Sohoni, MD (Reg. No. MMC-48213)',
  "Patient: Asha Kale Reg. No: 2027/1234\nDr. Anagha Sohoni, MD\nDoctor's Reg No. MMC-48213",
])('knows the registration number of the doctor from a name and from the number of a patient: %s', (text) => {
  expect(parsePrescription(text)).toMatchObject({
    doctorName: { value: 'Anagha Sohoni, MD' },
    doctorRegistrationNumber: { value: 'MMC-48213' },
  });
});
