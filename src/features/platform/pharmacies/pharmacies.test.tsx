/*
 * Tests the pharmacy helpers directly and the whole screen against a fake server. The screen tests
 * render it as an operator, press and type by test ID, and then check both what is shown and what
 * was sent. `ASHA` and `SHREE` are shared by the tests and never altered; a changed pharmacy is
 * made as a copy.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { CASHIER, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { formatSize, matching, type PlatformCustomer } from './platformCustomer';
import { pharmacyFacts } from './platformCustomerTexts';
import { PlatformOrganizationsScreen } from './PlatformOrganizationsScreen';

/**
 * The gaps are on purpose: no trade name, no sign-in yet, and `palm.reading` as a feature without
 * a translation, so that the fallbacks are tested too.
 */
const ASHA: PlatformCustomer = {
  id: 'asha',
  legalName: 'Asha Medicals LLP',
  tradeName: null,
  ownerName: 'Meera Joshi',
  ownerUsername: 'meera',
  phone: '9000000010',
  email: 'shop@asha.example',
  createdAt: '2026-04-01T02:00:00+05:30',
  blocked: false,
  blockedAt: null,
  blockedMessage: null,
  activeUsers: 1,
  branches: 2,
  lastSignInAt: null,
  billsThisMonth: 1204,
  billsTotal: 40000,
  dataBytes: 3 * 1024 * 1024,
  aiCallsThisMonth: 3,
  aiCostThisMonthInr: 4.5,
  aiCallsTotal: 9,
  aiCostTotalInr: 12,
  aiInputTokens: 1234567,
  aiOutputTokens: 0,
  aiByFeature: [
    { feature: 'prescription.image', calls: 2, costInr: 3 },
    { feature: 'palm.reading', calls: 1, costInr: 1.5 },
  ],
};
/**
 * Keeps Asha's legal name and owner name. A search for `meera` therefore finds both, although this
 * one has no user name, while a search by phone finds only Asha.
 */
const SHREE = { ...ASHA, id: 'shree', tradeName: 'Shree', ownerUsername: null, phone: null, blocked: true };

/**
 * Has no branch and a single organization-wide permission, which is all that this screen needs
 * here.
 */
const OPERATOR = { ...CASHIER, branches: [], orgWidePermissions: ['platform.organizations.manage'] };
/**
 * `answers` is spread last, so a test can put its own customer list in place of the usual one.
 */
const server = (answers: Answers) =>
  fakeServer({ 'GET /api/v1/platform/customers': () => [ASHA, SHREE], ...answers }, OPERATOR);

/**
 * Waits for the button to appear, and the async `act` lets the promises started by the press
 * settle before the test goes on.
 */
async function press(testID: string) {
  const button = await screen.findByTestId(testID);
  await act(async () => void fireEvent.press(button));
}
/**
 * Does not wait, so the field has to be on the screen already.
 */
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

// Pins the edges between units. A missing size counts as 0 and is raised to 1 KB; 1536 / 1024 is
// 1.5 and rounds to 2. One byte below a megabyte is still written in KB, and rounding makes that
// 1024 KB; the same happens below a gigabyte.
it.each([
  [undefined, '1 KB'],
  [1536, '2 KB'],
  [1024 ** 2 - 1, '1024 KB'],
  [1024 ** 2, '1.0 MB'],
  [1024 ** 3 - 1, '1024.0 MB'],
  [1024 ** 3, '1.00 GB'],
])('writes %s bytes as %s', (bytes, text) => expect(formatSize(bytes)).toBe(text));

it('finds pharmacies by names and phone, never by e-mail, within the filter', () => {
  const found = (...wanted: ['all' | 'active' | 'blocked', string]) =>
    matching([ASHA, SHREE], ...wanted).map(({ id }) => id);
  // A search of blanks is trimmed to the empty string, which every text includes, so nobody is
  // left out.
  expect(found('all', '  ')).toEqual(['asha', 'shree']);
  expect(found('all', ' MEERA ')).toEqual(['asha', 'shree']);
  expect(found('blocked', 'meera')).toEqual(['shree']);
  // `shree` matches only the blocked pharmacy's trade name, and the filter then drops it.
  expect(found('active', 'shree')).toEqual([]);
  expect(found('all', '90000')).toEqual(['asha']);
  // `example` occurs only in the e-mail address, which is not searched.
  expect(found('all', 'example')).toEqual([]);
});

it('says what is known of a pharmacy and leaves out what is not', () => {
  const valueOf = (label: string, changes: Partial<PlatformCustomer> = {}) =>
    pharmacyFacts({ ...ASHA, ...changes }, new Date()).find((fact) => fact.label === label)?.value;
  expect(valueOf('Owner')).toBe('Meera Joshi (meera)');
  expect(valueOf('Owner', { ownerUsername: null })).toBe('Meera Joshi');
  expect(valueOf('Owner', { ownerName: null, ownerUsername: null })).toBe('');
  // Two in the morning in India is still 31 March in UTC; the date is cut from the text as written
  // and so stays 1 April.
  expect(valueOf('Joined')).toBe('01 Apr 2026');
  expect(valueOf('Last sign-in')).toBe('never signed in');
  // Token counts are grouped in the Indian way, 1234567 as 12,34,567.
  expect(valueOf('AI in all')).toBe('9 calls · ₹12.00 · 12,34,567 tokens in, 0 out');
});

it('keeps what was typed when a pharmacy is refused, and provisions it once', async () => {
  // One answer for each try: the first confirm gets the 422, the second the 500, and the third
  // finds the array empty and succeeds.
  const answers = [
    () => refusal(422, { code: 'organization.pan_taken', errors: { pan: ['That PAN is taken.'] } }),
    () => refusal(500, { code: 'internal_error' }),
  ];
  const provisioning = server({
    'POST /api/v1/platform/organizations': () => {
      const refuse = answers.shift();
      if (refuse) throw refuse();
    },
  });
  await renderInApp(PlatformOrganizationsScreen, { server: provisioning });
  await press('platform-org-add');
  const typed = {
    legalName: ' Shree Medicals ',
    tradeName: ' ',
    pan: ' aakcf1234b ',
    branchCode: 'main',
    branchName: 'Main',
    stateCode: '27',
    adminUsername: 'Ravi ',
    adminDisplayName: 'Ravi',
    adminPassword: ' ',
  };
  for (const [field, text] of Object.entries(typed)) type(`platform-org-dialog-${field}`, text);
  // The password is a single blank, which does not satisfy a required field.
  expect(screen.getByTestId('platform-org-dialog-confirm')).toBeDisabled();
  type('platform-org-dialog-adminPassword', 'monsoon-2026');
  await press('platform-org-dialog-confirm');
  expect(await screen.findByText('That PAN is taken.')).toBeVisible();
  await press('platform-org-dialog-confirm');
  await press('platform-org-dialog-confirm');
  await screen.findByText('Pharmacy provisioned');

  const sent = provisioning.sent('POST /api/v1/platform/organizations');
  // Three requests but one distinct key: neither refusal makes the dialog take a new one.
  expect(new Set(sent.map(({ headers }) => headers['Idempotency-Key'])).size).toBe(1);
  // The third request is the one that succeeded. The blank trade name has become null, and `pan`
  // and `branchCode` are trimmed and in capitals; the other fields are expected just as typed.
  expect(sent[2]?.body).toEqual({
    ...typed,
    tradeName: null,
    pan: 'AAKCF1234B',
    branchCode: 'MAIN',
    adminPassword: 'monsoon-2026',
  });
});

it('blocks with a message, and says why a pharmacy could not be let in again', async () => {
  // Read anew by each request for the list, so the reload after blocking brings the blocked
  // pharmacy.
  let shown = ASHA;
  const blocking = server({
    'GET /api/v1/platform/customers': () => [shown, SHREE],
    'POST /api/v1/platform/organizations/asha/block': () => {
      shown = { ...ASHA, blocked: true, blockedMessage: 'Call us.' };
    },
    'POST /api/v1/platform/organizations/asha/unblock': () => {
      throw refusal(403, { code: 'auth.permission_denied', detail: 'Not you.' });
    },
  });
  await renderInApp(PlatformOrganizationsScreen, { server: blocking });
  await press('customer-asha');
  const features = within(screen.getByTestId('customer-ai-features'));
  // The first feature has a translated name; the second falls back on its raw one.
  expect(features.getByText('Prescription photos')).toBeVisible();
  expect(features.getByText('palm.reading')).toBeVisible();
  await press('customer-block');
  type('customer-block-dialog-message', '  ');
  expect(screen.getByTestId('customer-block-dialog-confirm')).toBeDisabled();
  type('customer-block-dialog-message', ' Call us. ');
  await press('customer-block-dialog-confirm');
  // Found in the sheet's banner, which proves that the reloaded record reached the open sheet.
  expect(await screen.findByText('Call us.')).toBeVisible();
  expect(blocking.sent('POST /api/v1/platform')[0]?.body).toEqual({ message: 'Call us.' });

  await press('customer-unblock');
  expect(await screen.findByText('Not you.')).toBeVisible();
  // After the refusal the button is no longer busy, so unblocking can be tried again.
  expect(screen.getByTestId('customer-unblock')).toBeEnabled();
});
