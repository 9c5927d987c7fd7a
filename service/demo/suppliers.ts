/*
 * Stores the demo's suppliers from a table that gives just what sets each one apart; defaults fill
 * in the rest. Ids and default phone numbers follow from a row's position, and the GSTIN from
 * state code and PAN. The names matter beyond this table, since the demo payments pick out some
 * suppliers by exact name.
 */
import { gstinOf } from '@/format/gstin';

import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import type { Supplier } from '../suppliers/supplier';

interface DemoSupplier extends Partial<Omit<Supplier, 'stateCode'>> {
  name: string;
  /**
   * Falls back to '27'; the same value goes into the GSTIN, the record and its address.
   */
  stateCode?: string;
  /** Registered for GST in its state. */
  pan?: string;
  street: string;
  city?: string;
  pinCode: string;
}

/**
 * New rows belong at the end: one put in between would shift the ids and default phone numbers of
 * the rows after it.
 */
const SUPPLIERS: DemoSupplier[] = [
  {
    name: 'Sahyog Pharma Agencies',
    pan: 'AAJFS2217M',
    paymentTermsDays: 21,
    street: '4 Laxmi Market, Sadashiv Peth',
    pinCode: '411030',
    contactPerson: 'Nilesh Kadam',
    email: 'orders@sahyog.example',
    drugLicenceNumbers: 'MH-PZ3-20B-10442, MH-PZ3-21B-10443',
    notes: 'Delivers on Mondays and Thursdays. Orders by 11 in the morning.',
  },
  {
    name: 'Matoshree Distributors',
    pan: 'AAMFM5560B',
    paymentTermsDays: 30,
    street: '118 Timber Market Road, Bhavani Peth',
    pinCode: '411042',
    contactPerson: 'Ujwala Pawar',
    email: 'accounts@matoshree.example',
    drugLicenceNumbers: 'MH-PZ5-20B-20917, MH-PZ5-21B-20918',
  },
  {
    name: 'Konkan Surgicals',
    pan: 'AALFK8093H',
    paymentTermsDays: 45,
    street: '7 Harbour Lane, Maruti Mandir',
    city: 'Ratnagiri',
    pinCode: '415612',
    contactPerson: 'Faisal Mukadam',
  },
  {
    name: 'Indrayani Cold Chain',
    pan: 'AAHFI4726Q',
    street: 'Plot 22, MIDC Bhosari',
    pinCode: '411026',
    contactPerson: 'Control room',
    drugLicenceNumbers: 'MH-PZ6-20B-33105, MH-PZ6-21B-33106',
    notes: 'Insulin and vaccines come in a cool box: check the temperature strip before signing.',
  },
  {
    name: 'Girnavel Lifecare',
    pan: 'AACCG6148D',
    paymentTermsDays: 60,
    stateCode: '24',
    street: '301 Sarvoday Chambers, Relief Road',
    city: 'Ahmedabad',
    pinCode: '380001',
    contactPerson: 'Hetal Vyas',
    email: 'west@girnavel.example',
    drugLicenceNumbers: 'GJ-ADC-20B-77120, GJ-ADC-21B-77121',
  },
  {
    name: 'Bhimthadi Cotton Works',
    paymentTermsDays: 7,
    street: 'Behind the weekly market, Yavat',
    city: 'Daund',
    pinCode: '412214',
    contactPerson: 'Shobha Jagdale',
    phone: null,
  },
  {
    name: 'Purvansh Medico',
    pan: 'AAQFP3391L',
    paymentTermsDays: 15,
    street: '9 Station Road, Pimpri',
    pinCode: '411018',
    isActive: false,
    notes: 'Closed its retail counter; the last bill is still open.',
  },
];

/**
 * Counted up by row: the third supplier, at index 2, gets 9000001003.
 */
const FIRST_PHONE = 9_000_001_001;

export function demoSuppliers({ state }: Demo): void {
  // The address parts and the PAN are taken out here so that they don't land on the record as
  // loose fields. What remains is spread last and wins over the defaults: the null phone of
  // Bhimthadi Cotton Works replaces its number, while Indrayani Cold Chain, which names no terms,
  // keeps 0 days and is therefore paid ahead by the demo payments.
  SUPPLIERS.forEach(({ pan, street, city = 'Pune', pinCode, stateCode = '27', ...supplier }, index) =>
    state.suppliers.put({
      id: `s-${index + 1}`,
      organizationId: PHARMACY,
      version: 1,
      gstin: pan ? gstinOf(stateCode, pan) : null,
      stateCode,
      address: { line1: street, line2: null, city, district: null, stateCode, pinCode },
      contactPerson: null,
      phone: String(FIRST_PHONE + index),
      email: null,
      drugLicenceNumbers: null,
      paymentTermsDays: 0,
      notes: null,
      isActive: true,
      ...supplier,
    }),
  );
}
