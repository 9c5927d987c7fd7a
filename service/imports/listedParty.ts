import type { Address } from '@/components/fields/address';
import type { PartyColumn, PartyKind } from '@/features/setup/imports/partyImport';
import { stateOfGstin } from '@/format/gstin';
import type { Rupees } from '@/format/money';
import { isPhone, mobileDigits, phoneDigits } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';

import type { ImportRow } from './importRows';
import { listedNumber } from './listedDues';
import { fieldMessage, refuse } from '../server/refuse';
import type { Branch } from '../setup/branch';
import { GST_STATES } from '../setup/gstStates';

type Row = ImportRow<PartyColumn>;

/** A customer or supplier as old software writes them. */
export interface ListedParty {
  name: string;
  phone: string | null;
  email: string | null;
  gstin: string | null;
  stateCode: string | null;
  address: Address | null;
  notes: string | null;
  contactPerson: string | null;
  drugLicenceNumbers: string | null;
  paymentTermsDays: number;
  creditLimit: Rupees | null;
}

interface Phones {
  phone: string | null;
  /** Further numbers, for which the record has no field. */
  others: string[];
}

/** A landline number, with or without the code of the town. */
const LANDLINE = /^(?:\d{6,8}|\d{10,11})$/;

/** The phone numbers of a row. Some lists write two into one cell, and a customer's own number has to be a mobile. */
export function phonesOf(row: Row, kind: PartyKind): Phones {
  const written = (row.text('mobile') || row.text('phone'))
    .split(/[/,;]/)
    .flatMap((text) => text.trim() || []);
  const isTaken = (text: string) => (kind === 'customers' ? mobileDigits(phoneDigits(text)) : isPhone(text));
  const isLandline = (text: string) => LANDLINE.test(text.replace(/[\s()-]/g, ''));
  const phone = written.find(isTaken) ?? written.find((text) => !isLandline(text)) ?? null;
  return { phone, others: written.filter((text) => text !== phone) };
}

/** What a row says of somebody; what fits into no field of the record goes into the notes. */
export function partyOf(row: Row, { phone, others }: Phones, branch: Branch | undefined): ListedParty {
  const gstin = optional(row.text('gstin'))?.toUpperCase() ?? null;
  const stateCode = row.read('state', stateOf) ?? (gstin && stateOfGstin(gstin));
  const [line1, city, pinCode] = [row.text('address'), row.text('city'), row.text('pin_code')];
  const isComplete = line1 !== '' && city !== '' && pinCode !== '';
  return {
    name: row.text('name'),
    phone,
    email: optional(row.text('email')),
    gstin,
    stateCode,
    address: isComplete
      ? { line1, line2: null, city, district: null, pinCode, stateCode: stateCode ?? branch?.stateCode ?? '' }
      : null,
    notes: optional(
      [row.text('notes'), isComplete ? '' : whereabouts(row), ...others].filter(Boolean).join('\n'),
    ),
    contactPerson: optional(row.text('contact_person')),
    drugLicenceNumbers: optional(row.text('drug_licence')),
    paymentTermsDays: row.read('payment_terms_days', listedNumber) ?? 0,
    creditLimit: row.read('credit_limit', listedNumber) ?? null,
  };
}

/** All that a row says of where somebody lives, also when it is no full address. */
export function whereabouts(row: Row): string {
  return [row.text('address'), row.text('city'), row.text('pin_code')].filter(Boolean).join(', ');
}

/** "27", "27-Maharashtra" and "maharashtra"; null for an empty cell. */
function stateOf(written: string): string | null {
  if (!written) return null;
  const name = written.toLowerCase().replace(/[^a-z]/g, '');
  const state = GST_STATES.find((known) =>
    /^\d/.test(written)
      ? Number(known.code) === parseInt(written, 10)
      : known.isCurrent && known.name.toLowerCase().replace(/[^a-z]/g, '') === name,
  );
  return state?.code ?? refuse('validation_failed', { detail: fieldMessage('chooseAValidState') });
}
