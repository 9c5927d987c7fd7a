/*
 * Sends requests as the owner, the manager or other staff to a pharmacy opened anew for each test,
 * and checks which accounts and roles they may change. Where a test needs unusual rights, it
 * writes them straight into `pharmacy.state`, past the checks that the routes make. A refusal is
 * told by the `code` in the answer's body; an accepted change has none. Within one test the
 * requests build on each other: versions, sessions and roles carry over from step to step, so
 * their order matters.
 */
import { DEMO_PASSWORD } from '../demo/people';
import { openTestPharmacy } from '../testPharmacy';

type Pharmacy = Awaited<ReturnType<typeof openTestPharmacy>>;

const TEMPORARY = 'monsoon-2026';

let pharmacy: Pharmacy;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * The owner asks without a branch, everybody else from Kothrud, which matters because rights are
 * weighed per branch. A body given with GET is dropped.
 */
const ask = (as: string, method: 'GET' | 'POST' | 'PUT', path: string, body: object = {}) =>
  pharmacy.ask(method, path, {
    as,
    branch: as === 'owner' ? undefined : 'kothrud',
    body: method === 'GET' ? undefined : body,
  });

/**
 * Looks the role up at each call, so it shows the version and permissions of that moment. A
 * misspelt name gives undefined despite the `!`, and fails where the result is used.
 */
const roleNamed = (name: string) => pharmacy.state.roles.find((role) => role.name === name)!;

/** Gives the branch manager the right to manage accounts, in Kothrud only; in Baner he also bills. */
function letManagerManageStaff() {
  // The second grant gives the manager a cashier's rights in Baner but not users.manage. So
  // refusals over Baner come from having no say there, not from holding fewer rights than a
  // cashier.
  const manager = roleNamed('Branch Manager');
  pharmacy.state.roles.change(manager.id, { permissions: [...manager.permissions, 'users.manage'] });
  const roles = [
    { roleId: manager.id, branchId: 'kothrud' },
    { roleId: roleNamed('Cashier').id, branchId: 'baner' },
  ];
  pharmacy.state.users.change('manager', { roles });
}

it('adds somebody who signs in with a temporary password and may do what the role allows', async () => {
  const grant = { roleId: roleNamed('Cashier').id, branchId: 'kothrud' };
  // Untidy on purpose: the username has spaces and a capital, which usernameOf removes, and the
  // same grant comes twice. checkGrants keys grants by role and branch, so the pair `[grant,
  // grant]` ends as one role.
  const person = {
    username: ' Meera ',
    displayName: 'Meera Joshi',
    temporaryPassword: TEMPORARY,
    roles: [grant, grant],
  };
  const { body: added } = await ask('owner', 'POST', '/users', person);
  expect(added).toMatchObject({
    username: 'meera',
    mustChangePassword: true,
    lastLoginAt: null,
    roles: [{ roleName: 'Cashier', branchCode: 'KTD' }],
  });
  expect(added.roles).toHaveLength(1);
  // The search minds case: `mustChangePassword":` has a capital P and doesn't match, while a
  // `password":` key with the hash would.
  expect(JSON.stringify(added)).not.toContain('password":');

  expect(await pharmacy.signIn('meera', TEMPORARY)).toHaveProperty('accessToken');
  expect((await ask('owner', 'GET', `/users/${added.id}`)).body.lastLoginAt).not.toBeNull();
  expect((await ask('owner', 'POST', '/users', person)).body).toMatchObject({ code: 'duplicate' });
  // Needs a username that is still free, because addUser checks the username before the display
  // name; with `meera` the answer would be `duplicate` again.
  expect(
    (await ask('owner', 'POST', '/users', { ...person, username: 'new.one', displayName: ' ' })).body,
  ).toMatchObject({
    code: 'user.display_name_required',
    errors: { displayName: [expect.any(String)] },
  });
});

it('signs somebody who leaves out at once, and lets nobody in with the account', async () => {
  const hungUp = jest.spyOn(pharmacy.service.hub, 'hangUp');
  // A request that succeeds first shows that the later 401 comes from the deactivation, which ends
  // the session, and not from missing rights.
  expect((await ask('stock', 'GET', '/notifications')).status).toBe(200);
  expect((await ask('owner', 'POST', '/users/stock/deactivate')).body).toMatchObject({ isActive: false });

  expect((await ask('stock', 'GET', '/notifications')).status).toBe(401);
  expect(hungUp).toHaveBeenCalledWith([expect.any(String)]);
  expect(await pharmacy.signIn('stock')).toMatchObject({ code: 'auth.invalid_credentials' });
  // The list leaves out inactive accounts unless the query has includeInactive=true. The account
  // itself is kept, which is why it can be activated again below.
  const { body: team } = await ask('owner', 'GET', '/users');
  expect(team.items.map(({ id }: { id: string }) => id)).not.toContain('stock');

  await ask('owner', 'POST', '/users/stock/activate');
  expect(await pharmacy.signIn('stock')).toHaveProperty('accessToken');
});

it('lets nobody in whose account is taken away while the password is compared', async () => {
  // Not awaited yet: the account has to be closed while the sign-in is still under way. With an
  // await here the sign-in would be over before the change, and the test would prove nothing about
  // the overlap.
  const signingIn = pharmacy.signIn('stock');
  pharmacy.state.users.change('stock', { isActive: false });
  expect(await signingIn).toMatchObject({ code: 'auth.invalid_credentials' });
});

it('unlocks with a new password, which ends every session and the old password', async () => {
  // Gives the cashier a session before the lock, so that the 401 further down can show that the
  // reset ended it.
  await ask('cashier', 'GET', '/notifications');
  for (let tries = 0; tries < 5; tries++) await pharmacy.signIn('cashier', 'guess');
  expect((await ask('owner', 'GET', '/users/cashier')).body.isLockedOut).toBe(true);

  const reset = (temporaryPassword: string) =>
    ask('owner', 'POST', '/users/cashier/reset-password', { temporaryPassword });
  // Has twelve characters like TEMPORARY, so its length isn't the fault: it contains the username.
  // The password is checked before anything is stored, so this refusal leaves the account locked.
  expect((await reset('cashier-2026')).body).toMatchObject({ code: 'auth.password_policy' });
  // resetPassword sets lockedUntil to 0, and isLockedOut is worked out from it against the clock,
  // so the account opens at once without waiting for the lock to run out.
  expect((await reset(TEMPORARY)).body).toMatchObject({ isLockedOut: false, mustChangePassword: true });
  expect((await ask('cashier', 'GET', '/notifications')).status).toBe(401);
  expect(await pharmacy.signIn('cashier', DEMO_PASSWORD)).toMatchObject({ code: 'auth.invalid_credentials' });
  expect(await pharmacy.signIn('cashier', TEMPORARY)).toHaveProperty('accessToken');
});

it('lets nobody rise above their own rights through somebody else', async () => {
  letManagerManageStaff();
  const grant = (name: string, branchId: string | null) => ({
    roles: [{ roleId: roleNamed(name).id, branchId }],
  });
  // Each case pairs a request with the code that refuses it, or with undefined when it must
  // succeed. Changing one's own roles or closing one's own account is refused before anything else
  // is weighed, so the owner gets `user.cannot_modify_self` and not `user.last_owner`; renaming
  // oneself is allowed. For Nilesh, checkGrant first asks whether the manager manages accounts at
  // the branch granted, then whether he holds all that the role allows: Cashier in Baner fails the
  // first, Pharmacist in Kothrud the second, and Cashier in Kothrud passes both.
  const cases: [Parameters<typeof ask>, string | undefined][] = [
    // Whoever resets the owner's password can sign in as the owner.
    [
      ['manager', 'POST', '/users/owner/reset-password', { temporaryPassword: TEMPORARY }],
      'user.outside_scope',
    ],
    [['manager', 'PUT', '/users/owner', { displayName: 'Me', version: 1 }], 'user.outside_scope'],
    [['manager', 'POST', '/users/owner/deactivate'], 'user.outside_scope'],
    // Works in Baner too, where the manager may do as much but has no say.
    [['manager', 'POST', '/users/cashier/deactivate'], 'user.outside_scope'],
    [['manager', 'PUT', '/users/manager/roles', grant('Cashier', 'kothrud')], 'user.cannot_modify_self'],
    [['manager', 'PUT', '/users/manager', { displayName: 'Sanjay', version: 1 }], undefined],
    [['owner', 'POST', '/users/owner/deactivate'], 'user.cannot_modify_self'],
    [['manager', 'PUT', '/users/nilesh/roles', grant('Cashier', 'baner')], 'user.assignment_outside_scope'],
    [['manager', 'PUT', '/users/nilesh/roles', grant('Cashier', null)], 'user.assignment_outside_scope'],
    [['manager', 'PUT', '/users/nilesh/roles', grant('Pharmacist', 'kothrud')], 'user.privilege_escalation'],
    [['manager', 'PUT', '/users/nilesh/roles', grant('Cashier', 'kothrud')], undefined],
    [['owner', 'PUT', '/users/nilesh/roles', grant('Pharmacy Owner', 'kothrud')], 'role.org_wide_only'],
    [['owner', 'PUT', '/users/nilesh/roles', grant('Super Admin', null)], 'user.role_reserved'],
    [['owner', 'GET', '/users/operator'], 'not_found'],
    [['cashier', 'GET', '/users'], 'auth.permission_denied'],
  ];
  for (const [question, code] of cases) {
    // The question is compared with itself only so that a failure shows which case went wrong.
    expect([question, (await ask(...question)).body.code]).toEqual([question, code]);
  }
});

it('says why an account can’t be changed, and that a username is taken', async () => {
  letManagerManageStaff();
  const reset = async (id: string) =>
    (await ask('manager', 'POST', `/users/${id}/reset-password`, { temporaryPassword: TEMPORARY })).body
      .detail;
  // checkMayManage compares rights before it reports the scope, so somebody with more rights gets
  // the message with their name, even though they are outside the manager's branches too.
  expect(await reset('owner')).toBe(
    "Vasudha Nagarkar has rights that you don't have. Ask somebody who has them too.",
  );
  // The cashier holds no more than the manager but also works in Baner, where he doesn't manage
  // accounts, so the plain reason about branches is given.
  expect(await reset('cashier')).toBe('This user is outside the branches you manage.');

  const twin = { username: 'cashier', displayName: 'C', temporaryPassword: TEMPORARY, roles: [] };
  expect((await ask('owner', 'POST', '/users', twin)).body).toMatchObject({
    code: 'duplicate',
    errors: { username: ['This username is taken. Choose another one.'] },
  });
});

it('keeps one active owner', async () => {
  const { permissions } = roleNamed('Pharmacy Owner');
  // The deputy has the owner's permissions in all branches, so checkMayManage lets him act on the
  // owner. He still doesn't count as an owner himself, which leaves the last-owner rule as the one
  // thing that can refuse.
  const deputy = { id: 'deputy', name: 'Deputy', permissions, systemKey: null, orgWideOnly: false };
  pharmacy.state.roles.put({ ...roleNamed('Cashier'), ...deputy });
  pharmacy.state.users.change('manager', { roles: [{ roleId: 'deputy', branchId: null }] });

  const refused = { code: 'user.last_owner' };
  expect((await ask('manager', 'POST', '/users/owner/deactivate')).body).toMatchObject(refused);
  expect((await ask('manager', 'PUT', '/users/owner/roles', { roles: [] })).body).toMatchObject(refused);
  // changeUser stores the change before it looks for another owner, so the refusal has to undo it.
  // Version 1 shows that neither of the two refused requests left a trace.
  expect((await ask('owner', 'GET', '/users/owner')).body).toMatchObject({ isActive: true, version: 1 });
});

it('makes roles of the 39 permissions, and refuses more than that or than the caller holds', async () => {
  const { body: catalogue } = await ask('owner', 'GET', '/roles/permissions');
  expect(catalogue).toHaveLength(39);

  // The blank description comes back as null, and the discount limit, which isn't given, as 0.
  const trainee = { name: 'Trainee', description: ' ', permissions: ['catalog.view', 'sales.create'] };
  const { body: role } = await ask('owner', 'POST', '/roles', trainee);
  expect(role).toMatchObject({ description: null, systemKey: null, maxDiscountPercent: 0, version: 1 });

  const owner = roleNamed('Pharmacy Owner');
  const cashier = roleNamed('Cashier');
  // The order counts. The limit of 7.125 has three decimals and is refused; 7.13 is accepted and
  // raises the trainee role to version 2, so the next change, still sent with version 1,
  // conflicts. The owner's role goes the same way: the first change makes it version 2, which the
  // last case must name. `trainee` clashes with `Trainee`, as case doesn't tell names apart, and
  // `toString` is a name that plain objects inherit, so a careless lookup would take it for a
  // permission.
  const cases: [string, string, object, string | undefined][] = [
    ['POST', '/roles', { ...trainee, name: 'trainee' }, 'role.name_taken'],
    [
      'POST',
      '/roles',
      { ...trainee, name: 'X', permissions: ['platform.retention.run'] },
      'role.platform_permission_reserved',
    ],
    [
      'POST',
      '/roles',
      { ...trainee, name: 'X', permissions: ['system.admin'] },
      'role.system_admin_reserved',
    ],
    ['POST', '/roles', { ...trainee, name: 'X', permissions: ['toString'] }, 'role.permission_unknown'],
    ['PUT', `/roles/${cashier.id}`, { ...cashier, name: 'Till' }, 'role.system_role_readonly'],
    ['PUT', `/roles/${roleNamed('Super Admin').id}`, trainee, 'role.super_admin_readonly'],
    [
      'PUT',
      `/roles/${role.id}/discount-limit`,
      { maxDiscountPercent: 7.125, version: 1 },
      'role.discount_limit_invalid',
    ],
    ['PUT', `/roles/${role.id}/discount-limit`, { maxDiscountPercent: 7.13, version: 1 }, undefined],
    ['PUT', `/roles/${role.id}`, { ...trainee, version: 1 }, 'concurrency_conflict'],
    // What the owner's role has lost, the owner can still give back.
    ['PUT', `/roles/${owner.id}`, { ...owner, permissions: ['sales.view'] }, undefined],
    ['PUT', `/roles/${owner.id}`, { ...owner, version: 2 }, undefined],
  ];
  for (const [method, path, body, code] of cases) {
    const answer = await ask('owner', method as 'POST', path, body);
    expect([path, answer.body.code]).toEqual([path, code]);
  }
});

it('never locks the owner out of the roles', async () => {
  const owner = roleNamed('Pharmacy Owner');
  // Stored directly and with its version unchanged, so the PUT below, which sends that same
  // version, doesn't conflict.
  pharmacy.state.roles.put({ ...owner, permissions: ['sales.view'] });
  expect((await ask('owner', 'GET', '/roles')).status).toBe(200);
  const { body: role } = await ask('owner', 'PUT', `/roles/${owner.id}`, {
    ...owner,
    permissions: ['sales.view'],
  });
  // One permission was sent and three come back: those needed to see and mend the roles are added.
  // Sorting makes the comparison independent of their order.
  expect(role.permissions.sort()).toEqual(['roles.manage', 'sales.view', 'users.view']);
});

it('lets whoever manages roles change them only within their own rights', async () => {
  const cashier = roleNamed('Cashier');
  const pharmacist = roleNamed('Pharmacist');
  // A cashier's role plus roles.manage, without a systemKey. It keeps the cashier's other fields,
  // the discount limit among them.
  const clerk = { id: 'clerk', name: 'Clerk', systemKey: null };
  const permissions = [...cashier.permissions, 'roles.manage' as const];
  pharmacy.state.roles.put({ ...cashier, ...clerk, permissions });
  pharmacy.state.users.change('manager', { roles: [{ roleId: 'clerk', branchId: null }] });

  const allow = async (allowed: string[]) =>
    (await ask('manager', 'PUT', `/roles/${pharmacist.id}`, { ...pharmacist, permissions: allowed })).body;
  const without = (lost: string) => pharmacist.permissions.filter((permission) => permission !== lost);
  const refused = { code: 'role.privilege_escalation' };
  // What counts is the difference between old and new permissions, not the whole role: the clerk
  // may neither add nor remove what he lacks, but may take away returns.create, which he holds,
  // though the pharmacist's role exceeds his own. The refused tries leave the version alone, so
  // the third can send the same one.
  expect(await allow([...pharmacist.permissions, 'reports.financial'])).toMatchObject(refused);
  expect(await allow(without('catalog.manage'))).toMatchObject(refused);
  expect(await allow(without('returns.create'))).toMatchObject({ version: 2 });

  const limitTo = async (as: string, maxDiscountPercent: number) => {
    // Read anew each time, because an accepted limit raises the version and the next request would
    // conflict with an old one.
    const { id, version } = roleNamed('Cashier');
    return (await ask(as, 'PUT', `/roles/${id}/discount-limit`, { maxDiscountPercent, version })).body;
  };
  // A clerk can't set a limit above his own: 5.5 is too much and 5 is not. The owner may go up to
  // 100.
  expect(await limitTo('manager', 5.5)).toMatchObject(refused);
  expect(await limitTo('manager', 5)).toMatchObject({ maxDiscountPercent: 5 });
  expect(await limitTo('owner', 100)).toMatchObject({ maxDiscountPercent: 100 });
});
