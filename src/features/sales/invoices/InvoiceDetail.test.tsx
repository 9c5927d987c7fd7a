/*
 * Tests the page of a bill, and the texts on it, against a fake server whose data can change while
 * the page is open. `openPage` renders the page and hands back `kept`; replacing `kept.invoice`
 * plays a change by a colleague, which the page learns of only when it loads the bill again. The
 * tests then act on the outdated page and check what it shows as well as which requests were sent.
 * `keepPhoto` is used both to test photos and as a plain way to trigger a new load.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { todayIst } from '@/format/dates';
import { breakable } from '@/format/lineBreaks';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { invoiceWith } from '@/testing/invoice';
import { renderInApp } from '@/testing/renderInApp';

import { InvoiceDetailScreen } from './InvoiceDetail';
import { lineText, paymentText, withoutTitle } from './invoiceTexts';
import type { InvoiceLine, SalesInvoice } from './salesInvoice';

/**
 * Waits for the button, as a load that is still running may have to bring it first. The async
 * `act` lets settled promises and their state updates through before the test goes on.
 */
const press = async (target: string | RegExp) => {
  const button = await screen.findByRole('button', { name: target });
  await act(async () => void fireEvent.press(button));
};

/** The page of a bill of today that changes on the server as the test says. */
async function openPage(start: Partial<SalesInvoice> = {}, answers: Answers = {}) {
  // The bill sits inside an object so that the handler below reads the present one at each
  // request. It is dated today because a bill can be cancelled only on its own day; `start` comes
  // last and can override even that.
  const kept = { invoice: invoiceWith({ invoiceDate: todayIst(), ...start }) };
  const server = fakeServer(
    { 'GET /api/v1/sales/invoices/i1': () => kept.invoice, ...answers },
    cashierWith('sales.cancel', 'returns.create'),
  );
  const ocr = {
    isAvailable: async () => ({ available: true }),
    scan: jest.fn(),
    pick: async () => ({ image: { base64: 'cGhvdG8=' } }),
  };
  await renderInApp(InvoiceDetailScreen, { server, params: { id: 'i1' }, devices: { ocr } });
  // Only a loaded bill has a total, so each test starts with the page filled.
  await screen.findByTestId('invoice-payable');
  return { server, kept };
}

// The title goes with or without a dot, in small letters and in Devanagari. "Drupad" stays whole
// although it begins with the same two letters, and a missing doctor becomes a dash.
it.each([
  ['Dr. Anagha Sohoni', 'Anagha Sohoni'],
  ['dr Attar', 'Attar'],
  ['डॉ. सोहोनी', 'सोहोनी'],
  ['Drupad Rane', 'Drupad Rane'],
  [null, '—'],
])('the doctor %p is written %p behind the title', (typed, written) => {
  expect(withoutTitle(typed)).toBe(written);
});

it('describes lines and payments with all that they have, and no more', () => {
  const line = invoiceWith().lines[0] as InvoiceLine;
  // The texts hold non-breaking spaces; turning them into plain ones lets the expected strings be
  // typed normally.
  const plain = (text: string) => text.replaceAll('\u00a0', ' ');
  expect(plain(lineText({ ...line, quantity: 1.5, discount: 2 }))).toBe(
    '1.5 Strip of 10 × ₹21.00 · Batch AX1 · Exp 08/27 · −₹2.00 · GST 5%',
  );
  // The two calls below complement each other: change without a reference, then a reference
  // without change. A change of 0 is left out of the text.
  const cash = { kind: 'Cash', methodName: 'Cash', amount: 21, reference: null };
  expect(paymentText({ ...cash, change: 4 })).toBe('Cash ₹21.00 · change ₹4.00');
  expect(paymentText({ ...cash, reference: '4411', change: 0 })).toBe('Cash ₹21.00 (4411)');
});

it('shows a cancelled bill as cancelled also when the answer to the cancelling was lost', async () => {
  const { kept } = await openPage(
    {},
    {
      'POST /api/v1/sales/invoices/i1/cancel': () => {
        // The cancelling takes effect and is refused all the same, as happens to a repeated
        // request whose first answer was lost. The page has to find out from the bill itself that
        // it is cancelled.
        kept.invoice = invoiceWith({ status: 'Cancelled', cancelReason: 'Wrong medicine' });
        throw refusal(422, { code: 'sales.already_cancelled', detail: 'Invoice SI/1 is already cancelled.' });
      },
    },
  );
  await press('Cancel invoice');
  // The page's own button has the same name. A single match is found because the page behind an
  // open dialog is hidden from the queries.
  const confirm = screen.getByRole('button', { name: 'Cancel invoice' });
  // A reason made of blanks only doesn't count, so the confirm button stays disabled.
  fireEvent.changeText(screen.getByLabelText('Reason'), ' ');
  expect(confirm).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText('Reason'), 'Wrong medicine');
  await act(async () => void fireEvent.press(confirm));

  expect(await screen.findByText('Cancelled: Wrong medicine', BEHIND_DIALOGS)).toBeOnTheScreen();
  // Without `BEHIND_DIALOGS` this could pass merely because a dialog still covers the page.
  expect(screen.queryByTestId('invoice-cancel', BEHIND_DIALOGS)).toBeNull();
  expect(screen.queryByTestId('invoice-return', BEHIND_DIALOGS)).toBeNull();
});

it('asks again with what is still due when a colleague has taken goods back, and keeps the reason', async () => {
  const [line] = invoiceWith().lines as [InvoiceLine];
  const { kept, server } = await openPage(
    {},
    { 'POST /api/v1/sales/invoices/i1/prescription-photos': () => null },
  );
  await press('Cancel invoice');
  expect(screen.getByText(/Refund the customer yourself/)).toBeOnTheScreen();
  fireEvent.changeText(screen.getByLabelText('Reason'), 'Wrong medicine');
  // Half of the strip comes back while the dialog is open: 5 of 10 units, which leaves ₹10.50 to
  // refund. The page still holds the earlier bill.
  kept.invoice = { ...kept.invoice, lines: [{ ...line, returnedUnits: 5 }], dueOnCancelling: 10.5 };
  // This confirms in the dialog, yet nothing is cancelled: the bill is loaded first, and as the
  // sum has changed, the question is put again with the new one.
  await press('Cancel invoice');
  expect(screen.getByText(/Still to give back: ₹10\.50\./)).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/sales/invoices/i1/cancel')).toHaveLength(0);
  await press('Keep');
  await press('Cancel invoice');
  expect(screen.getByLabelText('Reason')).toHaveDisplayValue('Wrong medicine');
  await press('Keep');

  // Now all 10 units are back. Once the bill is loaded again there is nothing left to cancel,
  // unlike the case further down where ₹40.00 for the delivery is still due.
  kept.invoice = { ...kept.invoice, lines: [{ ...line, returnedUnits: 10 }] };
  await keepPhoto();
  expect(screen.queryByTestId('invoice-cancel')).toBeNull();
});

it('tells nobody to give the money back for a bill that a colleague has just cancelled', async () => {
  const { kept, server } = await openPage();
  await press('Cancel invoice');
  fireEvent.changeText(screen.getByLabelText('Reason'), 'Wrong medicine');
  // Only the status changes, so the load before sending is what reveals it. No request to cancel
  // goes out, and no refund is asked for.
  kept.invoice = { ...kept.invoice, status: 'Cancelled' };
  await press('Cancel invoice');
  expect(screen.getByText('Someone else has already done this.')).toBeOnTheScreen();
  expect(screen.queryByText(/Refund the customer yourself/)).toBeNull();
  expect(screen.queryByRole('button', { name: 'Cancel invoice' })).toBeNull();
  expect(server.sent('POST /api/v1/sales/invoices/i1/cancel')).toHaveLength(0);
});

// In the second case every line is returned in full, so only the delivery charge of 40 remains. It
// must get its own message and not the one for goods that are partly back.
it.each<[string, Partial<SalesInvoice>, RegExp]>([
  ['on credit', { creditAmount: 16, dueOnCancelling: 5 }, /credit is reversed. Still to give back: ₹5\.00/],
  [
    'of which only the delivery is left',
    {
      lines: invoiceWith().lines.map((line) => ({ ...line, returnedUnits: line.baseUnits })),
      deliveryCharge: 40,
      dueOnCancelling: 40,
    },
    /^All the goods have come back already.* ₹40\.00/,
  ],
])('names what is due before it cancels a bill %s', async (_case, invoice, question) => {
  await openPage(invoice);
  await press('Cancel invoice');
  expect(screen.getByText(question)).toBeOnTheScreen();
});

it('shows the second credit note as soon as more has come back', async () => {
  const note = (id: string) => ({
    id,
    number: `CN/${id}`,
    invoiceNumber: 'SI/1',
    returnDate: '2026-03-10',
    refund: 11,
    reason: 'Moody',
  });
  const notes = [note('1')];
  const [line] = invoiceWith().lines as [InvoiceLine];
  const { kept } = await openPage(
    { lines: [{ ...line, returnedUnits: 5 }], prescriptionPhotos: 1 },
    {
      'GET /api/v1/sales/returns': () => ({ items: notes, page: 1, totalCount: notes.length }),
      'POST /api/v1/sales/invoices/i1/prescription-photos': () => null,
    },
  );
  expect(await screen.findByText(breakable('CN/1'))).toBeOnTheScreen();
  expect(screen.getByText('Moody')).toBeOnTheScreen();

  // The handler reads `notes` at each request, so changing the array in place is enough for the
  // next load to bring the new note, with the latest first.
  notes.unshift(note('2'));
  // `invoiceWith` starts from the defaults again, so today's date has to be given once more.
  kept.invoice = invoiceWith({ invoiceDate: todayIst(), lines: [{ ...line, returnedUnits: 10 }] });
  await keepPhoto();
  expect(await screen.findByText(breakable('CN/2'))).toBeOnTheScreen();
  expect(screen.queryByTestId('invoice-return')).toBeNull();
});

/** Anything that loads the bill again. */
async function keepPhoto() {
  await press('Add prescription photo');
  // The switch is the patient's consent, which is sent along with the photo as `patientConsent`.
  await act(async () => void fireEvent.press(screen.getByRole('switch')));
  await press('Choose photo');
}

it('knows a photo that was kept though no answer came: another one would be a further page', async () => {
  const { kept } = await openPage(
    {},
    {
      'POST /api/v1/sales/invoices/i1/prescription-photos': () => {
        // The photo is stored before the connection breaks, so the page can tell the success only
        // from the count on the bill it loads afterwards.
        kept.invoice = { ...kept.invoice, prescriptionPhotos: 1 };
        throw new TypeError('Network request failed');
      },
    },
  );
  await keepPhoto();
  expect(await screen.findByText('Prescription photo kept with the bill.')).toBeOnTheScreen();
  expect(await screen.findByText('Page 1')).toBeOnTheScreen();
});

it('loads the bill again when keeping a photo failed', async () => {
  const { server } = await openPage(
    {},
    {
      'POST /api/v1/sales/invoices/i1/prescription-photos': ({ body }) => {
        expect(body).toEqual({ mediaType: 'image/jpeg', imageBase64: 'cGhvdG8=', patientConsent: true });
        throw refusal(503);
      },
    },
  );
  // Opening the page has loaded the bill already, so the check below compares with this count
  // instead of a fixed number.
  const loads = server.sent('GET /api/v1/sales/invoices/i1').length;
  await keepPhoto();
  expect(server.sent('GET /api/v1/sales/invoices/i1').length).toBeGreaterThan(loads);
  // The consent stands for the next try, and is asked for anew after that.
  expect(screen.getByRole('switch')).toBeChecked();
  await press('Cancel');
  await press('Add prescription photo');
  expect(screen.getByRole('switch')).not.toBeChecked();
});

it('sends a bill to the door only with an amount that is one', async () => {
  const { server } = await openPage(
    { customerAddress: '4 Paud Road' },
    { 'POST /api/v1/sales/deliveries': () => ({ invoiceNumber: 'SI/1' }) },
  );
  await press('Home delivery');
  // With its comma this isn't read as a decimal, so `deliveryRequest` gives null and nothing is
  // sent.
  fireEvent.changeText(screen.getByTestId('delivery-collectAmount'), '1,000');
  await press('Send for delivery');
  expect(screen.getByText("Cash to collect at the door isn't valid.")).toBeOnTheScreen();
  expect(server.sent('POST /api/v1/sales/deliveries')).toHaveLength(0);

  // An empty amount, by contrast, is valid and counts as 0. The empty phone and deliverer are sent
  // as null.
  fireEvent.changeText(screen.getByTestId('delivery-collectAmount'), '');
  await press('Send for delivery');
  expect(server.sent('POST /api/v1/sales/deliveries')[0]?.body).toEqual({
    invoiceId: 'i1',
    address: '4 Paud Road',
    phone: null,
    deliveredBy: null,
    collectAmount: 0,
    notes: null,
  });
  expect(await screen.findByText('Bill SI/1 is set for delivery')).toBeOnTheScreen();
});

// The first bill is recognised by its number among the deliveries under way. The second has no
// delivery but also no goods left to bring. In both cases the button is there, and pressing it
// shows the reason in place of the form.
it.each([
  ['is on its way already', {}, [{ invoiceNumber: 'SI/1' }], /^Invoice SI\/1 is already set for delivery/],
  [
    'came back whole',
    { lines: invoiceWith().lines.map((line) => ({ ...line, returnedUnits: line.baseUnits })) },
    [],
    /^All goods of invoice SI\/1 have come back/,
  ],
])('sends no bill to the door that %s', async (_case, invoice, deliveries, reason) => {
  await openPage(invoice, { 'GET /api/v1/sales/deliveries': () => deliveries });
  await press('Home delivery');
  expect(await screen.findByText(reason)).toBeOnTheScreen();
  expect(screen.queryByText('Send for delivery')).toBeNull();
});
