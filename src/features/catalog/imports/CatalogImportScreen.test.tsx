/*
 * Drives the import screen through its buttons and fields, with a fake file picker and a fake
 * server in place of the device and the network. Each test opens the screen with the server's
 * answers, picks a file, and then looks at the texts shown and the requests sent. The tests cover
 * who may import, how columns are filled, the check before the import, what a newly picked file
 * keeps, and failed or late picks.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { FilePickerContext } from '@/devices/files/filePicker';
import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { CatalogImportRequest, CatalogImportResult } from './catalogImport';
import { CatalogImportScreen } from './CatalogImportScreen';

const FILE = 'Item,,Fax,Pack\n\nDolo 650 Tab,,1,10s\nVelmora Cap,30049099,2,15s\n';

/**
 * Passes as a clean check: it has rows, no errors, and isn't imported yet.
 */
const CLEAN: CatalogImportResult = {
  imported: false,
  rowCount: 2,
  productsCreated: 2,
  packsCreated: 2,
  barcodesCreated: 0,
  manufacturersCreated: 0,
  errors: [],
};

const MANAGER = cashierWith('catalog.manage');

/**
 * The test's answers are spread last, so they can replace the empty history.
 */
async function openImport(answers: Answers = {}, user = MANAGER) {
  const pickText = jest.fn();
  const server = fakeServer({ 'GET /api/v1/catalog/imports': () => [], ...answers }, user);
  await renderInApp(
    <FilePickerContext value={{ pickText }}>
      <CatalogImportScreen />
    </FilePickerContext>,
    { server },
  );
  // The async act lets promises started by the press settle before the test goes on.
  const press = (name: string | RegExp) =>
    act(async () => void fireEvent.press(screen.getByRole('button', { name })));
  return {
    pickText,
    server,
    press,
    // The button says "Choose CSV" before there is a file and "Choose another" afterwards, so the
    // pattern takes both. The picker's answer must be queued before the press.
    async pick(text = FILE) {
      pickText.mockResolvedValueOnce({ name: 'stock.csv', text });
      await press(/^Choose (CSV|another)/);
      await screen.findByText('stock.csv');
    },
    say: (source: string) => fireEvent.changeText(screen.getByTestId('import-source'), source),
    sent: () => server.sent('POST /api/v1/catalog/imports'),
  };
}

it('is only for who manages the catalogue', async () => {
  // The history must not even be asked for, as a cashier gets the locked screen instead of the
  // part that loads it.
  const { server } = await openImport({}, CASHIER);
  expect(screen.getByText('Only catalog managers can import')).toBeVisible();
  expect(server.sent('GET /api/v1/catalog/imports')).toEqual([]);
});

it('takes each column from the file, from one value for every row, or works it out', async () => {
  const { press, pick, say, sent } = await openImport({ 'POST /api/v1/catalog/imports': () => CLEAN });
  await pick();
  expect(within(screen.getByTestId('import-file')).getByText('Not imported: Fax')).toBeVisible();

  await press('HSN code: Not in the file');
  // A column without a heading goes by its position.
  fireEvent.press(screen.getByText('Column 2'));
  // Dolo's cell in this column is empty, so the example comes from the next row.
  expect(screen.getByText('e.g. 30049099')).toBeVisible();
  await press('Schedule: Not in the file');
  fireEvent.press(screen.getByTestId('import-map-schedule-option-fixed'));
  await press(/^Schedule for every row/);
  fireEvent.press(screen.getByText('H1'));
  await press('Manufacturer: Not in the file');
  fireEvent.press(screen.getByTestId('import-map-manufacturer-option-fixed'));
  fireEvent.changeText(screen.getByLabelText('Manufacturer for every row'), 'Oshvira');

  // Pack was matched by its heading; taking that away leaves a required column without a source.
  await press('Pack (required): Pack');
  fireEvent.press(screen.getByTestId('import-map-pack_name-option-none'));
  await press('Check');
  expect(screen.getByTestId('import-problem')).toHaveTextContent(/Choose where Pack come from\.$/);
  await press('Pack (required): Not in the file');
  // Positions count from 0, so 3 is the fourth column, "Pack".
  fireEvent.press(screen.getByTestId('import-map-pack_name-option-from:3'));
  await press('Check');
  // The source is only asked for once the required columns are complete.
  expect(screen.getByTestId('import-problem')).toHaveTextContent(/Say where this list comes from/);
  expect(sent()).toEqual([]);

  say(' Sahyog ');
  await press('Check');
  // Base unit and units per pack aren't in the file but worked out: "Velmora Cap" in "15s" gives
  // Capsule and 15. The source has lost its outer spaces, and the last empty string stands for the
  // closing line break.
  expect(sent()[0]?.body).toEqual({
    fileName: 'stock.csv',
    csv: [
      'product_name,manufacturer,hsn_code,schedule,base_unit,pack_name,units_per_pack',
      'Dolo 650 Tab,Oshvira,,H1,Tablet,10s,10',
      'Velmora Cap,Oshvira,30049099,H1,Capsule,15s,15',
      '',
    ].join('\r\n'),
    sourceDescription: 'Sahyog',
    createManufacturers: false,
    fillBlanks: false,
    dryRun: true,
  });
});

it('imports only what was checked and found clean, and says at which line of the file something is wrong', async () => {
  const problems = [
    { line: 3, column: 'product_name', message: 'No such product.' },
    { line: 3, column: 'units_per_pack', message: 'Too many.' },
    { line: 0, message: 'Too long.' },
  ];
  let answer: CatalogImportResult = { ...CLEAN, errors: problems };
  // One answer serves both steps: a dry run comes back as not imported, the real run as imported.
  const { press, pick, say, sent } = await openImport({
    'POST /api/v1/catalog/imports': ({ body }) => ({
      ...answer,
      imported: !(body as CatalogImportRequest & { dryRun: boolean }).dryRun,
    }),
  });
  await pick();
  say('Sahyog');
  await press('Check');
  const preview = within(screen.getByTestId('import-preview'));
  // The name is called "Item", as in the file's heading; the units have no column there and go by
  // their own label.
  for (const text of ['3 problems to fix', 'Line 4 · Item', 'Line 4 · Units per pack', 'File']) {
    expect(preview.getByText(text)).toBeVisible();
  }
  expect(screen.getByRole('button', { name: 'Import' })).toBeDisabled();

  answer = CLEAN;
  await press('Check');
  expect(screen.getByText('2 rows · 2 products · 2 packs · 0 new manufacturers')).toBeVisible();
  say('Sahyog, J');
  expect(screen.queryByTestId('import-preview')).toBeNull();
  expect(screen.getByRole('button', { name: 'Import' })).toBeDisabled();
  // Typing the checked source again brings the result back, so the import needs no second check.
  say('Sahyog');
  await press('Import 2 products');
  expect(await screen.findByText('Imported 2 products')).toBeOnTheScreen();
  expect(sent().at(-1)?.headers).toHaveProperty('Idempotency-Key');
  // A list that has just been imported can't be sent again without a new check.
  expect(screen.getByRole('button', { name: 'Import' })).toBeDisabled();
});

it('keeps columns and answers when the corrected file is chosen, and none of them for another list', async () => {
  const problems = [{ line: 2, column: 'schedule', message: 'Schedule is required.' }];
  const { press, pick, say, sent } = await openImport({
    'POST /api/v1/catalog/imports': () => ({ ...CLEAN, errors: problems }),
  });
  await pick();
  say('Sahyog');
  await press('Manufacturer: Not in the file');
  fireEvent.press(screen.getByTestId('import-map-manufacturer-option-fixed'));
  fireEvent.changeText(screen.getByLabelText('Manufacturer for every row'), 'Oshvira');
  await press('Check');
  await press(/^For this line/);
  fireEvent.press(screen.getByTestId('import-answer-schedule-option-H1'));

  // The headings stay the same, which makes this a corrected version of the same list.
  await pick(FILE.replace('15s', "20's"));
  await press('Check');
  const lines = () => (sent().at(-1)?.body as CatalogImportRequest).csv.split('\r\n');
  // Dolo keeps its H1 and both rows their typed maker. Velmora was never answered for, so its
  // schedule stays empty.
  expect(lines().slice(1, 3)).toEqual([
    'Dolo 650 Tab,Oshvira,H1,Tablet,10s,10',
    "Velmora Cap,Oshvira,,Capsule,20's,20",
  ]);
  // With other headings it is another list: the maker comes from "Company" instead of the typed
  // value, and the schedule column is gone.
  await pick('Item,Company,Pack\nDolo 650 Tab,Zorvita,10s');
  await press('Check');
  expect(lines()[1]).toBe('Dolo 650 Tab,Zorvita,Tablet,10s,10');
});

it('keeps the file when a later pick fails or is given up, and says why it failed', async () => {
  const { pickText, press, pick } = await openImport();
  await pick();
  // Known codes have their own texts; anything else, such as the disk fault, gets the general one.
  const failures = [
    [{ code: 'too_large' }, 'The file is larger than 4 MB. Split it into smaller files.'],
    [{ code: 'not_text' }, "This isn't a text file. Save the supplier's Excel file as CSV first."],
    [{ code: 'unavailable' }, 'Opening files is not available on this device.'],
    [new Error('Disk fault'), 'The file could not be opened.'],
  ] as const;
  for (const [failure, text] of failures) {
    pickText.mockRejectedValueOnce(failure);
    await press('Choose another');
    expect(await screen.findByText(text)).toBeOnTheScreen();
  }
  pickText.mockResolvedValueOnce({ name: 'empty.csv', text: 'Item\n' });
  await press('Choose another');
  expect(await screen.findByText('The file needs a header row and at least one product.')).toBeOnTheScreen();

  // Null means that the user gave up picking, which clears the last error and keeps the file.
  pickText.mockResolvedValueOnce(null);
  await press('Choose another');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByText('stock.csv')).toBeVisible();
});

it('has workbooks read by the server, and a late one does not replace a file picked after it', async () => {
  // Holds back the server's reply until the test releases it.
  let answerSheet = (_answer: object) => {};
  const { pickText, press, pick, server } = await openImport({
    'POST /api/v1/imports/sheet': ({ body }) => {
      const { fileName } = body as { fileName: string };
      if (fileName === 'old.xls') throw refusal(422, { detail: "This workbook can't be read." });
      return new Promise((resolve) => (answerSheet = resolve));
    },
  });
  pickText.mockResolvedValueOnce({ name: 'old.xls', base64: 'AAAA' });
  await press(/^Choose CSV/);
  expect(await screen.findByText("This workbook can't be read.")).toBeOnTheScreen();
  expect(pickText.mock.lastCall[0].allowSheets).toBe(true);

  // An .xls file may arrive as text. It is sent as base64 of its UTF-8 bytes, which the Hindi word
  // would show to be wrong in another encoding.
  pickText.mockResolvedValueOnce({ name: 'web.xls', text: '<table>आशा' });
  await press(/^Choose CSV/);
  const page = server.requests.at(-1)?.body as { content: string };
  expect(Buffer.from(page.content, 'base64').toString()).toBe('<table>आशा');

  pickText.mockResolvedValueOnce({ name: 'stock.xlsx', base64: 'UEsD' });
  await press(/^Choose CSV/);
  expect(server.requests.at(-1)?.body).toEqual({ fileName: 'stock.xlsx', content: 'UEsD' });
  await pick();
  // This releases the reply for stock.xlsx, the last workbook asked for, after stock.csv was
  // picked.
  await act(async () => answerSheet({ csv: FILE }));
  expect(screen.getByText('stock.csv')).toBeVisible();
});
