/*
 * Sends requests to the sales routes of a test pharmacy and checks the answers together with the
 * stock, events and customer balance that they leave behind. `line` and `sale` build a request,
 * `quote` prices it, and `post` quotes it first and then pays exactly that amount under a fresh
 * idempotency key. The pharmacy is opened anew for each test, so what one test sells isn't gone in
 * the next. Expected amounts and batch splits rest on the stock and prices of the `SHOWCASE`
 * products.
 */
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

type Changes = Record<string, unknown>;

const PRESCRIPTION = { doctorName: 'Dr. Sohoni', doctorRegistrationNumber: null, patientName: 'Baban Wagle' };
const BRANCH = 'kothrud';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
/**
 * Numbers the default idempotency keys, so that two calls of `post` with the same bill make two
 * sales and not one repeated request.
 */
let keys: number;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
  keys = 0;
});
afterEach(() => pharmacy.close());

/**
 * Throws when the name is unknown, so that a changed product fails here by name and not later with
 * a puzzling answer.
 */
function productNamed(name: string) {
  const product = pharmacy.state.products.find((other) => other.name === name);
  if (!product) throw new Error(`There is no ${name}`);
  return product;
}

/**
 * One unit of the product's first pack unless `changes` says otherwise. A `packId` of null asks
 * for loose units, and a `batchId` of null leaves the choice of batch to the quote.
 */
function line(name: string, changes: Changes = {}) {
  const { id: productId, packs } = productNamed(name);
  return { productId, packId: packs[0]?.id, quantity: 1, batchId: null, discountPercent: null, ...changes };
}

const sale = (lines: object[], changes: Changes = {}) => ({
  branchId: BRANCH,
  customerId: null,
  lines,
  prescription: null,
  notes: null,
  ...changes,
});

const quote = (body: object, as = 'cashier') => pharmacy.ask('POST', '/sales/quote', { as, body });

/** Pays the quoted amount in cash unless told otherwise. */
async function post(body: object, changes: Changes = {}, { as = 'cashier', key = `sale-no-${keys++}` } = {}) {
  // A refused quote has no `payable`, so 0 is taken and the sale is sent all the same: the refusal
  // that a test sees is then that of posting. `changes` is spread last and can replace the
  // payments or the expected total.
  const { payable = 0 } = (await quote(body, as)).body;
  const payments = [{ paymentMethodId: 'nirogdhara-cash', amount: payable, reference: null, tendered: null }];
  return pharmacy.ask('POST', '/sales/invoices', {
    as,
    body: { ...body, payments, expectedPayable: payable, ...changes },
    headers: { 'idempotency-key': key },
  });
}

/**
 * Gives only the body, also of a refusal, so a test can read its `code` but not its status.
 */
const read = async (path: string) =>
  (await pharmacy.ask('GET', path, { as: 'cashier', branch: BRANCH })).body;

/**
 * Counts base units over all batches and places of the branch: a strip of ten counts as 10.
 */
const inStock = (name: string) =>
  pharmacy.state.stock
    .filter(({ productId, branchId }) => productId === productNamed(name).id && branchId === BRANCH)
    .reduce((sum, { quantity }) => sum + quantity, 0);

describe('a quote', () => {
  it('sells what expires first, and prices each batch by itself', async () => {
    // The batch that expires first has one strip at 12, so the other two strips come from the next
    // batch at 13.20. With 5% off, the lines are 12 - 0.60 = 11.40 and 26.40 - 1.32 = 25.08,
    // together 36.48, which is rounded to 36.
    const { body } = await quote(sale([line(SHOWCASE.twoBatches, { quantity: 3, discountPercent: 5 })]));
    expect(body.lines).toMatchObject([
      { requestLine: 1, quantity: 1, saleUnitName: 'Strip of 10', unitPrice: 12, discount: 0.6, net: 11.4 },
      {
        requestLine: 1,
        quantity: 2,
        saleUnitName: 'Strip of 10',
        unitPrice: 13.2,
        discount: 1.32,
        net: 25.08,
      },
    ]);
    expect(body).toMatchObject({
      payable: 36,
      roundOff: -0.48,
      discountTotal: 1.92,
      supplyType: 'IntraState',
    });
    // Taxable value and GST make up the total before it is rounded off, 36.48 and not 36. The sum
    // is one of floating-point numbers, hence `toBeCloseTo`.
    expect(body.taxableTotal + body.cgstTotal + body.sgstTotal).toBeCloseTo(36.48);
  });

  it('takes each strip of one batch, also when one of them was cut for loose tablets', async () => {
    const loose = line(SHOWCASE.twoBatches, { packId: null, quantity: 3 });
    const { body } = await quote(sale([loose, line(SHOWCASE.twoBatches, { quantity: 2 })]));
    expect(body.lines).toMatchObject([
      { requestLine: 1, quantity: 3, unitPrice: 1.2 },
      { requestLine: 2, quantity: 2, unitPrice: 13.2 },
    ]);
  });

  it('keeps a scanned batch for its line, and sells others at its MRP when the books have no more of it', async () => {
    const [first] = (await quote(sale([line(SHOWCASE.twoBatches)]))).body.lines;
    const scanned = line(SHOWCASE.twoBatches, { batchId: first.batchId, quantity: 2 });
    // The line without a batch stands first but mustn't use up the scanned one: it gets the next
    // batch at 13.20. The scanned line gets the single strip of its batch, and a second strip from
    // elsewhere at the same 12.
    const { body } = await quote(sale([line(SHOWCASE.twoBatches), scanned]));
    expect(body.lines).toMatchObject([
      { requestLine: 1, quantity: 1, unitPrice: 13.2 },
      { requestLine: 2, quantity: 1, unitPrice: 12, batchId: first.batchId },
      { requestLine: 2, quantity: 1, unitPrice: 12, net: 12 },
    ]);
  });

  // The last column is the index of the batch that a sale of one strip should take while the
  // adjustment waits. One damaged tablet leaves 9 of the first batch's 10, no whole strip, so the
  // sale moves on to index 1; with 4 missing of the everyday product, index 0 can still give a
  // strip.
  it.each([
    ['Damage', 1, SHOWCASE.twoBatches, 1],
    ['Lost', 10, SHOWCASE.twoBatches, 1],
    ['CountDifference', 4, SHOWCASE.everyday, 0],
  ])('sells last what waits to be removed (%s): %s units', async (reason, missing, name, batchesOn) => {
    const { id: productId } = productNamed(name);
    const quoted = async (quantity: number) =>
      (await quote(sale([line(name, { quantity })]))).body.lines.map(
        ({ batchId, locationId }: { batchId: string; locationId: string }) => ({ batchId, locationId }),
      );
    // The batch and place that the next sale would take from, which is where the adjustment then
    // removes units.
    const [place] = await quoted(1);
    const batches = pharmacy.state.batches.where({ productId });
    const lines = [{ productId, ...place, newBatch: null, quantity: -missing }];
    const body = { reason, notes: null, lines };
    const waiting = await pharmacy.ask('POST', '/inventory/adjustments', {
      as: 'stock',
      branch: BRANCH,
      body,
    });
    // The rest of the batch goes on, at its price; and its last strip is still one line.
    expect(await quoted(1)).toMatchObject([{ batchId: batches[batchesOn]?.id }]);
    // Asks for the whole stock in strips of ten. Units that wait to be removed can still be sold,
    // only last, and they don't split their batch into a second line.
    expect((await quoted(inStock(name) / 10)).length).toBe(batches.length);

    // A sale between the request and its approval mustn't take the waiting units, or the approval
    // couldn't remove the full number any more.
    await post(sale([line(name)]));
    const path = `/inventory/adjustments/${waiting.body.id}/approve`;
    const { body: approved } = await pharmacy.ask('POST', path, { as: 'manager', branch: BRANCH, body: {} });
    expect(approved).toMatchObject({ status: 'Approved', lines: [{ quantity: -missing }] });
  });

  it('charges delivery and IGST to a customer of another state, and knows the points', async () => {
    // Both amounts contain their GST, so the total is 21 + 30 = 51. The delivery holds 30 × 18 /
    // 118 = 4.58 and the goods 1.00, which makes 5.58, all of it IGST because the customer is in
    // another state.
    const { body } = await quote(sale([line(SHOWCASE.everyday)], { customerId: 'b-3', deliveryCharge: 30 }));
    expect(body).toMatchObject({
      payable: 51,
      supplyType: 'InterState',
      cgstTotal: 0,
      igstTotal: 5.58,
      deliveryCharge: { ratePercent: 18, amount: 30 },
      customer: { loyaltyPoints: 0, loyaltyValue: 0 },
    });
  });

  it('can use the sell price, and warns of a batch that expires soon', async () => {
    const atMrp = (await quote(sale([line(SHOWCASE.belowMrp)]))).body;
    // The quote is at MRP unless `atSellPrice` is sent; `sellPriceAvailable` only tells that the
    // lower price, 136 instead of 155, can be asked for.
    expect(atMrp).toMatchObject({ payable: 155, sellPriceAvailable: true, atSellPrice: false, warnings: [] });
    expect((await quote(sale([line(SHOWCASE.belowMrp)], { atSellPrice: true }))).body.payable).toBe(136);

    const soon = (await quote(sale([line(SHOWCASE.everyday), line(SHOWCASE.nearExpiry)]))).body;
    expect(soon.warnings).toMatchObject([{ requestLine: 2, code: 'batch.near_expiry' }]);
  });

  it.each([-1, 1e15, 'abc'])('takes no %p for bringing it', async (deliveryCharge) => {
    const { body } = await quote(sale([line(SHOWCASE.everyday)], { deliveryCharge }));
    expect(body.errors).toEqual({ deliveryCharge: ["Delivery charge isn't valid."] });
  });

  it('names every line that is short, also when two lines want the same tablets', async () => {
    const { body } = await quote(
      sale([
        line(SHOWCASE.everyday),
        line(SHOWCASE.short, { packId: null, quantity: 3 }),
        line(SHOWCASE.short, { packId: null, quantity: 2 }),
        line(SHOWCASE.expired),
      ]),
    );
    expect(body.code).toBe('stock.insufficient');
    expect(body.detail.split('\n')).toEqual([
      `Line 3: only 1 tablet of ${SHOWCASE.short} can be sold here (unexpired).`,
      `Line 4: only 0 tablets of ${SHOWCASE.expired} can be sold here (unexpired).`,
    ]);
  });

  // Each row spoils one thing in an otherwise good line. An undefined `packId` is an invalid pack,
  // while null means loose units; a discount of 6% is refused to the cashier, who may give the 5%
  // of the first test.
  it.each<[string, string, Changes]>([
    ['sales.product_inactive', SHOWCASE.inactive, {}],
    ['sales.hsn_missing', SHOWCASE.incomplete, {}],
    ['sales.product_not_found', SHOWCASE.everyday, { productId: 'p-0' }],
    ['sales.pack_invalid', SHOWCASE.everyday, { packId: undefined }],
    ['sales.quantity_invalid', SHOWCASE.everyday, { quantity: 1.5 }],
    ['sales.quantity_invalid', SHOWCASE.everyday, { quantity: 0 }],
    ['sales.quantity_invalid', SHOWCASE.everyday, { quantity: 10_000_000 }],
    ['sales.loose_not_allowed', SHOWCASE.wholePacksOnly, { packId: null }],
    ['sales.discount_above_limit', SHOWCASE.everyday, { discountPercent: 6 }],
    ['sales.batch_invalid', SHOWCASE.everyday, { batchId: 'p-1-b1' }],
    ['sales.prescription_required', SHOWCASE.prescription, {}],
  ])('is refused with %s for %s %j', async (code, name, changes) => {
    expect((await quote(sale([line(name, changes)]))).body.code).toBe(code);
  });

  it('gives discounts up to the limit of the role, and above it only with approval', async () => {
    const discounted = (discountPercent: number, as?: string) =>
      quote(sale([line(SHOWCASE.everyday, { discountPercent })]), as);
    // Changes the cashier's role only, so the manager's 25% still passes. A limit of 0 still has
    // to let a line without discount through.
    pharmacy.state.roles.change('nirogdhara-cashier', { maxDiscountPercent: 0 });
    expect((await discounted(0)).status).toBe(200);
    expect((await discounted(1)).body.detail).toContain('above your discount limit of 0%');
    expect((await discounted(25, 'manager')).status).toBe(200);
  });

  it('asks for the registration number only where the register needs it', async () => {
    // `PRESCRIPTION` has no registration number, so a product that needs only a prescription
    // passes, and one that needs the number too is refused for that alone.
    const codeFor = async (name: string) =>
      (await quote(sale([line(name)], { prescription: PRESCRIPTION }))).body.code;
    expect(await codeFor(SHOWCASE.prescription)).toBeUndefined();
    expect(await codeFor(SHOWCASE.registered)).toBe('sales.registration_required');
    expect(await codeFor(SHOWCASE.narcotic)).toBe('sales.registration_required');
  });

  it.each([
    ['patientName', 'sales.prescription_required'],
    ['doctorName', 'sales.prescription_required'],
    ['doctorRegistrationNumber', 'sales.registration_required'],
  ])('takes no blanks for the %s of a prescription', async (field, code) => {
    // The registration number is filled in first and `field` is blanked last, so the blank is the
    // only reason for a refusal.
    const prescription = { ...PRESCRIPTION, doctorRegistrationNumber: 'MMC-48213', [field]: ' ' };
    expect((await quote(sale([line(SHOWCASE.registered)], { prescription }))).body.code).toBe(code);
  });
});

describe('a posted sale', () => {
  it('takes the stock, numbers the bill and is told to every counter of the branch', async () => {
    const before = inStock(SHOWCASE.everyday);
    const bill = sale([line(SHOWCASE.everyday, { quantity: 2 })]);
    const first = (await post(bill)).body;
    const second = (await post(bill)).body;
    // Two bills of two strips each: 2 × 2 × 10 = 40 base units.
    expect(inStock(SHOWCASE.everyday)).toBe(before - 40);
    // The first two events belong to the first bill, and their order is checked too: the sale
    // comes before the change of stock.
    expect(pharmacy.told.slice(0, 2)).toEqual([
      { type: 'invoice.posted', branchId: BRANCH, payload: {} },
      {
        type: 'stock.changed',
        branchId: BRANCH,
        payload: { productIds: [productNamed(SHOWCASE.everyday).id] },
      },
    ]);
    expect(first.number).toMatch(/^SIKTD\/2526\/\d{5}$/);
    expect(Number(second.number.slice(-5))).toBe(Number(first.number.slice(-5)) + 1);
    expect(await read(`/sales/invoices/${first.id}`)).toEqual(first);
  });

  it('is saved once however often it is sent, and keeps its key while it is refused', async () => {
    const bill = sale([line(SHOWCASE.lastStrip)]);
    const payments = [{ paymentMethodId: 'nirogdhara-cash', amount: 43, reference: null, tendered: 50 }];
    // `post` quotes again on each call, and once the strip is sold that quote fails. Payments and
    // total are given here, so the body under the key stays the same whatever the quote says.
    const send = (expectedPayable: number) =>
      post(bill, { payments, expectedPayable }, { key: 'the-same-key' });

    // The refused request leaves the key free, so the corrected total can be sent under it. After
    // the sale is saved, the same body gets the stored answer, and another body under that key is
    // refused.
    expect((await send(42)).body.code).toBe('sales.total_changed');
    const saved = await send(43);
    expect(saved.body.payments).toMatchObject([{ change: 7 }]);
    expect(await send(43)).toMatchObject({ status: 200, body: saved.body });
    expect((await send(44)).body.code).toBe('idempotency.key_reused');
    expect(inStock(SHOWCASE.lastStrip)).toBe(0);
    expect((await post(bill)).body.code).toBe('stock.insufficient');
  });

  // Each row changes the payment of a bill of 21. The eleven payments of 1 don't add up to 21
  // either, so the last row also shows that their number is checked before their sum.
  it.each<[string, Changes[]]>([
    ['sales.payments_mismatch', [{ amount: 20 }]],
    ['sales.payment_invalid', [{ amount: 20.999 }]],
    ['sales.payment_reference_required', [{ paymentMethodId: 'nirogdhara-card' }]],
    ['sales.tendered_invalid', [{ tendered: 20 }]],
    ['sales.tendered_invalid', [{ tendered: 1e308 }]],
    ['validation_failed', [{ reference: '4411'.repeat(1000) }]],
    ['sales.credit_needs_customer', [{ paymentMethodId: 'nirogdhara-credit' }]],
    ['validation_failed', Array.from({ length: 11 }, () => ({ amount: 1 }))],
  ])('is refused with %s', async (code, tenders) => {
    const payments = tenders.map((tender) => ({
      paymentMethodId: 'nirogdhara-cash',
      amount: 21,
      reference: null,
      tendered: null,
      ...tender,
    }));
    expect((await post(sale([line(SHOWCASE.everyday)]), { payments })).body.code).toBe(code);
  });

  it('puts credit on the account up to its limit, and gives points for what was paid', async () => {
    const { body: customer } = await pharmacy.ask('POST', '/customers', {
      as: 'cashier',
      branch: BRANCH,
      body: { name: 'Aruna Phadke', mobile: '+91 98200-12345', creditLimit: 100 },
    });
    const tender = (kind: string, amount: number) => ({ paymentMethodId: `nirogdhara-${kind}`, amount });
    const buy = (quantity: number, payments: object[]) =>
      post(sale([line(SHOWCASE.everyday, { quantity })], { customerId: customer.id }), { payments });

    // Of 210, 130 is paid in cash and 80 goes on account. The credit stands in `creditAmount` and
    // not among the payments, and the customer earns one point.
    const { body: bill } = await buy(10, [tender('cash', 130), tender('credit', 80)]);
    expect(bill).toMatchObject({ creditAmount: 80, payments: [{ kind: 'Cash', amount: 130 }] });
    expect(await read(`/customers/${customer.id}`)).toMatchObject({
      mobile: '9820012345',
      balance: 80,
      loyaltyPoints: 1,
    });

    // With 80 owed and a limit of 100, a further 21 would make 101, so the refusal names the 20
    // that are left.
    expect((await buy(1, [tender('credit', 21)])).body.detail).toBe(
      'Aruna Phadke can take ₹20.00 more on credit (limit ₹100.00, owing ₹80.00). Someone who can allow more credit must bill this.',
    );
    // The point earned by the first bill pays the last rupee: 20 + 1 = 21.
    expect((await buy(1, [tender('cash', 20), tender('points', 1)])).status).toBe(200);
  });

  it('needs no payment when there is nothing to pay', async () => {
    const gift = sale([line(SHOWCASE.everyday, { discountPercent: 100 })]);
    // Sent as the owner, because the cashier's discount limit is far below 100%. An empty list of
    // payments is right only because the total is 0.
    const { body } = await post(gift, { payments: [] }, { as: 'owner' });
    expect(body).toMatchObject({ payable: 0, payments: [], lines: [{ discount: 21, net: 0 }] });
  });

  it('leaves a scheduled medicine that a machine heard to a pharmacist', async () => {
    const bill = sale([line(SHOWCASE.confirmed, { source: 'Voice' })]);
    const refused = (await post(bill)).body;
    expect(refused.code).toBe('sales.pharmacist_confirmation_required');
    expect(refused.detail).toContain('(Not scheduled) was added by voice.');
    // The same bill passes for the owner, so the refusal depends on who posts it and not on the
    // line alone.
    expect((await post(bill, {}, { as: 'owner' })).status).toBe(200);
  });

  it('is printed as it was stored, with every sign of a name as text', async () => {
    const patientName = '<img src=x onerror=alert(1)> & Sons';
    const { body: bill } = await post(
      sale([line(SHOWCASE.prescription)], { prescription: { ...PRESCRIPTION, patientName } }),
    );
    const print = (path: string) => read(`/sales/invoices/${bill.id}/print/${path}`);
    const page = await print('html');
    expect(page).toContain('Patient &lt;img src=x onerror=alert(1)&gt; &amp; Sons');
    expect(page).not.toContain('<img');

    const receipt: string = await print('text?width=32');
    // "TOTAL" has 5 characters and the amount is padded to 27, which fills the width of 32
    // exactly.
    expect(receipt).toContain(`TOTAL${'83.00'.padStart(27)}`);
    // Checks both sides: no line is wider than the paper, and at least one uses its full width.
    expect(Math.max(...receipt.split('\n').map((text) => text.length))).toBe(32);
    expect((await print('text?width=20')).code).toBe('print.width_invalid');
  });
});
