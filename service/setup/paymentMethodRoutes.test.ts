/*
 * Drives the payment method routes over a test pharmacy that is opened afresh for each test and
 * closed after it, so no change leaks from one test into the next. Requests go through `ask`, as
 * the owner unless a test names somebody else, and the tests check the answers or what `offered`
 * lists afterwards.
 */
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Gives back the body alone, so a refusal shows by its `code` and not by a status.
 */
const ask = async (method: 'GET' | 'POST' | 'PUT', path = '', body?: object, as = 'owner') =>
  (await pharmacy.ask(method, `/payment-methods${path}`, { as, branch: 'baner', body })).body;
const offered = async (): Promise<PaymentMethod[]> => ask('GET');

const WALLET = { name: ' Shop wallet ', kind: 'Wallet', requiresReference: false, sortOrder: 5 };

it('offers a new method at its place, until it is turned off', async () => {
  // The name is sent with spaces around it and comes back trimmed. Sort order 5 puts it before the
  // methods that the pharmacy already has.
  const wallet = await ask('POST', '', WALLET);
  expect(wallet).toMatchObject({ name: 'Shop wallet', isActive: true });
  expect((await offered())[0]).toEqual(wallet);

  await ask('POST', `/${wallet.id}/deactivate`);
  expect((await offered()).map(({ name }) => name)).not.toContain('Shop wallet');
  expect(await ask('GET', '?includeInactive=true')).toContainEqual({
    ...wallet,
    isActive: false,
    version: 2,
  });
  // Turning it off raised the version from 1 to 2, so a change based on 1 comes too late.
  const stale = await ask('PUT', `/${wallet.id}`, { ...WALLET, version: 1 });
  expect(stale.code).toBe('concurrency_conflict');
});

// Each row spoils one field of a good method. 'cash' is taken because case doesn't count.
it.each([
  [{ name: 'cash' }, 'payment_method.name_taken', 'name'],
  [{ name: ' ' }, 'payment_method.name_required', 'name'],
  [{ sortOrder: 1500 }, 'payment_method.sort_order_invalid', 'sortOrder'],
  [{ kind: 'Points' }, 'payment_method.kind_invalid', 'kind'],
])('refuses a method with %o', async (given, code, field) => {
  const refused = await ask('POST', '', { ...WALLET, ...given });
  expect(refused).toMatchObject({ code, errors: { [field]: [expect.any(String)] } });
});

it('sells on credit in one way, and only while the business gives credit', async () => {
  const second = { ...WALLET, kind: 'Credit' };
  expect((await ask('POST', '', second)).code).toBe('payment_method.credit_exists');
  const credit = (await offered()).find(({ kind }) => kind === 'Credit');
  // The credit method must be off first, so that the changed setting is what stops it from being
  // turned on again.
  await ask('POST', `/${credit?.id}/deactivate`);
  pharmacy.state.settings.change('nirogdhara', { creditSalesEnabled: false });
  expect((await ask('POST', `/${credit?.id}/activate`)).code).toBe('payment_method.credit_sales_disabled');
});

it('keeps the last method on', async () => {
  const answers = [];
  // The list is read once, before the loop. Each method is turned off in turn until the last one
  // is refused, which leaves one.
  for (const { id } of await offered()) answers.push(await ask('POST', `/${id}/deactivate`));
  expect(answers.at(-1).code).toBe('payment_method.last_active');
  expect(await offered()).toHaveLength(1);
});

it('is for those who set up the whole business', async () => {
  expect((await ask('POST', '', WALLET, 'baner')).code).toBe('auth.permission_denied');
});
