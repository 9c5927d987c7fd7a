/*
 * Checks what the user is told when sending a prescription page fails. In every case the bill has
 * gone from 4 pages to 5, so the count alone can't tell whose page was added; the kind of failure
 * has to decide. Each case presses through the real dialog against a fake server.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import type { Capture, OcrDevice } from '@/devices/photos/useOcr';
import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { PrescriptionPhotos } from './PrescriptionPhotos';
import type { SalesInvoice } from '../invoices/salesInvoice';

const INVOICE = '/api/v1/sales/invoices/i1';

it.each([
  [
    'that is refused is not kept, though a colleague has just added one',
    () => refusal(400),
    /^Request failed/,
  ],
  [
    'whose answer got lost is kept once the bill has one more',
    () => new TypeError('No network'),
    'Prescription photo kept with the bill.',
  ],
  [
    'whose answer got lost is not kept when the further one is a colleague’s',
    (tries: number) => (tries === 1 ? new TypeError('No network') : refusal(422)),
    /^Can't reach the server/,
  ],
])('a page %s', async (_case, failure, said) => {
  // Counts the uploads, so that the third case can lose the first answer and refuse the second.
  let tries = 0;
  const invoice = { id: 'i1', status: 'Posted', prescriptionPhotos: 4 } as SalesInvoice;
  const server = fakeServer({
    [`POST ${INVOICE}/prescription-photos`]: () => {
      tries += 1;
      // No upload ever succeeds here. The second case still ends as kept, because both tries go
      // unanswered while the bill has one more page.
      throw failure(tries);
    },
    [`GET ${INVOICE}`]: () => ({ ...invoice, prescriptionPhotos: 5 }),
  });
  // Scanning and picking give the same image, so either button text leads to the same upload.
  const take = async () => ({ image: { base64: '/9j/4AAQ', mediaType: 'image/jpeg' } }) as Capture;
  const ocr: OcrDevice = {
    isAvailable: async () => ({ available: true, scanner: true, picker: true }),
    scan: take,
    pick: take,
  };
  await renderInApp(<PrescriptionPhotos invoice={invoice} onChange={() => {}} />, {
    server,
    devices: { ocr },
  });
  // The order matters: the confirm button stays disabled until the consent switch is on.
  fireEvent.press(await screen.findByTestId('prescription-add'));
  fireEvent(screen.getByRole('switch'), 'valueChange', true);
  await act(async () => void fireEvent.press(screen.getByText(/^(Take|Choose) photo/)));
  expect(await screen.findByText(said, BEHIND_DIALOGS)).toBeOnTheScreen();
});
