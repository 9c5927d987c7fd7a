/*
 * Drives the sheet as a cashier would, with a fake server and a fake camera, from the photo
 * through the reading to the lines handed to onAdd. openSheet builds a fresh server, device and
 * callbacks for each test, and a test replaces just the answers or device calls it is about. What
 * was sent is read back from the server, so the tests cover both what is shown and what leaves the
 * device. Photos go to the ocr route, or to read-image once the patient has agreed.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import type { OcrDevice } from '@/devices/photos/useOcr';
import { DeviceError } from '@/platform/DeviceError';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import type { PrescriptionReading, ReadingCandidate } from './prescriptionReading';
import { PrescriptionReadSheet } from './PrescriptionReadSheet';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
/**
 * The only scheduled product here; the test about pharmacists depends on it.
 */
const azee = testProduct({ id: 'azee', name: 'Azee 500', schedule: 'ScheduleH1' });
const azeeSyrup = testProduct({ id: 'azee-syrup', name: 'Azee Syrup' });

const candidate = ({ id, name, schedule }: typeof dolo): ReadingCandidate => ({
  productId: id,
  name,
  genericName: null,
  defaultPackName: 'Strip of 10',
  sellableUnits: 40,
  schedule,
  pharmacistConfirmationRequired: false,
});

/**
 * One line is settled and one needs a choice, and only the settled one has a draft, tied to it by
 * lineIndex 0. The second text is in Devanagari and has no confidence. The summary expected below
 * is made of these numbers: 2 texts, 1 matched, 1 ambiguous, 0 unmatched.
 */
const READING: PrescriptionReading = {
  ocrLines: [{ text: 'Dolo 650 1-0-1', confidence: 0.9 }, { text: 'एज़ी 500' }],
  lines: [
    {
      index: 0,
      status: 'matched',
      match: candidate(dolo),
      nameAsWritten: 'Dolo',
      quantity: { value: 20, unit: 'tablet' },
    },
    { index: 1, status: 'ambiguous', alternatives: [azee, azeeSyrup].map(candidate), nameAsWritten: 'Azee' },
  ],
  draftLines: [{ lineIndex: 0, productId: 'dolo', quantity: 2, quantityMode: 'Packs', packId: null }],
  matched: 1,
  ambiguous: 1,
  unmatched: 0,
  patientName: { value: 'Ravi Iyer', confidence: 'High' },
};

const PHOTO = { image: { base64: 'cGhvdG8=', mediaType: 'image/jpeg' } };
const AI = {
  imageAiEnabled: true,
  providerConfigured: true,
  providerReadsImages: true,
  provider: '',
};

/**
 * The async act lets promises that the press has set going settle, so the next line can look at
 * the outcome.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) =>
  act(async () => void fireEvent.press(target));

/** A counter whose device takes the photo that the test says. */
async function openSheet({ answers = {}, ocr = {} }: { answers?: Answers; ocr?: Partial<OcrDevice> } = {}) {
  // The test's own answers are spread last, so they replace a default for the same route.
  const server = fakeServer({
    'POST /api/v1/prescriptions/ocr': () => READING,
    ...Object.fromEntries(
      [dolo, azee, azeeSyrup].map((product) => [`GET /api/v1/catalog/products/${product.id}`, () => product]),
    ),
    ...answers,
  });
  const device: OcrDevice = {
    isAvailable: async () => ({ available: true, scanner: true, picker: true }),
    scan: async () => PHOTO,
    pick: async () => PHOTO,
    ...ocr,
  };
  const onAdd = jest.fn();
  const onPrefill = jest.fn();
  // Keeps the sheet mounted and only switches visible, so closing and reopening shows what the
  // sheet itself resets.
  function Counter() {
    const [isOpen, setIsOpen] = useState(true);
    return (
      <>
        <Text onPress={() => setIsOpen(true)}>Open</Text>
        <PrescriptionReadSheet
          visible={isOpen}
          onDismiss={() => setIsOpen(false)}
          onAdd={onAdd}
          onPrefill={onPrefill}
          canConfirmScheduled={false}
        />
      </>
    );
  }
  await renderInApp(Counter, { server, devices: { ocr: device } });
  // Waits until scanning is on offer; the device tells asynchronously whether it is available.
  await screen.findByTestId('rx-read-scan');
  return { server, onAdd, onPrefill };
}

test('a scanned prescription is checked line by line before it goes on the bill', async () => {
  const { server, onAdd, onPrefill } = await openSheet();
  await press(screen.getByText('Scan prescription'));
  expect(server.sent('POST /api/v1/prescriptions/ocr')[0]?.body).toEqual({
    branchId: 'branch-1',
    image: 'cGhvdG8=',
    mediaType: 'image/jpeg',
  });
  expect(screen.getByTestId('rx-read-summary')).toHaveTextContent(
    'Read by your Tarvelo server · 2 lines of text (with Devanagari) · 1 matched · 1 to choose · 0 not in catalog',
  );
  expect(screen.getByTestId('rx-read-low')).toBeOnTheScreen();

  await press(screen.getByRole('button', { name: 'Use details' }));
  // The reading holds no other detail than the name, so nothing else is passed on. The button goes
  // once it is used.
  expect(onPrefill).toHaveBeenCalledWith({ patientName: 'Ravi Iyer' });
  expect(screen.queryByRole('button', { name: 'Use details' })).toBeNull();

  // Even a matched line with a draft starts unticked: nothing reaches the bill until someone has
  // checked it.
  expect(screen.getByTestId('rx-line-0-include')).not.toBeChecked();
  expect(screen.getByRole('button', { name: 'Add to bill' })).toBeDisabled();
  await press(screen.getByTestId('rx-line-0-include'));
  await press(screen.getByRole('button', { name: 'Add 1 line' }));
  // One call with a list of one line. The quantity is the draft's 2 packs, not the 20 tablets as
  // written, and the draft's null packId has become the product's own strip. The product is the
  // full one from the catalog, not the candidate.
  expect(onAdd.mock.calls).toEqual([
    [[{ product: dolo, mode: 'pack', packId: 'dolo-strip', quantity: '2', source: 'Prescription' }]],
  ]);
});

test('a product that fails to open can be chosen again; only a pharmacist may add a scheduled one', async () => {
  // Read at each request, so the same route fails first and answers once this is switched off.
  let isBroken = true;
  await openSheet({
    answers: {
      'GET /api/v1/catalog/products/azee': () => {
        if (isBroken) throw refusal(500, { detail: 'The catalog is busy.' });
        return azee;
      },
    },
  });
  await press(screen.getByText('Scan prescription'));
  const line = within(screen.getByTestId('rx-line-1'));
  await press(line.getByTestId('rx-line-1-choice-azee'));
  expect(line.getByText("Couldn't open that product: The catalog is busy.")).toBeOnTheScreen();

  isBroken = false;
  await press(line.getByTestId('rx-line-1-choice-azee'));
  expect(line.getByText('Chosen')).toBeOnTheScreen();
  // The candidate itself asks for no confirmation, yet the scheduled product can't be ticked,
  // because the sheet was opened with canConfirmScheduled false.
  expect(line.getByText(/Only a pharmacist can add this line from a prescription read/)).toBeOnTheScreen();
  expect(line.getByTestId('rx-line-1-include')).toBeDisabled();
});

test('a refused camera leaves the photo that was taken before', async () => {
  const { server } = await openSheet({
    ocr: { scan: () => Promise.reject(new DeviceError('camera_denied', 'No camera.')) },
  });
  await press(screen.getByText('Scan prescription'));
  expect(screen.getByText(/^Allow the camera to photograph the prescription/)).toBeOnTheScreen();
  await press(screen.getByText('Choose photo'));
  // Exactly one: the refused scan sent nothing, and the chosen photo was still read.
  expect(server.sent('POST /api/v1/prescriptions/ocr')).toHaveLength(1);
});

// A pattern checks only how the text begins, a plain string all of it. The first two rows expect
// the app's own words, the third the server's detail with advice added, and the last, whose code
// has no special text, the detail alone.
test.each([
  [413, {}, /^This photo is too large to send/],
  [422, { code: 'prescription.no_text' }, /^No text was found in this photo/],
  [
    503,
    { code: 'prescription.ai_unavailable', detail: 'The AI is away.' },
    'The AI is away. Scan it without AI instead.',
  ],
  [422, { code: 'prescription.other', detail: 'Out of ink.' }, 'Out of ink.'],
])('a photo that was not read (%i %j) is told', async (status, problem, told) => {
  await openSheet({
    answers: {
      'POST /api/v1/prescriptions/ocr': () => {
        throw refusal(status, problem);
      },
    },
  });
  await press(screen.getByText('Scan prescription'));
  expect(screen.getByText(told)).toBeOnTheScreen();
  // A failed reading must not be a dead end: this leads back to the first step.
  await press(screen.getByText('Start again'));
  expect(screen.getByText('Scan prescription')).toBeOnTheScreen();
});

test('a photo goes to the AI provider only for a patient who agreed, and each time anew', async () => {
  const { server } = await openSheet({
    answers: {
      'GET /api/v1/prescriptions/settings': () => AI,
      'POST /api/v1/prescriptions/read-image': () => ({ ...READING, input: 'Image' }),
    },
  });
  // Has to be awaited, as the button depends on the settings that the server answers with.
  const send = await screen.findByRole('button', { name: 'Send photo to AI' });
  expect(screen.getByText(/^The photo itself is sent to the AI provider/)).toBeOnTheScreen();
  expect(send).toBeDisabled();
  await press(screen.getByTestId('rx-read-photo-consent'));
  await press(send);
  // This route takes the photo as imageBase64, where the ocr route calls it image, and the consent
  // travels with it.
  expect(server.sent('POST /api/v1/prescriptions/read-image')[0]?.body).toEqual({
    branchId: 'branch-1',
    mediaType: 'image/jpeg',
    imageBase64: 'cGhvdG8=',
    patientConsent: true,
  });
  // The answer does contain ocrLines, but for a reading with input Image they aren't shown.
  expect(screen.queryByText('Text read from the photo')).toBeNull();

  await press(screen.getByText('Cancel'));
  await press(screen.getByText('Open'));
  // Consent holds for one opening of the sheet; a tick that survived would cover the next
  // patient's photo too.
  expect(await screen.findByTestId('rx-read-photo-consent')).not.toBeChecked();
});

test('a photo that comes back after the sheet was closed is not sent', async () => {
  // Stands in until scan is called, which puts the promise's resolve here; the test then decides
  // when the photo arrives.
  let comeBack: (photo: typeof PHOTO) => void = () => {};
  const { server } = await openSheet({
    ocr: { scan: () => new Promise((resolve) => (comeBack = resolve)) },
  });
  await press(screen.getByText('Scan prescription'));
  await press(screen.getByText('Close'));
  // Inside act, so that whatever the closed sheet does with the late photo has happened before the
  // requests are counted.
  await act(async () => comeBack(PHOTO));
  expect(server.sent('POST /api/v1/prescriptions/')).toEqual([]);
});
