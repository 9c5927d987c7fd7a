/*
 * Tests approving a group on its page and editing its members in the form, against a fake server.
 * Each test supplies answers by method and path, renders a whole screen as a manager and then
 * checks what the user sees or what was sent. WAITING and APPROVED are the same group before and
 * after approval.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { GroupMember, SubstitutionGroup } from './substitutionGroup';
import { SubstitutionGroupFormScreen } from './SubstitutionGroupFormScreen';
import { SubstitutionGroupScreen } from './SubstitutionGroupsScreen';

const PATH = '/api/v1/catalog/substitution-groups/allergy';

/**
 * The id is the name in lower case, so 'Cetirizine' is removed through 'group-remove-cetirizine'.
 */
const member = (name: string): GroupMember => ({
  productId: name.toLowerCase(),
  name,
  composition: name,
  structuredComposition: null,
  dosageForm: 'Tablet',
  releaseType: null,
  schedule: 'NotScheduled',
  requiresPrescription: false,
  isActive: true,
});

const WAITING: SubstitutionGroup = {
  id: 'allergy',
  version: 4,
  name: 'Allergy',
  notes: null,
  status: 'Pending',
  isActive: true,
  approvedAt: null,
  approvedByName: null,
  warnings: ['CompositionsDiffer'],
  members: [member('Cetirizine'), member('Fexofenadine')],
};

/**
 * Approved at two in the morning at +05:30, which is still 31 March in UTC. The expected '01 Apr
 * 2026' thus proves that the day is taken as written.
 */
const APPROVED: SubstitutionGroup = {
  ...WAITING,
  version: 5,
  status: 'Approved',
  approvedAt: '2026-04-01T02:00:00+05:30',
  approvedByName: 'Asha Nair',
};

const manager = cashierWith('catalog.substitutes.manage');
/**
 * The async act also lets promises started by the press settle before the test goes on.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));

/**
 * The given answers are spread last, so a test can replace the standard GET. Waiting for the
 * approve button ensures that the group has loaded.
 */
async function openPage(answers: Answers) {
  const server = fakeServer({ [`GET ${PATH}`]: () => WAITING, ...answers }, manager);
  await renderInApp(SubstitutionGroupScreen, { server, params: { id: 'allergy' } });
  await screen.findByTestId('group-approve');
  return server;
}

it('approves the group that was looked at', async () => {
  const server = await openPage({ [`POST ${PATH}/approve`]: () => APPROVED });
  await press('group-approve');
  expect(screen.getByText(/1 warning above: check it first\.$/)).toBeOnTheScreen();
  await press('group-approve-confirm');
  // The version sent is the one that was on screen, 4 from WAITING.
  expect(server.sent(`POST ${PATH}/approve`)[0]?.body).toEqual({ version: 4 });
  expect(screen.getByText('Approved by Asha Nair on 01 Apr 2026')).toBeOnTheScreen();
  expect(screen.queryByTestId('group-approve')).toBeNull();
});

it('says so when a colleague has changed the group meanwhile, and shows what it has become', async () => {
  // Read anew on every GET, so reassigning it plays the colleague's change.
  let stored = WAITING;
  await openPage({
    [`GET ${PATH}`]: () => stored,
    [`POST ${PATH}/approve`]: () => {
      throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
    },
  });
  await press('group-approve');
  // Changed only after the question is open: the page still holds version 4 while the server has
  // 6.
  stored = { ...WAITING, version: 6, members: [...WAITING.members, member('Alprazolam')] };
  await press('group-approve-confirm');
  // Name and composition are the same text in these members, so several matches are expected and a
  // query for a single one would fail.
  expect(await screen.findAllByText('Alprazolam')).not.toEqual([]);
  expect(screen.getByTestId('group-stale')).toBeOnTheScreen();
  expect(screen.queryByText('Someone else changed this.')).toBeNull();
});

it('needs approval again only for other members', async () => {
  const server = fakeServer({ [`GET ${PATH}`]: () => APPROVED, [`PUT ${PATH}`]: () => APPROVED }, manager);
  await renderInApp(SubstitutionGroupFormScreen, { server, params: { id: 'allergy' } });
  fireEvent.changeText(await screen.findByTestId('group-name'), 'Hay fever');
  // A new name alone leaves the approval in place.
  expect(screen.queryByTestId('group-reapproval')).toBeNull();
  await press('group-remove-cetirizine');
  expect(screen.getByTestId('group-reapproval')).toBeOnTheScreen();
  // One product alone replaces nothing.
  expect(screen.getByTestId('group-save')).toBeDisabled();
});
