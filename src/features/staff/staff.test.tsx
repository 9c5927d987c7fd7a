/*
 * Tests the staff screens against a fake server that answers by method and path and records what
 * was sent. Each test renders one screen, acts through test ids and visible texts, and then checks
 * what is shown and often the request bodies. Tests that need an account to change keep it in a
 * local variable, which the PUT answers alter and the next GET reads.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { Role } from './roles/role';
import { findStaff, userStatus, type StaffUser } from './staffUser';
import { UserDetailScreen } from './UserDetail';
import { UserFormScreen } from './UserFormScreen';
import { UsersScreen } from './UsersScreen';
import { userMeta } from './userTexts';

/**
 * Manages users across all branches, so choosing one branch in a form is a free choice and not a
 * limit of this user.
 */
const MANAGER = { ...cashierWith('users.view'), orgWidePermissions: ['users.manage'] };

/**
 * The role id "gone" isn't among `ROLES`, so its name on screen has to come from the assignment
 * itself.
 */
const ASHA: StaffUser = {
  id: 'u1',
  username: 'asha.k',
  displayName: 'Asha Kale',
  isActive: true,
  isLockedOut: false,
  mustChangePassword: false,
  lastLoginAt: null,
  roles: [{ roleId: 'gone', roleName: 'Night shift', branchId: null, branchCode: null }],
  version: 3,
};
const LOCKED = { ...ASHA, id: 'u2', username: 'zubin', displayName: 'Zubin', isLockedOut: true };
/**
 * Still locked out as well, since it spreads `LOCKED`: being deactivated has to win over the lock.
 */
const LEFT = { ...LOCKED, id: 'u3', username: 'bela', displayName: 'Bela', isActive: false };

/**
 * Only "owner" is for the whole business, which the test for adding somebody relies on.
 */
const ROLES: Role[] = ['owner', 'till'].map((id) => ({
  id,
  name: id,
  description: null,
  systemKey: null,
  permissions: ['sales.view'],
  maxDiscountPercent: 2.5,
  orgWideOnly: id === 'owner',
  version: 1,
}));

const BRANCHES = [
  { id: 'ktd', code: 'KTD', name: 'Kothrud', isActive: true },
  { id: 'old', code: 'OLD', name: 'Old shop', isActive: false },
];

/**
 * The given answers are spread last, so a test can replace a usual one under the same key.
 */
const server = (answers: Answers) =>
  fakeServer(
    {
      'GET /api/v1/users': () => ({ items: [ASHA, LOCKED, LEFT], page: 1, totalCount: 3 }),
      'GET /api/v1/users/u1': () => ASHA,
      'GET /api/v1/roles': () => ROLES,
      'GET /api/v1/branches': () => BRANCHES,
      ...answers,
    },
    MANAGER,
  );

/**
 * Waits for the element, and the async `act` lets the updates that follow the press settle before
 * the next step.
 */
const press = (testID: string) => act(async () => void fireEvent.press(await screen.findByTestId(testID)));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);
/**
 * Opens the field first, since its options are looked up only after that.
 */
const choose = async (field: string, option: RegExp) => {
  await press(field);
  await act(async () => void fireEvent.press(await screen.findByRole('radio', { name: option })));
};

it('puts those first who need help, and those who left aside', () => {
  const { all, deactivated, counts } = findStaff([ASHA, LEFT, LOCKED], '');
  // The input order is mixed on purpose: the locked account must move ahead of the active one, and
  // the deactivated one into a list of its own.
  expect([all, deactivated]).toEqual([[LOCKED, ASHA], [LEFT]]);
  // Each account counts once: the locked one under attention and not under active, so 1 + 1 + 1 =
  // 3.
  expect(counts).toEqual({ active: 1, attention: 1, deactivated: 1, total: 3 });
  // Spaces around the search and capitals make no difference.
  expect(findStaff([ASHA, LEFT, LOCKED], ' ASHA.K ').all).toEqual([ASHA]);
  expect([ASHA, LOCKED, LEFT].map(userStatus)).toEqual([null, 'lockedOut', 'deactivated']);
  expect(userMeta(LEFT)).toBe('@bela\u00a0· Deactivated\u00a0· never signed in');
});

it('finds people by name and state, and says where the others are', async () => {
  await renderInApp(UsersScreen, { server: server({}), routes: ['UserDetail'] });
  await screen.findByTestId('user-asha.k');
  fireEvent.changeText(screen.getByTestId('users-search'), 'bela');
  expect(await screen.findByText('Only deactivated accounts match: open Deactivated below.')).toBeVisible();
  await press('users-filter-active');
  expect(screen.getByText('Others match the search under another filter.')).toBeVisible();
  // This must clear the search too, or the row pressed next would still be hidden by "bela".
  await press('users-empty-action');
  await press('user-asha.k');
  expect(await screen.findByText('UserDetail')).toBeVisible();
});

it('adds somebody under one key, and says so when the first try may have worked', async () => {
  // Used up one by one: the first save gets the 500, the second the 409, and the third finds the
  // list empty and succeeds.
  const replies = [refusal(500), refusal(409, { code: 'idempotency.key_reused' })];
  const added = server({
    'POST /api/v1/users': () => {
      const refused = replies.shift();
      if (refused) throw refused;
      return ASHA;
    },
  });
  await renderInApp(UserFormScreen, { server: added, routes: ['UserDetail'] });
  await screen.findByText('Enter a username to continue');
  type('user-username', ' Asha.K ');
  // Contains the username as it is after trimming and lowering its case, so the rule about it must
  // show as unmet.
  type('user-password', 'my-asha.k-word');
  expect(screen.getByLabelText("Doesn't contain the username: not yet")).toBeVisible();
  expect(screen.getByText('Add a role to continue')).toBeVisible();
  // The branch comes before the role on purpose: picking a role for the whole business must then
  // put the row back to all branches, sent as a null `branchId`.
  await choose('user-roles-branch-0', /^Kothrud/);
  await choose('user-roles-role-0', /^owner/);
  expect(screen.getByText('owner applies to all branches')).toBeVisible();

  await press('user-save');
  // Changes the body between two tries. After a 500 nobody knows whether the account was added, so
  // the second try keeps the key and the server refuses it as reused.
  type('user-name', 'Asha');
  await press('user-save');
  expect(await screen.findByText(/^This account may already be added/)).toBeVisible();
  await press('user-save');
  expect(await screen.findByText('UserDetail')).toBeVisible();

  const sent = added.sent('POST /api/v1/users');
  const [first, second, third] = sent.map(({ headers }) => headers['Idempotency-Key']);
  // Same key for the first two tries, a new one once the user has been warned.
  expect([second === first, third === first]).toEqual([true, false]);
  expect(sent[2]?.body).toEqual({
    username: 'asha.k',
    displayName: 'Asha',
    temporaryPassword: 'my-asha.k-word',
    roles: [{ roleId: 'owner', branchId: null }],
  });
});

it('renames somebody, takes roles away, and keeps the dialog open when that is refused', async () => {
  let isRefused = true;
  let asha: object = ASHA;
  const changed = server({
    'GET /api/v1/users/u1': () => asha,
    'PUT /api/v1/users/u1': ({ body }) => {
      // Keeps what was sent, so that the next GET shows the new name under version 4.
      asha = { ...asha, ...(body as object), version: 4 };
    },
    'PUT /api/v1/users/u1/roles': ({ body }) => {
      if (isRefused) throw refusal(422, { code: 'user.last_owner', detail: 'One owner must remain.' });
      asha = { ...asha, ...(body as object) };
    },
  });
  await renderInApp(UserDetailScreen, { server: changed, params: { id: 'u1' } });
  expect(await screen.findByText('Night shift · all branches')).toBeVisible();
  await press('user-rename');
  type('user-rename-input', ' Asha Joshi ');
  await press('user-rename-dialog-confirm');
  await screen.findByText('Name saved');
  expect(changed.sent('PUT /api/v1/users/u1')[0]?.body).toEqual({ displayName: 'Asha Joshi', version: 3 });

  await press('user-edit-roles');
  await press('edit-roles-remove-0');
  await press('edit-roles-save');
  expect(await screen.findByText('One owner must remain.')).toBeVisible();
  // The dialog isn't opened again before the next save, which proves that it stayed open with the
  // role still removed.
  isRefused = false;
  await press('edit-roles-save');
  expect(await screen.findByText(/^No roles: this person can sign in/)).toBeVisible();
  // Index 1, because the refused request was recorded too.
  expect(changed.sent('PUT /api/v1/users/u1/roles')[1]?.body).toEqual({ roles: [] });
});

it('knows at the next try what a colleague has made of an account', async () => {
  let version = 3;
  const changed = server({
    'GET /api/v1/users/u1': () => ({ ...ASHA, version }),
    'PUT /api/v1/users/u1': () => {
      // Raised before refusing, as if a colleague had saved in the meantime; the next GET already
      // gives 4.
      version = 4;
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
    },
  });
  await renderInApp(UserDetailScreen, { server: changed, params: { id: 'u1' } });
  await screen.findByText('Night shift · all branches');
  const rename = async () => {
    await press('user-rename');
    type('user-rename-input', 'Asha Joshi');
    await press('user-rename-dialog-confirm');
  };
  await rename();
  await act(async () => void fireEvent.press(screen.getByText('Cancel')));
  await rename();
  const sent = changed.sent('PUT /api/v1/users/u1');
  // The second try must carry version 4; with the old 3 it could never get past the conflict.
  expect(sent.map(({ body }) => body)).toMatchObject([{ version: 3 }, { version: 4 }]);
});
