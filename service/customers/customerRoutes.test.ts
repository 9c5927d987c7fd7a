/*
 * Checks through HTTP how customers are edited and who may set a high credit limit. The first test
 * edits one customer while holding on to the version it read at the start; the second tries limits
 * by adding, editing and importing, as cashier and as owner. The helpers return only the body, in
 * which a refusal carries its code.
 */
import { openTestPharmacy } from '../testPharmacy';

it('edits a customer, naming the field at fault, and only as the customer was seen', async () => {
  const { ask, close } = await openTestPharmacy();
  const { body: clinic } = await ask('GET', '/customers/b-1', { as: 'cashier', branch: 'kothrud' });
  const edit = async (changes: object, version = clinic.version) => {
    const body = { customer: { ...clinic, ...changes }, version };
    return (await ask('PUT', '/customers/b-1', { as: 'cashier', branch: 'kothrud', body })).body;
  };

  expect((await edit({ mobile: '12' })).errors).toHaveProperty(['customer.mobile']);
  // The refused edit before must not have used up the version, since this one sends the same
  // version and passes.
  expect(await edit({ notes: 'Pays on Mondays' })).toMatchObject({
    notes: 'Pays on Mondays',
    gstin: clinic.gstin,
    version: 2,
  });
  // The default version is still the one first read, which the last edit has replaced, so this one
  // must fail.
  expect((await edit({ notes: '' })).code).toBe('concurrency_conflict');
  await close();
});

it('raises a credit limit only for who may also sell above it', async () => {
  const { ask, close } = await openTestPharmacy();
  const add = async (creditLimit: number | null, as = 'cashier') => {
    const body = { name: 'Asha Kale', creditLimit };
    return (await ask('POST', '/customers', { as, branch: 'kothrud', body })).body;
  };
  const limitIsForbidden = {
    code: 'customer.credit_limit_forbidden',
    errors: { creditLimit: [expect.any(String)] },
  };
  expect(await add(99_999)).toMatchObject(limitIsForbidden);
  const asha = await add(100);
  const change = async (creditLimit: number | null, as: string) => {
    const body = { customer: { ...asha, creditLimit }, version: asha.version };
    return (await ask('PUT', `/customers/${asha.id}`, { as, branch: 'kothrud', body })).body;
  };
  // Taking away the limit of 100 counts as raising it.
  expect((await change(null, 'cashier')).code).toBe('customer.credit_limit_forbidden');
  expect(await change(99_999, 'owner')).toMatchObject({ effectiveCreditLimit: 99_999 });

  const body = {
    fileName: 'old.csv',
    csv: 'name,credit_limit\nRavi,99999\nZoe,50',
    balancesAsOf: null,
    dryRun: false,
  };
  const { warnings } = (await ask('POST', '/customers/imports', { as: 'cashier', branch: 'kothrud', body }))
    .body;
  // The import is not refused as a whole over the 99999 for Ravi: it answers with a single
  // warning.
  expect(warnings).toMatchObject([{ code: 'import.limits_forbidden' }]);
  await close();
});
