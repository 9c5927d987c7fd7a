/*
 * Tests reading a supplier's bill through the HTTP routes of a pharmacy opened afresh for each
 * test. A test queues the words with putReading, then posts a photo, and the route answers from
 * the queue. The order matters: each request that gets as far as reading uses up one entry.
 */
import type { BillReading } from '@/features/purchasing/billPhoto/billReading';

import { openTestPharmacy } from '../testPharmacy';

/**
 * These few bytes only have to pass the image check; what is read comes from putReading.
 */
const PHOTO = Buffer.from([0xff, 0xd8, 0xff, 0xe0]).toString('base64');

/**
 * The sums agree: 5 and 3 packs at 42 make 336, less 5% is 319.20, plus 5% GST is 335.16. There
 * are two GSTINs, the sender's and that of the branch, and only the first may be reported.
 */
const BILL = `Vaidehi Pharma
12 Market Yard, Gultekdi, Pune 411037
GSTIN: 27AAKFV7719L1ZE  Ph: 020 2426 1188
D.L. No: MH-PZ4-20B-5512
Invoice No: VP/118   Date: 08/03/26
Bill to: Kothrud, GSTIN 27AACFT8841R1ZC
Item Name | Packing | HSN/SAC | Batch No. | Exp | Qty | M.R.P. | PTR | Disc | GST
Oshvira Plus 250 Cap | 10's | 30049099 | NX101 | 11/27 | 5 | 60 | 42 | 5 | 5
Oshvira Plus 250 Cap | 10's | 30049099 | NX102 | 02/28 | 3 | 60 | 42 | 5 | 5
Grand Total: 335.16`;

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const read = (path = '/imports/invoice-photo', as = 'stock', content = PHOTO) =>
  pharmacy.ask('POST', path, { as, branch: 'kothrud', body: { mediaType: 'image/jpeg', content } });

it('finds in the words of a bill who sent it, its head and its items', async () => {
  await pharmacy.putReading('bill', BILL);
  // The csv is taken out so that toEqual can compare all the rest exactly.
  const { csv, ...reading } = (await read()).body as BillReading;
  expect(reading).toEqual({
    supplierName: 'Vaidehi Pharma',
    supplierGstin: '27AAKFV7719L1ZE',
    supplier: {
      address: '12 Market Yard, Gultekdi',
      city: 'Pune',
      pinCode: '411037',
      phone: '020 2426 1188',
      email: null,
      drugLicence: 'MH-PZ4-20B-5512',
    },
    invoiceNumber: 'VP/118',
    invoiceDate: '2026-03-08',
    total: 335.16,
    readBy: 'ocr',
    missing: [],
  });
  // The bill has no column for free goods, so the header has none either.
  expect(csv?.split('\r\n').slice(0, 2)).toEqual([
    'product,pack,hsn,batch,expiry,qty,mrp,rate,disc%,gst%',
    "Oshvira Plus 250 Cap,10's,30049099,NX101,11/27,5,60,42,5,5",
  ]);
});

it('says what it did not find, and AI reads the photo itself', async () => {
  // The rate column exists, but its only cell is empty, which counts as missing just like a column
  // that isn't there.
  await pharmacy.putReading('bill', 'Vaidehi Pharma\nItem | Qty | Rate\nZinc | 5 | ');
  expect((await read()).body.missing).toEqual([
    'supplierGstin',
    'invoiceNumber',
    'invoiceDate',
    'total',
    'batch',
    'expiry',
    'mrp',
    'rate',
  ]);
  await pharmacy.putReading('billPhoto', BILL);
  const understood = await read('/purchasing/invoice-photo/understand');
  expect(understood.body).toMatchObject({ readBy: 'ai', missing: [] });
});

it('refuses a photo without a table, what is no photo, and who receives no goods', async () => {
  // Nothing has been queued yet, and that is refused like words without a table.
  expect((await read()).body.code).toBe('import.photo_no_table');
  await pharmacy.putReading('bill', 'Good morning');
  expect((await read()).body.code).toBe('import.photo_no_table');
  expect((await read(undefined, 'stock', 'AAAA')).body.code).toBe('label.image_invalid');
  expect((await read(undefined, 'cashier')).status).toBe(403);
});
