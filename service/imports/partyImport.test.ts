import type { ImportProblem } from '@/devices/imports/importProblem';
import { gstinOf } from '@/format/gstin';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

async function send(kind: string, lines: string[], changes: object = {}, as = 'owner') {
  const body = {
    fileName: 'old.csv',
    csv: lines.join('\r\n'),
    balancesAsOf: null,
    dryRun: false,
    ...changes,
  };
  return (await pharmacy.ask('POST', `/${kind}/imports`, { as, branch: 'kothrud', body })).body;
}

/**
 * Looks only at the first party of that name. A positive amount is owed by a customer, or to a
 * supplier.
 */
const balanceOf = async (kind: string, name: string) => {
  const records = kind === 'customers' ? pharmacy.state.customers : pharmacy.state.suppliers;
  const ledger = kind === 'customers' ? pharmacy.state.customerLedger : pharmacy.state.supplierLedger;
  const [party] = records.where({ name });
  return ledger.where({ partyId: party?.id ?? '' }).map(({ amount, date }) => [amount, date]);
};

it('takes customers over with what they owe, and leaves alone who is there already', async () => {
  const lines = [
    'name,mobile,address,city,pin_code,credit_limit,opening_balance',
    'Asha Kale,+91 98200-11111,12 Karve Road,Pune,411004,2000,"3,400.50 Dr"',
    'Ravi Joshi,9820022222 / 9820033333,Near the temple,,,,200 Cr',
    'Ravi Joshi,9820044444,,,,,75',
    'Asha Kale,98200 11111,,,,,10',
    'Mohan Kale,9820011111,,,,,700',
    'Old Clinic,020-24331234 / 9820055555,,,,,-',
    'Zoe Das,,,,,,(25.50)',
    'Zoe Das,,,,,,25.50-',
  ];
  const checked = await send('customers', lines, { dryRun: true });
  expect(checked).toMatchObject({
    imported: false,
    created: 6,
    skipped: 2,
    balances: 5,
    balanceTotal: 3950,
  });
  expect(checked.warnings).toMatchObject([
    { line: 5, message: 'Asha Kale is already in the list, so the balance of ₹10.00 is not taken over.' },
    { line: 9, column: 'opening_balance' },
    { line: 0, message: expect.stringContaining('addresses') },
    { line: 0, message: expect.stringContaining('second numbers') },
  ]);
  expect(pharmacy.state.customers.where({ name: 'Asha Kale' })).toEqual([]);

  expect(await send('customers', lines, { balancesAsOf: '2026-02-28' })).toMatchObject({ imported: true });
  expect(await balanceOf('customers', 'Asha Kale')).toEqual([[3400.5, '2026-02-28']]);
  const [asha] = pharmacy.state.customers.where({ name: 'Asha Kale' });
  // The list has no state column, so the address takes the state of the branch.
  expect(asha).toMatchObject({ mobile: '9820011111', creditLimit: 2000, address: { stateCode: '27' } });
  const [ravi] = pharmacy.state.customers.where({ name: 'Ravi Joshi' });
  expect(ravi).toMatchObject({ mobile: '9820022222', address: null });
  expect(ravi?.notes).toBe('Near the temple\n9820033333');
  const [clinic] = pharmacy.state.customers.where({ name: 'Old Clinic' });
  expect(clinic).toMatchObject({ mobile: '9820055555', notes: '020-24331234' });
  // Who is here with the same balance has lost nothing.
  expect(await send('customers', lines)).toMatchObject({ created: 0, skipped: 8, warnings: [{ line: 5 }] });
});

it.each([
  ['500/-', 500],
  ['500 D', 500],
  ['Rs. 500.00 (Dr)', 500],
  ['५०० नामे', 500],
  ['1200 जमा', -1200],
  ['-1200 Cr', -1200],
])('reads a due that is written as %s', async (written, owed) => {
  await send('customers', ['name,opening_balance', `Old Buyer,${written}`]);
  // Without `balancesAsOf` the entry is dated today, which is 10 March 2026 for the test pharmacy.
  expect(await balanceOf('customers', 'Old Buyer')).toEqual([[owed, '2026-03-10']]);
});

it('asks whether a few names that stand alone are headings', async () => {
  const people = ['Asha Kale,5', 'KOTHRUD,', 'Zoe Das,7', 'Mohan Kale,9'];
  const { warnings } = await send('customers', ['name,opening_balance', ...people]);
  // One bare name among four is few enough to be a heading, as 2 × 1 < 4; from half of the names
  // on, none would be questioned.
  expect(warnings).toMatchObject([{ line: 3, code: 'import.only_name' }]);
});

it('asks whether a minus means an advance where most dues have one', async () => {
  const dues = ['-5', '(7)', '9', '-1', '-2', '-3', '-40', '6 Cr'].map((due, at) => `Trader ${at},${due}`);
  const { errors } = await send('suppliers', ['name,opening_balance', ...dues]);
  expect(errors.map(({ line, code }: ImportProblem) => [line, code])).toEqual(
    [2, 3, 4, 5, 6, 7, 8].map((line) => [line, 'import.below_zero']),
  );
});

it('asks about a total among the dues, whatever the list calls it', async () => {
  // The seven dues add up to 43, the C row's minus included, so the amount gives both totals away,
  // above and below them. That single minus raises no question of its own.
  const dues = ['A,5', 'B,7', 'C,-2', 'D,9', 'E,3', 'F,20', 'G,1'];
  const { errors } = await send('customers', ['name,opening_balance', 'Debtors,43', ...dues, 'एकूण,43']);
  const total = { column: 'opening_balance', code: 'import.looks_like_total' };
  expect(errors).toMatchObject([
    { line: 2, ...total },
    { line: 10, ...total },
  ]);
});

it('owes suppliers what is marked "Cr" or not at all', async () => {
  const lines = [
    'name,gstin,state,payment_terms_days,opening_balance',
    `Velmora Agencies,${gstinOf('24', 'ABCPX1234K')},,30 days,"₹12,000 Cr"`,
    // Old software leaves the printer's signs in its lists.
    '\u000fKesha Traders\u0012,,Maharashtra,,500 Dr',
    'Nirvaq Pharma,,27-Maharashtra,,90',
  ];
  // Here "Dr" is the side that counts against the supplier: 12,000 - 500 + 90 = 11,590.
  expect(await send('suppliers', lines)).toMatchObject({ created: 3, balances: 3, balanceTotal: 11_590 });
  expect(await balanceOf('suppliers', 'Velmora Agencies')).toEqual([[12_000, '2026-03-10']]);
  expect(await balanceOf('suppliers', 'Kesha Traders')).toEqual([[-500, '2026-03-10']]);
});

it.each([
  ['customers', 'sales.credit.override'],
  ['suppliers', 'purchases.payments'],
])('takes the dues in a list of %s only from who may write them: %s', async (kind, permission) => {
  const takeOver = (name: string) => send(kind, ['name,opening_balance', `${name},20000 Cr`], {}, 'manager');
  // The same manager succeeds first, so the later refusal can come only from the permission taken
  // away below.
  expect(await takeOver('Asha Kale')).toMatchObject({ created: 1, balances: 1 });

  const { roles } = pharmacy.state;
  for (const { id, permissions } of roles.where({ systemKey: 'branch_manager' })) {
    roles.change(id, { permissions: permissions.filter((held) => held !== permission) });
  }
  const { warnings, ...result } = await takeOver('Ghost Buyer');
  // The party is still added; just the balance is left out, with a warning instead of an error.
  expect(result).toMatchObject({ created: 1, balances: 0, balanceTotal: 0 });
  expect(warnings).toContainEqual(expect.objectContaining({ code: 'import.balances_forbidden' }));
  expect(await balanceOf(kind, 'Ghost Buyer')).toEqual([]);
});

it('takes a supplier of whom the list says no place for one of the state of the branch, and says so', async () => {
  const { created, warnings } = await send('suppliers', ['name', 'Kesha Traders']);
  expect(created).toBe(1);
  expect(warnings).toMatchObject([{ line: 0, message: expect.stringContaining('in Maharashtra') }]);
  expect(pharmacy.state.suppliers.where({ name: 'Kesha Traders' })).toMatchObject([{ stateCode: '27' }]);
});

it('saves nothing of a list with faults, and says where each is', async () => {
  const { imported, errors } = await send('customers', [
    'name,mobile,gstin,state,opening_balance',
    'Asha Kale,9820011111,,,100',
    ',9820022222,,,',
    'Ravi Joshi,12345,,Atlantis,ten',
    'Clinic,,27AAAAA0000A1Z9,,',
    '???? ???,9820033333,,,',
    `${'Long '.repeat(41)},9820044444,,,`,
    'Zoe Das,,,,#N/A',
    'Zoe Das,,,,500,',
    'Mohan Kale,,,,-500 Dr',
  ]);
  expect(imported).toBe(false);
  expect(errors.map(({ line, column }: { line: number; column: string }) => `${line} ${column}`)).toEqual([
    '3 name',
    '4 state',
    '4 opening_balance',
    '4 mobile',
    '5 gstin',
    '6 name',
    '7 name',
    '8 opening_balance',
    '9 undefined',
    '10 opening_balance',
  ]);
  // Her row had no fault, yet it is taken back with the rest.
  expect(pharmacy.state.customers.where({ name: 'Asha Kale' })).toEqual([]);
  const future = await send('customers', ['name', 'A'], { balancesAsOf: '2026-03-11' });
  expect(future.code).toBe('customer_ledger.opening_date_future');
  const many = await send('customers', ['name', ...Array.from({ length: 5001 }, (_, index) => `P${index}`)]);
  // A list that is too long gets one error, not one for each row.
  expect(many.errors).toHaveLength(1);
});
