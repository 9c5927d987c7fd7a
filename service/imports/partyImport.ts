import type { ImportProblem } from '@/devices/imports/importProblem';
import { splitSide } from '@/features/setup/imports/balanceSides';
import type {
  PartyColumn,
  PartyImportRequest,
  PartyImportResult,
  PartyKind,
} from '@/features/setup/imports/partyImport';
import { isIsoDate, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { phoneDigits } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';

import { checkOrImport, checkReadable, importRows, type ImportRow } from './importRows';
import { listedBalance, totalsAmong, unclearAmong, type ListedDue } from './listedDues';
import { partyOf, phonesOf, whereabouts, type ListedParty } from './listedParty';
import { accountOf, balanceOf } from '../ledger/dues';
import { openingBalance, type LedgerEntry } from '../ledger/ledgerEntry';
import { sumInPaise, toRupees } from '../money/amounts';
import type { Records } from '../records/records';
import type { Call } from '../server/api';
import { fieldMessage, refuse, warn } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { GST_STATES } from '../setup/gstStates';
import type { Permission } from '../staff/rights';
import type { User } from '../staff/user';

/** What somebody is known again by. */
type Marked = Pick<ListedParty, 'name' | 'gstin' | 'phone'>;

interface KnownParty extends Marked {
  id: string;
}

interface PartyImport {
  kind: PartyKind;
  ledger: Records<LedgerEntry>;
  known: readonly KnownParty[];
  /** The permission to write what is owed; without it the list's balances are left out. */
  balancesNeed: Permission;
  /** The highest credit limit that the user may give; higher ones are left out. */
  highestLimit?: number;
  /** Adds one to the list, or refuses. */
  add: (party: ListedParty) => { id: string };
}

type Row = ImportRow<PartyColumn>;

/** Which column of the list gave a field of the record. */
const COLUMNS_OF_FIELDS: Partial<Record<string, PartyColumn>> = {
  name: 'name',
  mobile: 'mobile',
  phone: 'phone',
  email: 'email',
  gstin: 'gstin',
  stateCode: 'state',
  address: 'address',
  'address.line1': 'address',
  'address.city': 'city',
  'address.pinCode': 'pin_code',
  'address.stateCode': 'state',
  creditLimit: 'credit_limit',
  paymentTermsDays: 'payment_terms_days',
};

/** Brings customers or suppliers over from the business's old software, with what is owed. */
export function importParties(
  service: Service,
  { user, branchId, body, may }: Pick<Call, 'user' | 'branchId' | 'body' | 'may'>,
  list: PartyImport,
): PartyImportResult {
  const request = body as PartyImportRequest & { dryRun: boolean };
  const today = todayIst(service.now());
  const balancesAsOf = optional(request.balancesAsOf) ?? today;
  if (!isIsoDate(balancesAsOf)) {
    refuse('validation_failed', {
      field: 'balancesAsOf',
      detail: fieldMessage('isNotADate', { written: balancesAsOf }),
    });
  }
  if (balancesAsOf > today) refuse('customer_ledger.opening_date_future', { field: 'balancesAsOf' });
  const branch = service.state.branches.get(branchId ?? '');
  return checkOrImport(service, request, () =>
    addParties(list, {
      user,
      branch,
      csv: request.csv,
      balancesAsOf,
      withBalances: may(list.balancesNeed),
    }),
  );
}

interface PartyFile {
  user: User;
  /** The branch into which the list is imported; most suppliers are from its state. */
  branch: Branch | undefined;
  csv: string;
  balancesAsOf: string;
  withBalances: boolean;
}

/**
 * Adds those who aren't in the list yet. It goes on after a fault to find them all; its caller takes everything back
 * when there are `errors`.
 */
function addParties(list: PartyImport, file: PartyFile): PartyImportResult {
  const { user, branch, csv, balancesAsOf, withBalances } = file;
  const errors: ImportProblem[] = [];
  const warnings: ImportProblem[] = [];
  const known = new Map<string, Pick<KnownParty, 'id' | 'name'>>();
  list.known.forEach((party) => marksOf(party).forEach((mark) => known.set(mark, party)));
  const balances: ListedDue[] = [];
  let skipped = 0;
  const newcomers = new Set<string>();
  const bareNames: number[] = [];
  let looseAddresses = 0;
  let loosePhones = 0;
  let nearby = 0;
  let forbiddenBalances = 0;
  let forbiddenLimits = 0;

  for (const row of importRows<PartyColumn>(csv, errors)) importRow(row);
  const total = sumInPaise(balances.map(({ balance }) => balance));
  for (const { line, name, balance } of totalsAmong(balances)) {
    const error = warn('import.looks_like_total', { name, balance: formatInr(balance) });
    errors.push({ line, column: 'opening_balance', ...error });
  }
  for (const { line } of unclearAmong(balances)) {
    errors.push({ line, column: 'opening_balance', ...warn('import.below_zero', {}) });
  }
  // Headings are few; in a list of names all stand alone.
  if (2 * bareNames.length < newcomers.size) {
    bareNames.forEach((line) => warnings.push({ line, column: 'name', ...warn('import.only_name', {}) }));
  }
  if (looseAddresses > 0) {
    warnings.push({ line: 0, ...warn('import.addresses_in_notes', { count: looseAddresses }) });
  }
  if (loosePhones > 0) {
    warnings.push({ line: 0, ...warn('import.phones_in_notes', { count: loosePhones }) });
  }
  if (nearby > 0) {
    const state = GST_STATES.find(({ code }) => code === branch?.stateCode)?.name;
    warnings.push({ line: 0, ...warn('import.state_assumed', { count: nearby, state }) });
  }
  if (forbiddenBalances > 0) {
    warnings.push({ line: 0, ...warn('import.balances_forbidden', { count: forbiddenBalances }) });
  }
  if (forbiddenLimits > 0) {
    warnings.push({ line: 0, ...warn('import.limits_forbidden', { count: forbiddenLimits }) });
  }
  return {
    imported: errors.length === 0,
    created: newcomers.size,
    skipped,
    balances: balances.length,
    balanceTotal: toRupees(total),
    errors: errors.sort((one, other) => (one.line ?? 0) - (other.line ?? 0)),
    warnings,
  };

  function importRow(row: Row): void {
    const faults = errors.length;
    const phones = phonesOf(row, list.kind);
    const written = partyOf(row, phones, branch);
    // Old software has no state for most suppliers, and nearly all are from around.
    const isNearby = list.kind === 'suppliers' && !written.stateCode && branch !== undefined;
    const isLimitForbidden = (written.creditLimit ?? 0) > (list.highestLimit ?? Infinity);
    const party = {
      ...written,
      ...(isNearby && { stateCode: branch.stateCode }),
      ...(isLimitForbidden && { creditLimit: null }),
    };
    const balance = row.read('opening_balance', (text) => listedBalance(text, list.kind)) ?? 0;
    const marks = marksOf(party);
    // Many share a name: it tells somebody only where there is nothing better.
    const telling = marks.slice(0, Math.max(1, marks.length - 1));
    const other = telling.map((mark) => known.get(mark)).find(Boolean);
    if (other) {
      const { name } = party;
      skipped += 1;
      if (other.name.toLowerCase() !== name.toLowerCase()) {
        const warning = warn('import.known_as', { name, other: other.name });
        warnings.push({ line: row.line, column: 'name', ...warning });
      }
      // Who was here before with this very balance has lost nothing.
      const isTaken = !newcomers.has(other.id) && balance === balanceOf(accountOf(list.ledger, other.id));
      if (balance !== 0 && !isTaken) {
        const warning = warn('import.balance_left_out', { name, balance: formatInr(balance) });
        warnings.push({ line: row.line, column: 'opening_balance', ...warning });
      }
      return;
    }
    const added = row.check(COLUMNS_OF_FIELDS, () => list.add({ ...party, name: checkReadable(party.name) }));
    if (!added || errors.length > faults) return;
    marks.forEach((mark) => known.set(mark, { id: added.id, name: party.name }));
    newcomers.add(added.id);
    if (row.isBare) bareNames.push(row.line);
    if (isNearby) nearby += 1;
    if (!party.address && whereabouts(row)) looseAddresses += 1;
    if (phones.others.length > 0) loosePhones += 1;
    if (isLimitForbidden) forbiddenLimits += 1;
    if (balance === 0) return;
    if (!withBalances) {
      forbiddenBalances += 1;
      return;
    }
    const isMarked = splitSide(row.text('opening_balance')).side !== undefined;
    balances.push({ line: row.line, name: party.name, balance, isMarked });
    list.ledger.put(openingBalance({ ...user, id: added.id }, balancesAsOf, balance));
  }
}

/** How somebody is known again, the surest first and the name last. Families share a number. */
function marksOf({ name, gstin, phone }: Marked): string[] {
  const digits = phoneDigits(phone ?? '');
  const named = `name ${name.toLowerCase()}`;
  const sure = [gstin ? `gstin ${gstin}` : '', digits ? `phone ${digits} ${named}` : ''].filter(Boolean);
  return [...sure, named];
}
