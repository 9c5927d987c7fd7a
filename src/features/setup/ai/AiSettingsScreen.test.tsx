/*
 * Tests the AI settings screen against a fake server that holds the organization's settings and
 * answers for the prescription settings of a branch. A shared helper renders the screen beside a
 * button that selects another branch, waits for the reorder card and hands back the server and its
 * stored settings. The tests then press switches, type days and save, and check both what is shown
 * and which PUT requests were sent. They cover version conflicts, a change of branch, refused
 * input, a missing provider and a user with rights in one branch only.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { AiSettingsScreen } from './AiSettingsScreen';
import type { PrescriptionSettings } from './prescriptionSettings';

/**
 * The second branch grants no permissions of its own, so what this user may change there rests on
 * the organization-wide one.
 */
const OWNER = {
  ...CASHIER,
  orgWidePermissions: ['settings.manage'],
  branches: [
    ...CASHIER.branches,
    { branchId: 'branch-2', name: 'Market', code: 'MKT', permissions: [], maxDiscountPercent: 0 },
  ],
};

const SETTINGS = {
  version: 1,
  defaultCreditLimit: 5000,
  reorderLeadTimeDays: 3,
  reorderReviewDays: 7,
  customerInsightsEnabled: false,
};

const READING = {
  version: 4,
  providerConfigured: true,
  provider: 'Reader',
  providerReadsImages: true,
  textAiEnabled: false,
  imageAiEnabled: false,
};

/**
 * The button sits outside the screen but in the same session, so a test can change the branch
 * while the settings form is open.
 */
function AtWork() {
  const { selectBranch } = useAuth();
  return (
    <>
      <Text onPress={() => void selectBranch('branch-2')}>Go to the market</Text>
      <AiSettingsScreen />
    </>
  );
}

/**
 * Tests vary the reading settings, the user or single answers; an entry in `answers` replaces the
 * default one for the same request, since it is spread last.
 */
async function openSettings(
  reading: Partial<PrescriptionSettings> = {},
  user = OWNER,
  answers: Answers = {},
) {
  // A copy for each test, because the PUT answer writes into it and tests change it directly.
  const stored = { ...SETTINGS };
  const server = fakeServer(
    {
      'GET /api/v1/organization/settings': () => stored,
      'PUT /api/v1/organization/settings': ({ body }) => {
        const changes = body as typeof SETTINGS;
        // Each successful save raises the stored version by one, so a body built on an older
        // version is refused with a conflict.
        if (changes.version !== stored.version) throw refusal(409, { code: 'concurrency_conflict' });
        return Object.assign(stored, changes, { version: stored.version + 1 });
      },
      'GET /api/v1/prescriptions/settings': ({ path }) => {
        // The branch is read from the query, the part of the path after the equals sign, so that
        // every branch gets an answer under its own id.
        return { ...READING, ...reading, branchId: path.split('=')[1] };
      },
      'PUT /api/v1/prescriptions/settings': ({ body }) => ({ ...READING, ...(body as object) }),
      ...answers,
    },
    user,
  );
  await renderInApp(AtWork, { server });
  await screen.findByTestId('ai-settings-reorder');
  return { server, stored };
}

const save = () => screen.getByRole('button', { name: 'Save' });
/**
 * Names are matched by their beginning. The async `act` lets the updates that follow the press
 * settle before the test goes on.
 */
const flip = (name: RegExp) => act(async () => void fireEvent.press(screen.getByRole('switch', { name })));
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));

it("saves only what was changed, and keeps a colleague's change made meanwhile", async () => {
  const { server, stored } = await openSettings();
  // Switching on and off again brings the form back to what was loaded, so there is nothing to
  // save; the third press leaves a real change.
  await flip(/^Customer insights/);
  await flip(/^Customer insights/);
  expect(save()).toBeDisabled();
  await flip(/^Customer insights/);

  // A colleague's save: the stored version moves to 2 while the form still holds version 1. The
  // first Save is therefore refused, the form then shows the colleague's 10 days, and the second
  // Save succeeds with the switch still on.
  Object.assign(stored, { reorderLeadTimeDays: 10, version: 2 });
  await press('Save');
  expect(await screen.findByDisplayValue('10')).toBeOnTheScreen();
  await press('Save');
  expect(await screen.findByText('AI settings saved')).toBeOnTheScreen();
  expect(stored).toMatchObject({ reorderLeadTimeDays: 10, customerInsightsEnabled: true });
  expect(server.sent('PUT /api/v1/prescriptions')).toEqual([]);
  expect(save()).toBeDisabled();
});

it('forgets what was switched for a branch when another one is selected', async () => {
  const { server } = await openSettings();
  await flip(/^Read prescription photos/);
  expect(save()).toBeEnabled();
  await press('Go to the market');
  expect(await screen.findByText('Prescription reading at Market')).toBeOnTheScreen();
  expect(save()).toBeDisabled();

  // The body must carry the market's id and the text switch alone; the photo switch pressed for
  // the first branch must not travel along.
  await flip(/^Read prescription text/);
  await press('Save');
  expect(server.sent('PUT').map(({ path, body }) => [path, body])).toEqual([
    [
      '/api/v1/prescriptions/settings',
      { branchId: 'branch-2', textAiEnabled: true, imageAiEnabled: false, version: 4 },
    ],
  ]);
});

it('sends no half days, and leaves the limits to the server', async () => {
  // The server's refusal names the field in `errors`, the form in which a message can be tied to
  // an input.
  const { server } = await openSettings({}, OWNER, {
    'PUT /api/v1/organization/settings': () => {
      const detail = 'Default lead time must be 0–60 days.';
      throw refusal(422, {
        code: 'settings.reorder_lead_time_invalid',
        detail,
        errors: { reorderLeadTimeDays: [detail] },
      });
    },
  });
  const leadTime = (days: string) => fireEvent.changeText(screen.getByTestId('ai-settings-lead-time'), days);
  // A fraction is stopped in the form, so no PUT goes out. A whole number such as 61 passes that
  // check and is sent, and the range is judged by the server.
  leadTime('2.5');
  await press('Save');
  expect(screen.getByText('Enter a whole number of days.')).toBeOnTheScreen();
  expect(server.sent('PUT')).toEqual([]);
  leadTime('61');
  await press('Save');
  // The same words may appear at the field and in the message of the form, so one match or more
  // will do.
  expect(await screen.findAllByText('Default lead time must be 0–60 days.')).not.toHaveLength(0);
});

it('offers without a provider only to switch off what is on', async () => {
  await openSettings({ providerConfigured: false, textAiEnabled: true });
  expect(
    screen.getByText('No AI provider is set up on the server, so both options stay off.'),
  ).toBeOnTheScreen();
  expect(screen.queryByRole('switch', { name: /^Read prescription photos/ })).toBeNull();
  // The switch disappears once it is off, as nothing could be read without a provider, but the
  // change is still unsaved and Save stays enabled.
  await flip(/^Read prescription text/);
  expect(screen.queryByRole('switch', { name: /^Read prescription/ })).toBeNull();
  expect(save()).toBeEnabled();
});

it('lets somebody of one branch change what concerns that branch', async () => {
  // The permission holds for the branch and not for the organization: the planning fields are
  // read-only, while the reading switches can be used.
  await openSettings({}, cashierWith('settings.manage'));
  expect(screen.getByTestId('ai-settings-view-only')).toBeOnTheScreen();
  expect(screen.queryByTestId('ai-settings-lead-time')).toBeNull();
  expect(screen.getByRole('switch', { name: /^Customer insights/ })).toBeDisabled();
  await flip(/^Read prescription photos/);
  expect(save()).toBeEnabled();
});
