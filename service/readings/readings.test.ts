/*
 * Runs the reading of barcodes, speech, labels and prescriptions through requests to a test
 * pharmacy. The tests share one pharmacy, opened before the first and closed after the last.
 * Speech, labels and prescriptions are put in a queue with putReading, and a request uses one up;
 * that is why the refusals for an empty queue are checked before anything is put there.
 */
import { barcodePicture } from '../catalog/barcodePictures';
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

/**
 * Gives back the body alone, so a refusal is recognised by its code and not by the HTTP status.
 */
const send = async (path: string, body: object) =>
  (await pharmacy.ask('POST', path, { as: 'cashier', branch: 'kothrud', body })).body;

/**
 * Just four bytes: enough to be accepted as an image, with no barcode to find. Where words are
 * read, they come from putReading.
 */
const PHOTO = { image: Buffer.from('ffd8ffe0', 'hex').toString('base64'), mediaType: 'image/jpeg' };

it('finds the product of a barcode in a photo', async () => {
  const product = pharmacy.state.products.find(({ name }) => name === SHOWCASE.everyday);
  const code = product?.barcodes[0]?.code ?? '';
  const image = (await barcodePicture(code)).toString('base64');
  const { results } = await send('/catalog/barcodes/decode', { image });
  expect(results).toEqual([{ value: code, format: 'EAN13' }]);
  const found = await pharmacy.ask('GET', `/catalog/barcodes/${code}`, { as: 'cashier', branch: 'kothrud' });
  expect(found.body).toEqual({ productId: product?.id, productName: SHOWCASE.everyday });

  // A picture without a barcode is a normal, empty result; data that isn't accepted as a picture
  // is refused.
  expect(await send('/catalog/barcodes/decode', PHOTO)).toEqual({ results: [] });
  expect((await send('/catalog/barcodes/decode', { image: 'aGVsbG8=' })).code).toBe('barcode.image_invalid');
});

it('hears and reads only what it was told', async () => {
  const recording = { language: 'hi', audio: { base64: 'GkXfo59C'.repeat(1000) }, context: 'products' };
  expect((await send('/voice/transcribe', recording)).code).toBe('voice.unavailable');
  await pharmacy.putReading('speech', 'पैरासिटामोल ६५०');
  expect(await send('/voice/transcribe', recording)).toEqual({ text: 'पैरासिटामोल ६५०' });

  expect((await send('/catalog/labels/read', PHOTO)).code).toBe('server_error');
  await pharmacy.putReading('label', 'Paracetamol 650 mg');
  expect(await send('/catalog/labels/read', PHOTO)).toMatchObject({
    status: 'Matched',
    match: { name: SHOWCASE.everyday },
  });
});

it('drafts the bill of a prescription from the catalog', async () => {
  const ask = () => send('/prescriptions/ocr', { branchId: 'kothrud', ...PHOTO });
  expect((await ask()).code).toBe('prescription.ocr_unavailable');

  const medicines = [
    'Tab Paracetamol 650 mg 1-0-1 x 5 days',
    'Tab Ibuprofen 400 mg 1-1-1 x 4 days',
    'Tab Telmisartan OD',
    'Tab Nosuchamol 10 mg',
    // There is only one of 40 mg.
    'Tab Atorvastatin 4 mg HS',
    'Syp Cefixime 100 mg',
    // There are only tablets, and then only injections.
    'Syp Telmisartan 40 mg',
    'T. Ceftriaxone 1 g',
    '8) Cetirizine 10 SOS',
    '9) Nosuchamol',
    'Omeprazole',
    'Tab Ibuprofen 400 mg F 1-0-0 x 4 weeks',
    'Rest',
    'नाम',
  ];
  await pharmacy.putReading('prescription', medicines.join('\n'));
  const reading = await ask();
  // These add up to 12 of the 14 lines. "Rest" and "नाम" are neither written as medicines nor
  // names of products, so they are dropped, which makes the ibuprofen with "F" the last line.
  expect(reading).toMatchObject({ matched: 4, ambiguous: 6, unmatched: 2 });
  expect(reading.lines[0].match).toMatchObject({ name: SHOWCASE.everyday, sellableUnits: 1200 });
  expect(reading.lines[5].match.name).toBe('Cefixime 100 mg/5 ml Suspension');
  // "F" may be Fridays.
  expect(reading.lines.at(-1)).toMatchObject({ nameAsWritten: 'Ibuprofen F', quantity: null });
  // Without a strength, more than one telmisartan fits, so somebody has to choose.
  expect(reading.lines[2].alternatives.length).toBeGreaterThan(1);
  // An array must match in length too, so no other line may be drafted. 1-0-1 for 5 days makes 10
  // tablets, one full pack; 1-1-1 for 4 days makes 12, which don't fill whole packs and stay
  // single.
  expect(reading.draftLines).toMatchObject([
    { lineIndex: 0, quantity: 1, quantityMode: 'Packs' },
    { lineIndex: 1, quantity: 12, quantityMode: 'BaseUnits' },
  ]);
});
