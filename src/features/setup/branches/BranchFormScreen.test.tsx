/*
 * Runs the branch form against a fake server and checks both what the screen shows and what it
 * sends. Each test opens the form through `openForm`, replacing just the answers it cares about,
 * then types and presses as a user would. Answers that have to change midway read a variable of
 * the test at the time of the request.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { BranchFormScreen } from './BranchFormScreen';

/**
 * The first right opens the form for editing and adding, the second offers the button that adds a
 * GST registration.
 */
const ADMIN = { ...CASHIER, orgWidePermissions: ['branches.manage', 'settings.manage'] };

const STATES = [
  { code: '27', name: 'Maharashtra', isCurrent: true },
  { code: '30', name: 'Goa', isCurrent: true },
];
/**
 * In state 27 like the branch below, so the form can offer it. `isActive` is added where it is
 * used, which lets a test override it.
 */
const REGISTRATION = { id: 'gst-27', gstin: '27AAKCN4821F1ZG', legalName: 'Nirogdhara', stateCode: '27' };
/**
 * Has neither a full address nor a registration; tests that need them add them. Version 3 is what
 * a save must send back.
 */
const BRANCH = { id: 'b1', version: 3, code: 'KTD', name: 'Kothrud', stateCode: '27', isActive: true };

/**
 * The answers of a test are spread last and so replace the defaults for the same route. Waiting
 * for "GST", the title of the registration card, makes sure that the data has loaded before a test
 * goes on.
 */
async function openForm(answers: Answers, params?: { id: string }, user = ADMIN) {
  const server = fakeServer(
    {
      'GET /api/v1/reference/gst-states': () => STATES,
      'GET /api/v1/gst-registrations': () => [{ ...REGISTRATION, isActive: true }],
      'GET /api/v1/branches/b1': () => BRANCH,
      ...answers,
    },
    user,
  );
  await renderInApp(BranchFormScreen, { server, params });
  await screen.findByText('GST');
  return server;
}

/**
 * The async `act` lets state updates and settled promises come through before the next line looks
 * at the screen.
 */
const type = (field: string, text: string) =>
  act(async () => void fireEvent.changeText(screen.getByTestId(`branch-${field}`), text));
const press = (name: string) => act(async () => void fireEvent.press(screen.getByRole('button', { name })));

it('keeps what was typed when the code is taken, and adds the branch with the next press', async () => {
  // Read with each request, so the same handler refuses the first press and accepts the second.
  let isTaken = true;
  const server = await openForm({
    'POST /api/v1/branches': () => {
      if (!isTaken) return BRANCH;
      const detail = 'Branch code B1 is already used.';
      throw refusal(422, { code: 'branch.code_taken', detail, errors: { code: [detail] } });
    },
  });
  // Small letters and a trailing blank, to show that the preview uses the normalized code.
  await type('code', 'b1 ');
  expect(screen.getByText(/^First invoice: SI\/B1\/\d{4}\/00001$/)).toBeOnTheScreen();
  await type('name', 'Market');
  await press('Add branch');
  // Twice: once as the message of the form, once at the code field.
  expect(screen.getAllByText('Branch code B1 is already used.')).toHaveLength(2);

  isTaken = false;
  await type('code', 'B2');
  await press('Add branch');
  expect(await screen.findByText('Branch added')).toBeOnTheScreen();
  // The refused request was sent too, so the last one is the one to check.
  expect(server.sent('POST /api/v1/branches').at(-1)?.body).toMatchObject({ code: 'B2', name: 'Market' });
});

it('bills under the registration that was added from its form', async () => {
  // Empty at first, so no registration is offered and the add button shows. The POST fills the
  // same array that the GET returns, which is how the reload finds the new one.
  const added: object[] = [];
  const server = await openForm(
    {
      'GET /api/v1/gst-registrations': () => added,
      'POST /api/v1/gst-registrations': () => {
        added.push({ ...REGISTRATION, isActive: true });
      },
      'PUT /api/v1/branches/b1': () => null,
    },
    { id: 'b1' },
  );
  await press('Add GST registration');
  await act(async () => void fireEvent.changeText(screen.getByTestId('gst-gstin'), REGISTRATION.gstin));
  // Typed with the day first, sent as 2026-07-01.
  await act(async () => void fireEvent.changeText(screen.getByTestId('gst-effective-from'), '01/07/2026'));
  await press('Add');
  expect(await screen.findByText(`${REGISTRATION.gstin} — ${REGISTRATION.legalName}`)).toBeOnTheScreen();
  await press('Save');
  expect(server.sent('POST /api/v1/gst-registrations')[0]?.body).toMatchObject({
    effectiveFrom: '2026-07-01',
  });
  expect(server.sent('PUT /api/v1/branches/b1')[0]?.body).toMatchObject({ gstRegistrationId: 'gst-27' });
});

// The address is complete in each row, so only the registration decides. The first is active and
// in force since 2017, the second is inactive, and the third starts in 2199, after today.
it.each([
  ['Ready to bill', {}],
  ['Can bill once the address and GSTIN are set', { isActive: false }],
  ['Can bill once the address and GSTIN are set', { effectiveFrom: '2199-04-01' }],
])('says "%s" of a branch whose registration is %j', async (status, registration) => {
  const address = { line1: '12 Mayur Colony', city: 'Pune', stateCode: '27', pinCode: '411038' };
  await openForm(
    {
      'GET /api/v1/gst-registrations': () => [
        { ...REGISTRATION, isActive: true, effectiveFrom: '2017-07-01', ...registration },
      ],
      'GET /api/v1/branches/b1': () => ({ ...BRANCH, address, gstRegistrationId: 'gst-27' }),
    },
    { id: 'b1' },
  );
  expect(screen.getByText(status)).toBeOnTheScreen();
});

it('has saved a branch also when the list of branches can not be renewed', async () => {
  // Turns true only during the save, so that opening the form still gets the user and just the
  // renewal afterwards fails.
  let isDown = false;
  const server = await openForm(
    {
      'PUT /api/v1/branches/b1': () => {
        isDown = true;
        return BRANCH;
      },
      'GET /api/v1/auth/me': () => {
        if (isDown) throw refusal(500);
        return ADMIN;
      },
    },
    { id: 'b1' },
  );
  await type('name', 'Kothrud West');
  await press('Save');
  expect(await screen.findByText('Branch saved')).toBeOnTheScreen();
  expect(server.sent('PUT /api/v1/branches/b1')[0]?.body).toMatchObject({ name: 'Kothrud West', version: 3 });
});

it('lets whoever manages another branch only read', async () => {
  // Gives the right at one branch id and, with no rights for the whole business, nowhere else. The
  // form of b1 must then be read-only for the manager of "baner" and editable for the manager of
  // "b1".
  const managing = (branchId: string) =>
    CASHIER.branches.map((branch) => ({ ...branch, branchId, permissions: ['branches.manage'] }));
  const manager = { ...CASHIER, orgWidePermissions: [] };
  await openForm({}, { id: 'b1' }, { ...manager, branches: managing('baner') });
  expect(screen.queryByTestId('branch-name')).toBeNull();
  expect(screen.queryByTestId('branch-save')).toBeNull();
  // Takes the first form away, so the next queries can't meet its elements.
  screen.unmount();
  await openForm({}, { id: 'b1' }, { ...manager, branches: managing('b1') });
  expect(screen.getByTestId('branch-name')).toBeOnTheScreen();
});
