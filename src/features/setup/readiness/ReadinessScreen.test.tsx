/*
 * Tests the readiness screen inside the app against a fake server that answers for two branches.
 * Both tests start with openChecklist, which waits until the first branch's headline is shown, and
 * then press texts as a user would. One covers order and folding, the other the branch switch that
 * comes before navigation.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { ReadinessCheck } from './readiness';
import { ReadinessScreen } from './ReadinessScreen';

/**
 * The title repeats the key, so a test can find and press a row by its key.
 */
const check = (key: string, area: string, status: ReadinessCheck['status']): ReadinessCheck => ({
  key,
  area,
  status,
  title: key,
  detail: '',
});

/**
 * Two branches are the fewest for which the screen offers a choice. Their ids are the names in
 * lower case, "Kothrud" becoming "kothrud", and must match the paths served below.
 */
const OWNER = {
  id: 'user-1',
  username: 'owner',
  displayName: 'Asha Nair',
  mustChangePassword: false,
  orgWidePermissions: ['settings.manage'],
  branches: ['Kothrud', 'Nashik'].map((name) => ({
    branchId: name.toLowerCase(),
    name,
    code: name.slice(0, 3).toUpperCase(),
    permissions: [],
    maxDiscountPercent: 0,
  })),
};

async function openChecklist(checks: ReadinessCheck[]) {
  // The headline's figure comes from blockers, fixed at 1 here, so it reads "1 thing" whatever
  // checks are passed in.
  const answer = (branchName: string) => ({ branchName, ready: false, warnings: 0, blockers: 1, checks });
  const server = fakeServer(
    {
      'GET /api/v1/branches/kothrud/readiness': () => answer('Kothrud'),
      'GET /api/v1/branches/nashik/readiness': () => answer('Nashik'),
    },
    OWNER,
  );
  await renderInApp(ReadinessScreen, { server, routes: ['Locations'] });
  await screen.findByText('1 thing must be set up before Kothrud can bill.');
  return server;
}

/**
 * The async act lets the updates and promises started by the press settle before the test goes on.
 */
const press = (name: string | RegExp) => act(async () => void fireEvent.press(screen.getByText(name)));

it('shows what is open under its heading, the most urgent first, and folds away what is done', async () => {
  await openChecklist([
    check('printer', 'Billing', 'Ok'),
    check('locations', 'Stock', 'Blocker'),
    check('numbering.Other', 'Billing', 'Warning'),
    check('payment_methods', 'Billing', 'Blocker'),
  ]);
  // The done printer check must be missing from this list, which shows that folded rows are not
  // found until they are opened.
  const shown = screen.getAllByTestId(/^check-/).map(({ props }) => props.testID);
  // Billing leads because the answer names it first, through the printer check. Within it the
  // blocker moves ahead of the warning, although the server sent them the other way round.
  expect(shown).toEqual(['check-payment_methods', 'check-numbering.Other', 'check-locations']);
  await press('1 done');
  expect(screen.getByTestId('check-printer')).toBeOnTheScreen();
});

it('works in the checked branch before it opens what belongs to one branch', async () => {
  await openChecklist([check('locations', 'Stock', 'Blocker')]);
  await press('Nashik');
  await screen.findByText('1 thing must be set up before Nashik can bill.');
  // This is the check's title in lower case; "Locations" below belongs to the screen it opens.
  await press('locations');
  expect(await screen.findByText('Working in Nashik')).toBeOnTheScreen();
  expect(screen.getByText('Locations')).toBeOnTheScreen();
});
