/*
 * Takes a choice from the print dialog through printInvoice to the print module or the share
 * sheet, with a fake server and mocked native calls. The screen shows the outcome or the error as
 * text, and the tests wait for that text before they look at the mocks. Whether a receipt is
 * printed or shared depends on the stored device printer, which is removed before each test and
 * set again in the Bluetooth group.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { NativeModules, PermissionsAndroid, Share } from 'react-native';

import { InfoNote } from '@/components/feedback/InfoNote';
import { useAction } from '@/data/useAction';
import { useAuth } from '@/session/useAuth';
import { fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { setDevicePrinter } from './devicePrinter';
import { printInvoice, type PrintOutcome } from './printDocument';
import { PrintSizeDialog } from './PrintSizeDialog';

/**
 * An active receipt printer for 80 mm that isn't a default; each profile below changes only what
 * matters to its case.
 */
const printer = (id: string, change = {}) => ({
  id,
  name: `Printer ${id}`,
  kind: 'ThermalReceipt',
  paper: { widthMm: 80 },
  isDefault: false,
  isActive: true,
  ...change,
});

const INVOICE = '/api/v1/sales/invoices/i1/print';

/**
 * D and F are both default page printers, but only D belongs to branch-1. C has no paper, so its
 * width can't be told, and E is inactive.
 */
const pharmacy = () =>
  fakeServer({
    'GET /api/v1/printer-profiles?branchId=branch-1': () => [
      printer('A'),
      printer('B', { isDefault: true }),
      printer('C', { paper: null }),
      printer('D', { kind: 'PageDocument', isDefault: true, branchId: 'branch-1' }),
      printer('F', { kind: 'PageDocument', isDefault: true }),
      printer('E', { isActive: false }),
    ],
    // The receipt's text is its own request path, so the shared message shows which query the
    // choice led to.
    [`GET ${INVOICE}/text`]: ({ path }) => path,
    [`GET ${INVOICE}/html`]: () => 'page',
  });

const printModule = { printText: jest.fn(async () => {}), printHtml: jest.fn(async () => {}) };
const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'dismissedAction' });
const allow = jest.spyOn(PermissionsAndroid, 'request');

/** Forgets which invoice it prints when the dialog closes, as the counter does. */
function SoldInvoice() {
  const { api } = useAuth();
  const { run, error } = useAction();
  // The dialog dismisses before it calls onChoose, which sets this to null. The print still gets
  // 'i1', because the pressed row holds the onChoose of the render in which the invoice was known.
  const [invoiceId, setInvoiceId] = useState<string | null>('i1');
  const [outcome, setOutcome] = useState<PrintOutcome>();
  return (
    <>
      <PrintSizeDialog
        visible={invoiceId !== null}
        onDismiss={() => setInvoiceId(null)}
        onChoose={(choice) =>
          void run(async () => setOutcome(await printInvoice(api, invoiceId ?? '', choice, 'INV-7')))
        }
      />
      <InfoNote>{error?.message ?? outcome ?? 'not printed'}</InfoNote>
    </>
  );
}

async function choose(name: string | RegExp) {
  await renderInApp(<SoldInvoice />, { server: pharmacy() });
  // Saved printers appear only after the server has answered, so the button is waited for.
  const choice = await screen.findByRole('button', { name });
  await act(async () => fireEvent.press(choice));
}

beforeEach(async () => {
  // This clears the recorded calls but keeps mocked results, so the permission has to be granted
  // anew below, or a refusal from one test would reach the next.
  jest.clearAllMocks();
  NativeModules.ZorvPrint = printModule;
  allow.mockResolvedValue('granted');
  await setDevicePrinter(null);
});

test('the shop’s own printers come first, then the others, then the usual papers', async () => {
  await renderInApp(<SoldInvoice />, { server: pharmacy() });
  await screen.findByText('Printer A');
  // Picks out the titles in the order shown, whether they are of saved printers or of the usual
  // papers.
  const titles = screen.getAllByText(/^Printer|inch|A4/).map(({ props }) => props.children);
  expect(titles).toEqual([
    "Printer B (this shop's printer)",
    "Printer D (this shop's printer)",
    'Printer A',
    'Printer C',
    'Printer F',
    '2 inch receipt (58\u00a0mm)',
    '3 inch receipt (80\u00a0mm)',
    'Full page (A4)',
  ]);
});

// A saved printer is named to the server by its id, a usual paper by its characters a line: 2 inch
// becomes width 32.
test.each([
  [/Printer A/, '?printerProfileId=A'],
  [/2 inch/, '?width=32'],
])('a receipt for %s is shared while the device has no printer', async (name, query) => {
  await choose(name);
  expect(await screen.findByText('shared')).toBeVisible();
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ message: expect.stringContaining(query) }));
});

// D is a page printer, so choosing it does the same as choosing A4: the server's HTML goes to the
// print screen and no profile is named.
test.each([/Printer D/, /A4/])('%s takes the page to the print screen', async (name) => {
  await choose(name);
  expect(await screen.findByText('page')).toBeVisible();
  expect(printModule.printHtml).toHaveBeenCalledWith(expect.stringContaining('page'), 'INV-7');
});

describe('with a Bluetooth printer', () => {
  // Runs after the outer beforeEach, which has just removed the printer.
  beforeEach(() => setDevicePrinter({ address: '00:11', name: 'Counter' }));

  test('a receipt is printed and cut', async () => {
    await choose(/3 inch/);
    expect(await screen.findByText('printed')).toBeVisible();
    // The stored printer says nothing of either switch: cutting is then on, and the drawer stays
    // shut.
    const options = { cut: true, drawer: false };
    expect(printModule.printText).toHaveBeenCalledWith('00:11', expect.any(String), options);
  });

  // A code with a translation gives that text, another code falls back to the device's message,
  // and a failure with neither counts as unavailable.
  test.each([
    [{ code: 'bluetooth_off', message: 'BT_ADAPTER_OFF' }, 'Turn on Bluetooth to print.'],
    [{ code: 'paper_out', message: 'Out of paper' }, 'Out of paper'],
    [{}, "Printing isn't available on this device."],
  ])('the failure %j is told, and nothing is shared instead', async (failure, message) => {
    printModule.printText.mockRejectedValueOnce(failure);
    await choose(/3 inch/);
    expect(await screen.findByText(message)).toBeVisible();
    expect(share).not.toHaveBeenCalled();
  });

  test('nothing is printed before the user allows nearby devices', async () => {
    allow.mockResolvedValue('denied');
    await choose(/3 inch/);
    expect(await screen.findByText(/Allow Tarvelo to find/)).toBeVisible();
    // The permission is asked before the print module is called, so a refusal leaves the printer
    // untouched.
    expect(printModule.printText).not.toHaveBeenCalled();
  });
});
