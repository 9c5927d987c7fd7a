/*
 * Runs the organization screen against a fake server, once for a user who may manage settings and
 * once for one who may only look. The first test follows typing through the percentage, the
 * request and the state after saving.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { OrganizationProfile } from './organizationProfile';
import { OrganizationScreen } from './OrganizationScreen';

/**
 * Of the five items that count, only the legal name is filled, as "NotDeclared" is no declared
 * turnover. That is where the 20% below comes from.
 */
const PROFILE: OrganizationProfile = {
  version: 3,
  legalName: 'Nirogdhara',
  tradeName: null,
  pan: 'AAKCN4821F',
  phone: null,
  email: null,
  registeredAddress: null,
  turnoverBand: 'NotDeclared',
};

/**
 * The PUT answers with the sent body laid over the profile and a higher version, as after a real
 * change. Waiting for the identity card makes sure that the form is there before a test touches
 * it.
 */
async function openProfile(user = CASHIER) {
  const server = fakeServer(
    {
      'GET /api/v1/organization': () => PROFILE,
      'GET /api/v1/reference/gst-states': () => [{ code: '27', name: 'Maharashtra', isCurrent: true }],
      'PUT /api/v1/organization': ({ body }) => ({ ...PROFILE, ...(body as object), version: 4 }),
    },
    user,
  );
  await renderInApp(OrganizationScreen, { server });
  await screen.findByTestId('org-identity');
  return server;
}

it('counts what is typed towards a complete profile, and saves it as it was meant', async () => {
  const server = await openProfile({ ...CASHIER, orgWidePermissions: ['settings.manage'] });
  const type = (field: string, text: string) =>
    fireEvent.changeText(screen.getByTestId(`org-${field}`), text);
  expect(screen.getByText('Profile 20% complete')).toBeOnTheScreen();
  expect(screen.getByText('Turnover not declared')).toBeOnTheScreen();
  // The spaces around the number are deliberate input: the phone counts at once, two of five items
  // making 40%, and the request below must carry it trimmed.
  type('phone', ' 98200 12345 ');
  expect(screen.getByText('Profile 40% complete')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Add phone' })).toBeNull();
  // An emptied name takes its item away again, but the heading keeps the saved name.
  type('legal-name', '');
  expect(screen.getByText('Profile 20% complete')).toBeOnTheScreen();
  expect(screen.getByRole('heading', { name: 'Nirogdhara' })).toBeOnTheScreen();
  type('legal-name', 'Nirogdhara Medicals ');

  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Save' })));
  expect(await screen.findByText('Business profile saved')).toBeOnTheScreen();
  // Untouched fields are sent as well, empty ones as null, with the version that was loaded.
  expect(server.sent('PUT')[0]?.body).toEqual({
    legalName: 'Nirogdhara Medicals',
    tradeName: null,
    phone: '98200 12345',
    email: null,
    registeredAddress: null,
    turnoverBand: 'NotDeclared',
    version: 3,
  });
  // The saved values are the new starting point, so nothing counts as changed any more.
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
});

it('shows the profile to who may only look', async () => {
  await openProfile();
  expect(screen.getByLabelText('Phone: Not set')).toBeOnTheScreen();
  expect(screen.getByText('No address yet')).toBeOnTheScreen();
  // Neither the save bar nor the add buttons may appear without the permission.
  for (const name of ['Save', 'Add phone']) expect(screen.queryByRole('button', { name })).toBeNull();
});
