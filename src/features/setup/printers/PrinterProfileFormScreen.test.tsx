/*
 * Drives the printer form in a rendered app against a fake server: each test opens the screen,
 * types or presses, then checks what is shown or what was sent. The openForm helper answers the
 * two reads, and a test adds the writes it needs. Tests of a new printer choose a preset first,
 * because the form has no text fields before that.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { PrinterPreset, PrinterProfile } from './printerProfile';
import { PrinterProfileFormScreen } from './PrinterProfileFormScreen';

/**
 * A length of 0 makes it a continuous roll. The presets, the stored printer and an expected
 * request body all build on it, so a change here moves both sides of a check.
 */
const ROLL = {
  widthMm: 80,
  lengthMm: 0,
  marginTopMm: 0,
  marginBottomMm: 0,
  marginLeftMm: 4,
  marginRightMm: 4,
};
/**
 * The two differ in kind, so going from one to the other also shows or hides the characters field.
 */
const PRESETS: PrinterPreset[] = [
  { key: 'r80', name: '80 mm', note: '', kind: 'ThermalReceipt', paper: ROLL, charactersPerLine: 48 },
  {
    key: 'a4',
    name: 'A4',
    note: '',
    kind: 'PageDocument',
    paper: { ...ROLL, widthMm: 210, lengthMm: 297 },
    charactersPerLine: null,
  },
];
/**
 * The server's copy. Its version 4 and its name are what the edit test expects instead of the
 * older values it passes in.
 */
const PROFILE: PrinterProfile = {
  id: 'p1',
  version: 4,
  name: 'Counter',
  kind: 'ThermalReceipt',
  branchId: null,
  branchCode: null,
  paper: ROLL,
  charactersPerLine: 48,
  isDefault: true,
  isActive: true,
};

/**
 * The answers of a test are spread last and so replace the standard ones. Empty params open the
 * form for a new printer.
 */
async function openForm(answers: Answers = {}, { user = cashierWith('settings.manage'), params = {} } = {}) {
  const server = fakeServer(
    {
      'GET /api/v1/printer-profiles/presets': () => PRESETS,
      'GET /api/v1/printer-profiles': () => [PROFILE],
      ...answers,
    },
    user,
  );
  await renderInApp(PrinterProfileFormScreen, { server, params });
  return server;
}

const type = (field: string, text: string) =>
  act(async () => void fireEvent.changeText(screen.getByTestId(`printer-${field}`), text));
const press = (name: string) => act(async () => void fireEvent.press(screen.getByRole('button', { name })));
/**
 * Waits for the tile, since the form is drawn only after the presets have been fetched.
 */
const choose = async (preset: string) => {
  const tile = await screen.findByTestId(`printer-preset-option-${preset}`);
  await act(async () => void fireEvent.press(tile));
};

it('begins with a preset; what was typed stays when another one is chosen', async () => {
  await openForm();
  await choose('r80');
  expect(screen.getByTestId('printer-name')).toHaveProp('value', '80 mm');
  await choose('a4');
  expect(screen.getByTestId('printer-name')).toHaveProp('value', 'A4');
  expect(screen.queryByTestId('printer-characters')).toBeNull();
  expect(screen.getByLabelText('Preview of 210 × 297 mm paper')).toBeOnTheScreen();
  // Until now the name came from a preset, so each choice replaced it. This one differs from the
  // last preset's name, A4, so withPreset keeps it and changes only the sizes and the kind.
  await type('name', 'Back office');
  await choose('r80');
  expect(screen.getByTestId('printer-name')).toHaveProp('value', 'Back office');
  expect(screen.getByLabelText('Preview of a 80 mm roll, 48 characters per line')).toBeOnTheScreen();
});

it('sends nothing until every measure is a number', async () => {
  const server = await openForm({ 'POST /api/v1/printer-profiles': () => PROFILE });
  await choose('r80');
  // Three faults at once: a decimal comma, an empty margin and a fraction of a character. The
  // first two give the same message, hence the length of 2 below.
  await type('widthMm', '72,5');
  await type('marginTopMm', '');
  await type('characters', '42.5');
  await press('Save');
  expect(screen.getAllByText('Enter millimetres, e.g. 80 or 72.5.')).toHaveLength(2);
  expect(screen.getByText('Enter a whole number, e.g. 48.')).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/printer-profiles')).toHaveLength(0);

  await type('widthMm', '72.5');
  await type('marginTopMm', '0');
  await type('characters', '42');
  await press('Save');
  expect(await screen.findByText('Printer saved')).toBeOnTheScreen();
  // Typed text arrives as numbers, and the empty branch as null.
  expect(server.sent('POST /api/v1/printer-profiles')[0]?.body).toEqual({
    name: '80 mm',
    kind: 'ThermalReceipt',
    branchId: null,
    paper: { ...ROLL, widthMm: 72.5 },
    charactersPerLine: 42,
    isDefault: false,
  });
});

it('takes the mark of the usual printer from none, and gives it to the first of its kind', async () => {
  const server = await openForm({ 'POST /api/v1/printer-profiles': () => PROFILE });
  // Counter is the default receipt printer of all branches already, so a new one doesn't get the
  // mark. No page printer exists, so the A4 one does.
  await choose('r80');
  expect(screen.getByRole('switch')).not.toBeChecked();
  await choose('a4');
  expect(screen.getByRole('switch')).toBeChecked();
  await press('Save');
  expect(server.sent('POST /api/v1/printer-profiles')[0]?.body).toMatchObject({ isDefault: true });
});

it('says that a printer may be saved already when its answer was lost, and goes on', async () => {
  const refusals = [refusal(409, { code: 'idempotency.key_reused' })];
  await openForm({
    'POST /api/v1/printer-profiles': () => {
      // The list holds one refusal: the first request takes it and fails, the second finds nothing
      // and succeeds.
      const refused = refusals.pop();
      if (refused) throw refused;
      return PROFILE;
    },
  });
  await choose('r80');
  await press('Save');
  expect(await screen.findByText(/^This may already be saved\./)).toBeOnTheScreen();
  await press('Save');
  expect(await screen.findByText('Printer saved')).toBeOnTheScreen();
});

it('edits the printer as the server has it, not as the list still showed it', async () => {
  // The route carries version 3, the server's list version 4 of the same id.
  const server = await openForm(
    { 'PUT /api/v1/printer-profiles/p1': () => PROFILE },
    { params: { profile: { ...PROFILE, version: 3, name: 'Old name' } } },
  );
  expect(await screen.findByTestId('printer-name')).toHaveProp('value', 'Counter');
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
  await type('characters', '42');
  await press('Save');
  // Sending 3 here would mean that the form was filled from the route.
  expect(server.sent('PUT /api/v1/printer-profiles/p1')[0]?.body).toMatchObject({
    version: 4,
    charactersPerLine: 42,
  });
});

it('is only to look at without the right to change it', async () => {
  await openForm({}, { user: CASHIER, params: { profile: PROFILE } });
  expect(await screen.findByTestId('printer-name')).toBeDisabled();
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  expect(screen.queryByTestId('printer-toggle')).toBeNull();
});
