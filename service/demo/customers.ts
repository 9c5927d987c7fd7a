/*
 * Puts 160 persons and three businesses into the state, with names and numbers worked out from
 * their position and addresses, limits and points drawn at random. The ids, c-1 onwards for
 * persons and b-1 onwards for businesses, are fixed by that position, and other demo subjects
 * refer to them.
 */
import { gstinOf } from '@/format/gstin';

import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import { createRandom } from './random';

/**
 * There are 20 first names and 11 last names. These lengths share no factor, so a full name
 * repeats only after 220 persons; changing a list can bring repeats among the 160.
 */
const FIRST_NAMES = [
  'Sunanda',
  'Prakash',
  'Noorjahan',
  'Devidas',
  'Lata',
  'Joseph',
  'Meenakshi',
  'Iqbal',
  'Shalini',
  'Baban',
  'Rukhsana',
  'Vinayak',
  'Teresa',
  'Govind',
  'Anjum',
  'Kusum',
  'Harish',
  'Pallavi',
  'Sadashiv',
  'Farida',
];

const LAST_NAMES = [
  'Gokhale',
  'Wagle',
  'Tamboli',
  'Kamble',
  'Chitnis',
  'Almeida',
  'Rajguru',
  'Shaikh',
  'Thorat',
  'Pendse',
  'Lokhande',
];

const STREETS = [
  'Mayur Colony',
  'Paud Road',
  'Ideal Colony',
  'Karve Road',
  'Pashan Link Road',
  'Magarpatta Road',
];

/**
 * The state code goes into the GSTIN, the customer and the address alike, so the three agree.
 */
const BUSINESSES = [
  { name: 'Sevankur Nursing Home', pan: 'AAKFS6120K', stateCode: '27', city: 'Pune', pinCode: '411038' },
  { name: 'Aarohi Day Care Clinic', pan: 'AAQFA3381R', stateCode: '27', city: 'Pune', pinCode: '411045' },
  { name: 'Panaji Seafarers Clinic', pan: 'AAPFP9042D', stateCode: '30', city: 'Panaji', pinCode: '403001' },
];

const PERSONS = 160;
/**
 * Persons take the numbers from here up to 9000000260, and the businesses go on with the next
 * three, so no number is given twice.
 */
const FIRST_MOBILE = 9_000_000_101;

/** People of the neighbourhood, and a few businesses; one of them in another state. */
export function demoCustomers({ state }: Demo): void {
  const random = createRandom('customers');
  // Spread first into each record, so that a field named again below replaces it: persons get
  // their own loyaltyPoints, businesses keep 0.
  const common = { organizationId: PHARMACY, version: 1, email: null, notes: null, loyaltyPoints: 0 };
  // One person in twelve has no mobile, beginning with index 3. The number that belongs to that
  // index is left unused, so the others do not shift.
  const persons = Array.from({ length: PERSONS }, (_, index) => ({
    ...common,
    id: `c-${index + 1}`,
    name: `${FIRST_NAMES[index % FIRST_NAMES.length]} ${LAST_NAMES[index % LAST_NAMES.length]}`,
    mobile: index % 12 === 3 ? null : String(FIRST_MOBILE + index),
    gstin: null,
    stateCode: '27',
    address: random.chance(40)
      ? {
          line1: `${random.between(1, 60)} ${random.pick(STREETS)}`,
          line2: null,
          city: 'Pune',
          district: null,
          stateCode: '27',
          pinCode: '411038',
        }
      : null,
    creditLimit: random.chance(10) ? 10_000 : null,
    loyaltyPoints: random.chance(60) ? random.between(5, 240) : 0,
  }));
  const businesses = BUSINESSES.map(({ name, pan, stateCode, city, pinCode }, index) => ({
    ...common,
    id: `b-${index + 1}`,
    name,
    mobile: String(FIRST_MOBILE + PERSONS + index),
    gstin: gstinOf(stateCode, pan),
    stateCode,
    address: { line1: `${index + 4} Station Road`, line2: null, city, district: null, stateCode, pinCode },
    creditLimit: 50_000,
  }));
  // put is handed over without its object, so it has to work without this.
  [...persons, ...businesses].forEach(state.customers.put);
}
