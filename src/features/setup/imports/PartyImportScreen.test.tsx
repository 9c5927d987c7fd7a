/*
 * Runs the customer import as a user does, against a fake server and a picker that hands over a
 * fixed CSV text. The usual path is choose, check, import: the check sends the request with dryRun
 * set, and the import sends one without it. The tests read back the requests to see which columns
 * and balances went out, and they play through imports whose answer gets lost. Each test starts
 * with openImport, which takes the server's answers and the user.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { FilePickerContext } from '@/devices/files/filePicker';
import { todayIst } from '@/format/dates';
import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { PartyImportRequest, PartyImportResult } from './partyImport';
import { CustomerImportScreen } from './PartyImportScreen';

/**
 * Has two balances that differ, 1200 and 3400, so a test can tell which of them was sent as
 * opening_balance.
 */
const FILE = 'Party Name,Mobile,Opening Balance,Closing Balance\nAsha,9820011111,1200,3400\n';

const CLEAN: PartyImportResult = {
  imported: false,
  created: 1,
  skipped: 2,
  balances: 1,
  balanceTotal: 3400,
  errors: [],
};

async function openImport(answers: Answers = {}, user = cashierWith('customers.manage')) {
  const pickText = async () => ({ name: 'old.csv', text: FILE });
  const server = fakeServer(answers, user);
  await renderInApp(
    <FilePickerContext value={{ pickText }}>
      <CustomerImportScreen />
    </FilePickerContext>,
    { server },
  );
  // A function and not a list, so each call sees the requests made up to then.
  const sent = () => server.sent('POST /api/v1/customers/imports');
  return { sent };
}

const press = (name: string | RegExp) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));

it('is only for who manages customers', async () => {
  await openImport({}, CASHIER);
  expect(screen.getByText('You need permission to manage customers to import them.')).toBeVisible();
});

it('takes over what is owed now, and makes an import whose answer was lost only once', async () => {
  let isLost = true;
  const { sent } = await openImport({
    'POST /api/v1/customers/imports': ({ body }) => {
      // Checks get through at all times; only the real import runs into the refusal.
      if ((body as { dryRun: boolean }).dryRun) return CLEAN;
      if (isLost) throw refusal(409, { code: 'idempotency.in_progress', detail: 'Still running.' });
      return { ...CLEAN, imported: true };
    },
  });
  await press('Choose Excel or CSV file');
  await screen.findByText('old.csv');
  await press('Check file');
  const request = sent()[0]?.body as PartyImportRequest;
  // Closing Balance became opening_balance, as 3400 is owed now; the 1200 of the old opening is
  // left out, and lines end in CRLF.
  expect(request.csv).toBe('name,mobile,opening_balance\r\nAsha,9820011111,3400\r\n');
  expect(request.balancesAsOf).toBe(todayIst());
  expect(
    screen.getByText('1 new customer · 2 already in the list (left as is) · 1 opening due, total ₹3,400.00'),
  ).toBeVisible();

  await press('Import 1 customer');
  isLost = false;
  await press('Import 1 customer');
  expect(await screen.findByText('1 customer imported')).toBeOnTheScreen();
  // The first request was the check, so it is skipped. The two import attempts must share one key,
  // by which a server can tell a repeat from a second import.
  const [, first, second] = sent().map(({ headers }) => headers['Idempotency-Key']);
  expect(first).toBeDefined();
  expect(second).toBe(first);
  expect(screen.getByTestId('party-import-done')).toBeOnTheScreen();
});

it('says that an import is done whose answer was lost, when the list is checked again', async () => {
  let isThere = false;
  await openImport({
    'POST /api/v1/customers/imports': ({ body }) => {
      if ((body as { dryRun: boolean }).dryRun) return isThere ? { ...CLEAN, created: 0, skipped: 3 } : CLEAN;
      if (isThere) return { ...CLEAN, imported: true };
      // Set before the refusal: the customer is in, only the answer is lost. The next check then
      // finds 0 to create and 3 skipped, the 2 from before and the new one, and that alone must
      // bring up the done state.
      isThere = true;
      throw refusal(503, { code: 'server_error', detail: 'Gone.' });
    },
  });
  await press('Choose Excel or CSV file');
  await screen.findByText('old.csv');
  await press('Check file');
  await press('Import 1 customer');
  await press('Check file');
  expect(screen.getByTestId('party-import-done')).toBeOnTheScreen();
});

it('hides the answer of a check once other balances are meant, and says when none are', async () => {
  const { sent } = await openImport({ 'POST /api/v1/customers/imports': () => CLEAN });
  await press('Choose Excel or CSV file');
  await screen.findByText('old.csv');
  await press('Check file');
  await press(/^Balance \(due\)/);
  // Taking the balance column away voids the last check, so its result and the date must go and
  // Import must be disabled.
  fireEvent.press(screen.getByTestId('import-map-opening_balance-option-none'));
  expect(screen.queryByTestId('party-import-result')).toBeNull();
  expect(screen.queryByTestId('party-import-as-of')).toBeNull();
  expect(screen.getByRole('button', { name: 'Import' })).toBeDisabled();
  await press('Check file');
  expect((sent().at(-1)?.body as PartyImportRequest).balancesAsOf).toBeNull();
  expect(screen.getByTestId('party-import-no-balances')).toHaveTextContent(/choose it above at “Balance/);
});

it('turns the sides of all dues when the user says that a minus means owed', async () => {
  const minus = { line: 2, column: 'opening_balance', code: 'import.below_zero', message: 'Below zero.' };
  const { sent } = await openImport({
    'POST /api/v1/customers/imports': () => ({ ...CLEAN, errors: [minus] }),
  });
  await press('Choose Excel or CSV file');
  await screen.findByText('old.csv');
  await press('Check file');
  await act(async () => void fireEvent.press(screen.getByTestId('import-answer-opening_balance')));
  await act(async () => void fireEvent.press(screen.getByText('With a minus it is owed')));
  await press('Check file');
  // 3400 has no minus, so once a minus means owed it goes out as a credit, marked Cr.
  expect((sent().at(-1)?.body as PartyImportRequest).csv).toContain('Asha,9820011111,3400 Cr');
});
