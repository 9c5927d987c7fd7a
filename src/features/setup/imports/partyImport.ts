import type { ApiClient } from '@/api/createApiClient';
import {
  autoMapColumns,
  buildCsv,
  hasSource,
  missingColumns,
  type BuiltCsv,
  type ColumnMapping,
} from '@/devices/imports/columnMapping';
import { readTable, type CsvTable, type Unreadable } from '@/devices/imports/csvTable';
import type { ImportProblem } from '@/devices/imports/importProblem';
import { labelTable } from '@/i18n/labelTable';
import { message, type Message } from '@/i18n/message';
import { t } from '@/i18n/translate';

import { saysBalanceNow, saysBothSides, withSides } from './balanceSides';

export type PartyKind = 'customers' | 'suppliers';

const COMMON = {
  gstin: ['gstno', 'gstnumber', 'gstinno', 'gstinuin', 'gstinnumber', 'gst'],
  state: ['statename', 'statecode', 'placeofsupply'],
  address: ['address1', 'addressline1', 'add1', 'addr', 'address', 'street'],
  city: ['cityname', 'town', 'place', 'district'],
  pin_code: ['pincode', 'pin', 'postalcode', 'zipcode', 'zip'],
  email: ['emailid', 'emailaddress', 'mail'],
  opening_balance: [
    'openingbalance',
    'opbalance',
    'opbal',
    'closingbalance',
    'balance',
    'balanceamount',
    'outstanding',
    'outstandingamount',
    'dues',
    'due',
  ],
  notes: ['remarks', 'remark', 'note', 'narration'],
};

const CUSTOMER_NAMES = {
  ...COMMON,
  name: ['customername', 'partyname', 'ledgername', 'accountname', 'patientname', 'customer', 'party'],
  mobile: [
    'mobileno',
    'mobilenumber',
    'mobile1',
    'phoneno',
    'phone',
    'contactno',
    'contactnumber',
    'cellno',
    'whatsapp',
  ],
  credit_limit: ['creditlimit', 'crlimit', 'limit'],
};

const SUPPLIER_NAMES = {
  ...COMMON,
  name: [
    'suppliername',
    'partyname',
    'ledgername',
    'accountname',
    'distributor',
    'vendorname',
    'supplier',
    'party',
  ],
  contact_person: ['contactperson', 'contactname', 'contact'],
  phone: ['phoneno', 'mobileno', 'mobile', 'mobilenumber', 'contactno', 'contactnumber', 'telephone', 'tel'],
  drug_licence: [
    'dlno',
    'dlnumber',
    'druglicence',
    'druglicense',
    'druglicenceno',
    'druglicenseno',
    'licenceno',
    'licenseno',
    'dl',
  ],
  payment_terms_days: ['creditdays', 'creditperiod', 'paymentterms', 'paymentdays', 'duedays', 'terms'],
};

export type PartyColumn = keyof typeof CUSTOMER_NAMES | keyof typeof SUPPLIER_NAMES;

/** What old software calls each column, in compact form. */
const OTHER_NAMES: Record<PartyKind, Readonly<Record<string, readonly string[]>>> = {
  customers: CUSTOMER_NAMES,
  suppliers: SUPPLIER_NAMES,
};

/** The columns of the lists of customers and suppliers, in the order in which they are sent. */
export const COLUMNS: Record<PartyKind, readonly PartyColumn[]> = {
  customers: [
    'name',
    'mobile',
    'email',
    'gstin',
    'state',
    'address',
    'city',
    'pin_code',
    'credit_limit',
    'opening_balance',
    'notes',
  ],
  suppliers: [
    'name',
    'gstin',
    'state',
    'address',
    'city',
    'pin_code',
    'contact_person',
    'phone',
    'email',
    'drug_licence',
    'payment_terms_days',
    'opening_balance',
    'notes',
  ],
};

export const REQUIRED: readonly PartyColumn[] = ['name'];

export const COLUMN_LABELS = labelTable(
  [...new Set([...COLUMNS.customers, ...COLUMNS.suppliers])],
  (column) => `imports.parties.columns.${column}`,
);

/**
 * Finds the column of the file for each column of the import. Accounting software often lists the balance at
 * the start of the year too; what is owed now is another one.
 */
export function autoMap(kind: PartyKind, headers: readonly string[]): ColumnMapping {
  const mapping = autoMapColumns(headers, COLUMNS[kind], OTHER_NAMES[kind]);
  const balance = headers.findIndex(saysBalanceNow);
  if (balance >= 0) return { ...mapping, opening_balance: { from: balance } };
  const sides = headers.findIndex(saysBothSides);
  if (sides < 0) return mapping;
  // Beside an old balance they may be what was bought and paid since: somebody has to choose.
  return { ...mapping, opening_balance: mapping.opening_balance ? null : { from: sides } };
}

/** Whether a list has balances. Only then it has to say of which day they are. */
export function hasBalances(mapping: ColumnMapping): boolean {
  return hasSource(mapping.opening_balance);
}

/** What the server reads at once. */
const LONGEST_CSV = 2_000_000;

/** The first thing that is missing before the server can look at a list of customers or suppliers. */
export function missingIn(mapping: ColumnMapping, csv: string): Message {
  if (missingColumns(mapping, REQUIRED).length > 0) return message('imports.parties.chooseName');
  return csv.length > LONGEST_CSV ? message('imports.parties.tooLarge') : null;
}

export function readPartyFile(text: string): CsvTable | Unreadable {
  const table = readTable(text, t('imports.parties.needsHeader'));
  return 'error' in table ? table : withSides(table);
}

export function buildPartyCsv(kind: PartyKind, { rows }: CsvTable, mapping: ColumnMapping): BuiltCsv {
  return buildCsv(rows, COLUMNS[kind], mapping);
}

export interface PartyImportRequest {
  fileName: string;
  csv: string;
  /** Null when there are no balances, or when they are of today. */
  balancesAsOf: string | null;
}

/** What an import has done; for a check, what it would do. */
export interface PartyImportResult {
  imported: boolean;
  created: number;
  /** How many weren't added, because they are in the list already; they stay as they are. */
  skipped: number;
  /** How many dues are taken over, and what they come to. */
  balances: number;
  balanceTotal: number;
  /** With any of these nothing was saved. */
  errors: ImportProblem[];
  warnings?: ImportProblem[];
}

/** Thousands of people take their time. */
const TIMEOUT_MS = 120_000;

export function sendPartyList(
  api: ApiClient,
  kind: PartyKind,
  request: PartyImportRequest,
  { dryRun }: { dryRun: boolean },
): Promise<PartyImportResult> {
  const options = { asks: dryRun, timeoutMs: TIMEOUT_MS };
  return api.post(`/api/v1/${kind}/imports`, { ...request, dryRun }, options);
}
