/*
 * Drives an import screen from the file picker to the text to be sent, with a mocked picker and a
 * fake server. Each test opens its own screen through `openImport`, queues what the picker gives,
 * then presses buttons by their accessible names. A pick is answered asynchronously, so the tests
 * wait for the card or the error before they go on.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { ProductImport } from '@/testing/ProductImport';
import { renderInApp } from '@/testing/renderInApp';

import { FilePickerContext } from '../files/useFilePicker';

const FILE = 'Item,,Fax,Pack\n\nDolo 650,,1,10s\nCrocin,3004,2,15s\n';

async function openImport({ withSheets = false, answers = {} as Answers } = {}) {
  const pickText = jest.fn();
  const server = fakeServer(answers);
  await renderInApp(
    <FilePickerContext value={{ pickText }}>
      <ProductImport withSheets={withSheets} />
    </FilePickerContext>,
    { server },
  );
  const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
  return { pickText, server, press };
}

it('maps a file to the import: by itself where it can, else as the user says', async () => {
  const { pickText, press } = await openImport();
  pickText.mockResolvedValue({ name: 'stock.csv', text: FILE });
  press('Choose file');

  const card = within(await screen.findByTestId('import-file'));
  card.getByText('2 rows');
  card.getByText('Not imported: Fax, Pack');
  screen.getByText('e.g. Dolo 650');
  // Name was matched to Item by itself; HSN and Schedule are required and still have no source.
  expect(screen.getAllByText('Choose a column, or a value for every row')).toHaveLength(2);

  press('HSN (required): Not in the file');
  fireEvent.press(screen.getByText('Column 2'));
  screen.getByText('e.g. 3004');

  press('Schedule (required): Not in the file');
  fireEvent.press(screen.getByTestId('import-map-schedule-option-fixed'));
  screen.getByText('Choose a value');
  press(/^Schedule for every row/);
  fireEvent.press(screen.getByText('H1'));

  expect(screen.queryByText(/^Choose a (column|value)/)).toBeNull();
  // The blank HSN of Dolo 650 stays blank, while H1 reaches both rows. The matcher collapses white
  // space, so line breaks are matched as spaces.
  expect(screen.getByTestId('sent')).toHaveTextContent(/^name,hsn,schedule Dolo 650,,H1 Crocin,3004,H1$/);
});

it('takes a typed value for every row, and offers to derive one', async () => {
  const { pickText, press } = await openImport();
  pickText.mockResolvedValue({ name: 'stock.csv', text: FILE });
  press('Choose file');
  await screen.findByTestId('import-file');

  press('HSN (required): Not in the file');
  fireEvent.press(screen.getByText('Same for every row'));
  screen.getByText('Enter a value');
  fireEvent.changeText(screen.getByLabelText('HSN for every row'), '3004');
  expect(screen.queryByText('Enter a value')).toBeNull();

  press('Units: Not in the file');
  fireEvent.press(screen.getByText('Work out from the pack'));
  // The derived column goes out with its header and empty cells.
  expect(screen.getByTestId('sent')).toHaveTextContent(/^name,hsn,units Dolo 650,3004, Crocin,3004,$/);
});

it("shows problems at the user's own lines and under the file's own column names", async () => {
  const { pickText, press } = await openImport();
  pickText.mockResolvedValue({ name: 'stock.csv', text: FILE });
  press('Choose file');

  const problems = within(await screen.findByTestId('import-errors'));
  problems.getByText('Line 4 · Item');
  problems.getByText('Line 99 · Units');
  problems.getByText('File');
  expect(problems.getByTestId('import-error-2')).toHaveTextContent('Nothing was saved.');
});

it('keeps the file when a later pick fails or is given up, and says why it failed', async () => {
  const { pickText, press } = await openImport();
  pickText.mockResolvedValueOnce({ name: 'stock.csv', text: FILE });
  press('Choose file');
  await screen.findByText('stock.csv');

  const failures = [
    [{ code: 'too_large' }, 'The file is larger than 4 MB. Split it into smaller files.'],
    [{ code: 'not_text' }, "This isn't a text file. Save the Excel file as CSV first."],
    [{ code: 'unavailable' }, 'Opening files is not available on this device.'],
    [new Error('Disk fault'), 'The file could not be opened.'],
  ] as const;
  // "Choose another" sits on the file card, so each further press also shows that the failure
  // before it left the file in place.
  for (const [failure, text] of failures) {
    pickText.mockRejectedValueOnce(failure);
    press('Choose another');
    await screen.findByText(text);
  }
  pickText.mockResolvedValueOnce({ name: 'empty.csv', text: 'Item\n' });
  press('Choose another');
  await screen.findByText('The file needs a header and a row.');

  pickText.mockResolvedValueOnce(null);
  press('Choose another');
  // The earlier error is cleared as the pick begins, before the picker answers; the flush below
  // then lets the null arrive, which must leave the file alone.
  expect(screen.queryByRole('alert')).toBeNull();
  await act(async () => {});
  screen.getByText('stock.csv');
});

it('has workbooks read by the server, and a late one does not replace a file picked after it', async () => {
  // Holds the resolver of the open workbook request, so that the test decides when the server
  // answers.
  let answerSheet = (_answer: object) => {};
  const { pickText, press, server } = await openImport({
    withSheets: true,
    answers: {
      'POST /api/v1/imports/sheet': ({ body }) => {
        const { fileName } = body as { fileName: string };
        if (fileName === 'old.xls') throw refusal(422, { detail: "This workbook can't be read." });
        return new Promise((resolve) => (answerSheet = resolve));
      },
    },
  });

  pickText.mockResolvedValueOnce({ name: 'old.xls', base64: 'AAAA' });
  press('Choose file');
  await screen.findByText("This workbook can't be read.");
  expect(pickText.mock.lastCall[0].allowSheets).toBe(true);

  pickText.mockResolvedValueOnce({ name: 'stock.xlsx', base64: 'UEsD' });
  press('Choose file');
  await act(async () => {});
  expect(server.requests.at(-1)?.body).toEqual({ fileName: 'stock.xlsx', content: 'UEsD' });

  // This third pick is answered while the second, stock.xlsx, still waits. When that answer comes,
  // 2 is below 3 and it is dropped; if it were taken, the card would be named stock.xlsx.
  pickText.mockResolvedValueOnce({ name: 'stock.csv', text: FILE });
  press('Choose file');
  await screen.findByText('stock.csv');
  await act(async () => answerSheet({ csv: FILE }));
  screen.getByText('stock.csv');
});
