/*
 * Tests the role form against a fake server, and its grouping and change count as plain functions.
 * The screen tests cover a new role whose limit is refused, a role that a colleague changed during
 * editing, and a role that can't be changed. They share one role, one catalogue and the answers to
 * the two requests that load the page. Where something is saved, they check what reached the
 * server as well as what the user sees.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import type { ScreenProps } from '@/navigation/routes';
import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { changeCount, groupPermissions, roleToForm, withPermissions, type Role } from './role';
import { RoleEditor, RoleForm, RoleFormScreen } from './RoleFormScreen';

/**
 * Holds roles.manage for the whole organization; without it the form would be read-only and
 * nothing could be typed or saved.
 */
const OWNER = { ...CASHIER, orgWidePermissions: ['users.view', 'roles.manage'] };

/**
 * Holds system.admin, which the form is expected not to offer, next to two ordinary permissions.
 */
const TILL: Role = {
  id: 'r1',
  name: 'Till',
  description: null,
  systemKey: null,
  permissions: ['sales.view', 'returns.create', 'system.admin'],
  maxDiscountPercent: 5,
  orgWideOnly: false,
  version: 1,
};

/**
 * Mixed on purpose: returns.create belongs with sales although its prefix differs, stars.count
 * fits no named area and falls under other, and system.admin must appear in none.
 */
const CATALOGUE = ['sales.view', 'returns.create', 'stars.count', 'system.admin', 'customers.view'].map(
  (code) => ({ code, description: `May ${code}` }),
);

/**
 * The extra answers are spread last, so a test can replace a standard one by using the same key.
 */
const answers = (more: Answers = {}): Answers => ({
  'GET /api/v1/roles': () => [TILL],
  'GET /api/v1/roles/permissions': () => CATALOGUE,
  ...more,
});

/**
 * Waits for the element, and the asynchronous act lets work that the press started go on before
 * the next step.
 */
const press = (testID: string) => act(async () => void fireEvent.press(await screen.findByTestId(testID)));
/**
 * Doesn't wait, unlike press: the field must be on the screen already.
 */
const type = (field: string, text: string) => fireEvent.changeText(screen.getByTestId(`role-${field}`), text);

it('groups permissions by what they are about, and counts each change once', () => {
  const areas = groupPermissions(CATALOGUE).map(({ name, permissions }) => [
    name,
    permissions.map(({ code }) => code),
  ]);
  expect(areas).toEqual([
    ['sales', ['sales.view', 'returns.create']],
    ['customers', ['customers.view']],
    ['other', ['stars.count']],
  ]);

  const form = roleToForm(TILL);
  const without = { ...form, permissions: withPermissions(form, ['sales.view'], false) };
  expect(changeCount({ ...without, name: ' Till ', maxDiscountPercent: '5.0' }, TILL)).toBe(2);
  // Switching a permission off and on again leaves nothing to save.
  expect(changeCount({ ...without, permissions: withPermissions(without, ['sales.view'], true) }, TILL)).toBe(
    0,
  );
});

it('saves a role whose limit was refused once the limit is corrected', async () => {
  // The fake server's own copy. Its limit of 0 differs from the typed one, so storing the role is
  // followed by a request for the limit.
  let stored = { ...TILL, id: 'r2', maxDiscountPercent: 0 };
  // One handler serves all three routes: it merges the body into the stored role and raises the
  // version.
  const save = ({ body }: { body: unknown }) => {
    const { version = 0, ...changes } = body as Role;
    // A body without a version counts as 0 and passes, which lets the role be added. Any other
    // version must be the stored one, so a save based on an outdated role fails here.
    if (version !== stored.version && version !== 0) throw refusal(409, { code: 'concurrency_conflict' });
    const { maxDiscountPercent = stored.maxDiscountPercent } = changes;
    // Refuses one value that gets past the check on the device, so that the fault has to come from
    // the server.
    if (maxDiscountPercent === 7.125)
      throw refusal(422, { code: 'role.discount_limit_invalid', detail: 'At most two decimals.' });
    return (stored = { ...stored, ...changes, version: version + 1 });
  };
  // Has no id, so it opens a new role.
  const NewRole = ({ navigation }: ScreenProps<'RoleForm'>) => (
    <RoleEditor embedded navigation={navigation} onSaved={() => undefined} />
  );
  const { server } = await renderInApp(NewRole, {
    server: fakeServer(
      answers({
        'POST /api/v1/roles': save,
        'PUT /api/v1/roles/r2': save,
        'PUT /api/v1/roles/r2/discount-limit': save,
      }),
      OWNER,
    ),
  });
  expect(await screen.findByText('Enter a name to continue')).toBeVisible();
  type('name', 'Trainee');
  expect(screen.getByText('Turn on at least one permission to continue')).toBeVisible();
  fireEvent.press(screen.getByRole('switch', { name: 'May sales.view' }));

  // Above 100, so submit stops before any request is sent.
  type('discount', '100.5');
  await press('role-save');
  expect(screen.getByText('Enter a percentage from 0 to 100, e.g. 5 or 2.5.')).toBeVisible();
  // Gets past the device. The role is added first and then its limit is refused, which leaves a
  // stored role with a limit still to correct.
  type('discount', '7.125');
  await press('role-save');
  expect(await screen.findByText('At most two decimals.')).toBeVisible();
  type('discount', '7.13');
  await press('role-save');
  await screen.findByText('Role saved');
  // The last press must go on with the role stored before, hence the message for a saved and not
  // an added role. A second POST would have created the role twice.
  expect(server.sent('POST /api/v1/roles')).toHaveLength(1);
  expect(stored).toMatchObject({ name: 'Trainee', maxDiscountPercent: 7.13 });
});

it('never gives back a permission that a colleague has withdrawn meanwhile', async () => {
  const server = fakeServer(
    {
      'PUT /api/v1/roles/r1': () => {
        // The save is refused whatever it contains; the test looks at the body that was sent and
        // at what stays in the form.
        throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
      },
    },
    OWNER,
  );
  function Reloaded() {
    const [role, setRole] = useState(TILL);
    // The colleague's version: two of the three permissions are gone and the version has gone up.
    const newer = { ...TILL, permissions: ['sales.view'], version: 2 };
    const query = {
      data: role,
      error: null,
      loading: false,
      refreshing: false,
      switching: false,
      loadedAt: null,
      // Does nothing, so the newer role arrives at one known moment, when the text Reload is
      // pressed.
      reload: async () => undefined,
      refresh: async () => undefined,
    };
    return (
      <>
        <Text onPress={() => setRole(newer)}>Reload</Text>
        <RoleForm
          query={query}
          role={role}
          catalogue={CATALOGUE}
          navigation={null}
          onStored={setRole}
          onSaved={() => undefined}
        />
      </>
    );
  }
  await renderInApp(<Reloaded />, { server });
  // Typed before the newer role arrives, so the draft has to carry this one edit over to it.
  type('description', 'Counter two');
  fireEvent.press(screen.getByText('Reload'));
  await press('role-save');
  // The permissions were not touched here, so they must be those of version 2. Sending the three
  // from the start would undo the colleague's change.
  expect(server.sent('PUT /api/v1/roles/r1')[0]?.body).toMatchObject({
    permissions: ['sales.view'],
    version: 2,
  });
  expect(await screen.findByText(/What you typed is kept/)).toBeVisible();
  expect(screen.getByTestId('role-description')).toHaveProp('value', 'Counter two');
});

it('shows a role to who may not change it, and never the Super Admin role to change', async () => {
  // The user has the right to manage roles, so it is the system key alone that closes the form.
  const fixed = { ...TILL, systemKey: 'super_admin' };
  await renderInApp(RoleFormScreen, {
    server: fakeServer(answers({ 'GET /api/v1/roles': () => [fixed] }), OWNER),
    params: { id: 'r1' },
  });
  expect(await screen.findByText(/can't be changed\.$/)).toBeVisible();
  expect(screen.getByRole('switch', { name: 'May sales.view' })).toBeDisabled();
  // queryBy gives null for a missing element, where getBy would throw.
  expect(screen.queryByTestId('role-save')).toBeNull();
  expect(screen.queryByText('May system.admin')).toBeNull();
});
