/*
 * Plays the import of a rate sheet against a fake server, from choosing the file to the moment
 * when the import could be confirmed. The file picker is replaced through its context and hands
 * over a fixed text.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { FilePickerContext } from '@/devices/files/filePicker';
import { todayIst } from '@/format/dates';
import type { ScreenProps } from '@/navigation/routes';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { HsnImportScreen } from './HsnImportScreen';
import type { HsnImportResult } from './rateSheet';

/**
 * The headings differ from the names that are sent, so the test also depends on the columns being
 * mapped automatically.
 */
const FILE = 'HSN,Description,Tax rate,w.e.f.\n30049099,Other medicaments,5%,22/9/2025\n';

/**
 * A check without errors that found one new rate; this is what makes the import available.
 */
const CLEAN: HsnImportResult = {
  imported: false,
  rowCount: 1,
  hsnCodesCreated: 1,
  rulesCreated: 1,
  rowsUnchanged: 0,
  errors: [],
};

function ImportWithFile(props: ScreenProps<'HsnImport'>) {
  return (
    <FilePickerContext value={{ pickText: async () => ({ name: 'rates.csv', text: FILE }) }}>
      <HsnImportScreen {...props} />
    </FilePickerContext>
  );
}

/**
 * The async act lets the work started by a press settle before the test goes on.
 */
const press = (name: string) => act(async () => void fireEvent.press(screen.getByRole('button', { name })));
const type = (field: string, text: string) =>
  act(async () => void fireEvent.changeText(screen.getByTestId(`hsn-import-${field}`), text));

it('sends a rate sheet once it is said where its rates come from and who verified them', async () => {
  // Without this permission the locked screen would appear instead of the import.
  const server = fakeServer(
    { 'POST /api/v1/tax/hsn/imports': () => CLEAN },
    { ...CASHIER, orgWidePermissions: ['settings.manage'] },
  );
  await renderInApp(ImportWithFile, { server });
  const sent = () => server.sent('POST /api/v1/tax/hsn/imports');
  await press('Choose CSV file');
  await screen.findByText('rates.csv');
  // The blanks around the text must be gone from the request.
  await type('source', ' Notification 9/2025 ');
  await press('Check');
  expect(screen.getByText(/^Say where the rates come from and who verified them/)).toBeVisible();
  await type('verified-by', 'CA Kelkar');
  await type('verified-on', '2199-01-01');
  await press('Check');
  expect(screen.getByText(/^Enter the date the rates were verified/)).toBeVisible();
  // Both refusals happen before anything reaches the server.
  expect(sent()).toHaveLength(0);

  await type('verified-on', todayIst());
  await press('Check');
  // The sheet is written anew with its own headings and line ends, while the rate and the date
  // keep their typed form.
  expect(sent()[0]?.body).toMatchObject({
    fileName: 'rates.csv',
    csv: 'hsn_code,description,gst_rate,effective_from\r\n30049099,Other medicaments,5%,22/9/2025\r\n',
    sourceDescription: 'Notification 9/2025',
    verifiedBy: 'CA Kelkar',
    verifiedOn: todayIst(),
  });
  expect(screen.getByRole('button', { name: 'Import 1 rate' })).toBeEnabled();
});
