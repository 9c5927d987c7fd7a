/*
 * Plays one long story in two branches and asks, after each event, whether every place that shows
 * a figure shows the same one. figuresAt and figuresOfBusiness collect the figures, each with its
 * places; after compares the places with one another and the figures with those of the event
 * before. An event must name each figure it changes and by how much, so a change that nobody
 * expected fails as well. The events build on each other through the stock, the drawer and the
 * accounts, so their order matters. The data lies in a file, which lets the story go on after a
 * restart.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import type { Receivable } from '@/features/customers/receivables/receivable';
import { ageingOf } from '@/features/ledger/ageing';
import type { Payable } from '@/features/purchasing/payables/payable';
import type { DayBookEntry } from '@/features/reports/accounts/accountBook';
import { gstFigures } from '@/features/reports/gstReturns/gstReturns';
import type { CreditNoteSummary } from '@/features/sales/creditNotes/creditNote';
import { figuresOf } from '@/features/sales/dayList/dayInvoices';
import type { InvoiceSummary } from '@/features/sales/invoices/salesInvoice';
import type { StockCountLine } from '@/features/stock/counts/count';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';

import { SHOWCASE } from '../demo/showcase';
import { sumInPaise, toPaise } from '../money/amounts';
import { openTestPharmacy } from '../testPharmacy';

const TODAY = '2026-03-10';
const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
const CUSTOMER = 'c-1';

let folder: string;
let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
/**
 * The file keeps the data when the pharmacy is closed and opened again within the test. Access
 * tokens last 30 days because the clock later jumps ahead by 24.
 */
const open = () => openTestPharmacy({ accessTokenMs: 30 * DAY_MS, file: join(folder, 'pharmacy.db') });
// The folder must exist first, as open puts the file into it.
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pharmacy-'));
  pharmacy = await open();
});
// Closed before the folder goes, so that the file is no longer in use when it is removed.
afterEach(async () => {
  await pharmacy.close();
  await rm(folder, { recursive: true, force: true });
});

/** Anything that is refused ends the story. */
async function ask(method: 'GET' | 'POST' | 'PUT', branch: string, path: string, body?: object) {
  const answer = await pharmacy.ask(method, path, { as: 'owner', branch, body });
  // The error carries the path and the answer, so a refusal is seen where it happens and not as a
  // wrong figure later.
  if (answer.status >= 300) throw new Error(`${path}: ${JSON.stringify(answer.body)}`);
  return answer.body;
}

/** The assistant's figure, when it says the one that is expected. */
async function saidOf(question: string, branchId: string, amount: number): Promise<number> {
  const { answer } = await ask('POST', branchId, '/assistant/ask', { branchId, question, history: [] });
  // NaN differs from the figures of the other places, so an answer without the expected amount
  // shows up as a disagreement.
  return answer.includes(formatInr(amount)) ? toPaise(amount) : NaN;
}

/** The columns of a file whose headings are like that. Only before the amounts can a text hold a comma. */
function columnsOf(csv: string, wanted: RegExp): number {
  // Each row is turned round, so columns are counted from the right. A comma in a name then adds a
  // piece at the far end and leaves the amounts under their headings. Without trim, a line break
  // at the end would make an empty row.
  const [headings = [], ...rows] = csv
    .trim()
    .split('\r\n')
    .map((row) => row.split(',').reverse());
  // A row with such extra pieces is longer than the headings. For those pieces an empty text is
  // tested, which none of the patterns used here matches.
  return sumInPaise(
    rows.flatMap((row) => row.filter((_, column) => wanted.test(headings[column] ?? ''))).map(Number),
  );
}

/**
 * The exempt value and the taxable values at the different rates together make the amount before
 * GST.
 */
const BEFORE_GST = /^(Exempt value|Taxable at)/;

/** Each figure of a branch's day with all places that show it; money in paise. */
async function figuresAt(branch: string): Promise<Record<string, Record<string, number>>> {
  const get = (path: string) => ask('GET', branch, path);
  // The day comes from the pharmacy's clock and not from TODAY, since the story ends in April.
  const date = todayIst(pharmacy.clock.now);
  const today = `branchId=${branch}&from=${date}&to=${date}`;

  const home = await get(`/reports/dashboard?branchId=${branch}`);
  const [day] = (await get(`/reports/sales-summary?${today}`)).days;
  const profit = await get(`/reports/profit?${today}`);
  const sold: string = await get(`/reports/sales-register.csv?${today}`);
  const bought: string = await get(`/reports/purchase-register.csv?${today}`);
  const { entries }: { entries: DayBookEntry[] } = await get(`/reports/day-book?${today}`);
  // Cancelled entries stay in the day book, so they are left out of the sum here.
  const written = (kind: DayBookEntry['kind']) =>
    sumInPaise(
      entries.filter((entry) => entry.kind === kind && !entry.cancelled).map(({ amount }) => amount),
    );
  // A day may be missing from the cash book, in which case the opening balance is the cash there
  // is.
  const { opening, days } = await get(`/reports/cash-book?${today}`);

  const { items: invoices }: { items: InvoiceSummary[] } = await get('/sales/invoices?pageSize=100');
  const bills = figuresOf(invoices);
  const { items: notes }: { items: CreditNoteSummary[] } = await get('/sales/returns?pageSize=100');
  // A credit note of a cancelled bill does not count, just as in the daily sums. The note knows
  // its bill by number, so it is looked up among the bills read above.
  const isOfCancelled = ({ invoiceNumber }: CreditNoteSummary) =>
    invoices.some(({ number, status }) => number === invoiceNumber && status === 'Cancelled');
  const standing = notes.filter((note) => note.returnDate === date && !isOfCancelled(note));

  const [morphine] = pharmacy.state.products.where({ name: SHOWCASE.narcotic });
  const low: { productId: string; sellable: number }[] = await get('/inventory/low-stock');
  // Runs from the first day of the story to the present one, so that the last balance in it is the
  // stock of now.
  const register: string = await get(
    `/reports/controlled-register/print/html?branchId=${branch}&from=${TODAY}&to=${date}&kind=Narcotic`,
  );
  // Looks for the medicine's own table first. Failing that, it takes the first table row that
  // names it.
  const registered =
    register.split('<table>').find((table) => table.includes(`${SHOWCASE.narcotic} · `)) ??
    register.split('<tr>').find((row) => row.includes(SHOWCASE.narcotic));
  // Takes the last number that stands before the word tablets, which is the latest balance.
  // Without a match the text is empty and counts as 0.
  const [balance = ''] = registered?.match(/[\d,]+(?= tablets)/g)?.slice(-1) ?? [];
  // One item is enough, as only totalCount is used.
  const waiting = await get('/inventory/adjustments?status=Submitted&pageSize=1');

  // The outer keys are figures, the inner ones the places that show them. A figure with a single
  // place cannot disagree, but its changes are still checked. In the cost of all goods, a purchase
  // of ₹395 raises both the stock and the purchases, so the sum stays the same.
  return {
    bills: {
      home: home.sales.invoices,
      'sales report': day.invoices,
      "today's invoices": bills.posted.length,
      'sales register': sold.split(',Invoice,').length - 1,
    },
    'net sales': {
      home: toPaise(home.sales.netSales),
      'sales report': toPaise(day.netSales),
      "today's invoices less credit notes":
        toPaise(bills.total) - sumInPaise(standing.map(({ refund }) => refund)),
      'day book': written('Sale') - written('CreditNote'),
      'sales register': columnsOf(sold, /^Total/),
      assistant: await saidOf('How were sales today?', branch, home.sales.netSales),
    },
    'net sales before GST': {
      profit: toPaise(profit.netSales),
      'sales register': columnsOf(sold, BEFORE_GST),
    },
    collected: { home: toPaise(home.sales.collections), 'day book': written('Collection') },
    cash: { 'cash book': toPaise(days[0]?.balance ?? opening) },
    bought: {
      'day book': written('Purchase') - written('DebitNote'),
      'purchase register': columnsOf(bought, /^Total/),
    },
    'bought before GST': {
      profit: toPaise(profit.purchases),
      'purchase register': columnsOf(bought, BEFORE_GST),
    },
    'stock at MRP': { home: toPaise(home.stock.atMrp) },
    // What goes costs what it was bought for, however it goes: only a transfer changes this.
    'cost of all goods': {
      'home and profit': sumInPaise([home.stock.atCost, profit.costOfGoodsSold, -profit.purchases]),
    },
    morphine: {
      'product stock': (await get(`/inventory/stock?productId=${morphine?.id}`)).onHand,
      'low stock': low.find(({ productId }) => productId === morphine?.id)?.sellable ?? 0,
      'narcotics register': Number(balance.replace(',', '')),
    },
    'low in stock': { home: home.lowStock, list: low.length },
    waiting: { home: home.pendingApprovals, list: waiting.totalCount },
  };
}

/** Each figure of the whole business with all places that show it; money in paise. */
async function figuresOfBusiness(supplier: string): Promise<Record<string, Record<string, number>>> {
  const get = (path: string) => ask('GET', 'kothrud', path);
  const { payables, receivables } = await get('/reports/dashboard?branchId=kothrud');
  const customers: Receivable[] = await get('/customers/receivables');
  const suppliers: Payable[] = await get('/purchasing/payables');
  // Adds the balances of the lists up into what is owed and what is overdue, to set against the
  // totals of the dashboard.
  const [owed, owing] = [ageingOf(customers), ageingOf(suppliers)];

  const today = todayIst(pharmacy.clock.now);
  const monthOfDay = today.slice(0, 7);
  const month = `registrationId=gst-27&month=${monthOfDay}`;
  // The return covers the registration for the whole month, so the registers must cover the same
  // month in all three branches.
  const gst = gstFigures(await get(`/reports/gst/gstr1?${month}`), await get(`/reports/gst/gstr3b?${month}`));
  // Adds the tax columns of one kind of register over the branches: headings that end in GST or
  // begin with Cess. The span starts on the first of the month.
  const taxIn = async (register: string) => {
    let tax = 0;
    for (const branch of ['kothrud', 'baner', 'hadapsar']) {
      const span = `branchId=${branch}&from=${monthOfDay}-01&to=${today}`;
      tax += columnsOf(await ask('GET', branch, `/reports/${register}-register.csv?${span}`), /GST$|^Cess/);
    }
    return tax;
  };

  return {
    'owed by customers': { home: toPaise(receivables.outstanding), receivables: toPaise(owed.owed) },
    'overdue from customers': { home: toPaise(receivables.overdue), receivables: toPaise(owed.overdue) },
    'owed by the customer': {
      page: toPaise((await get(`/customers/${CUSTOMER}`)).balance),
      account: toPaise((await get(`/customers/${CUSTOMER}/statement`)).closingBalance),
      receivables: toPaise(customers.find(({ customerId }) => customerId === CUSTOMER)?.balance ?? 0),
    },
    'owed to suppliers': {
      home: toPaise(payables.outstanding),
      payables: toPaise(owing.owed),
      assistant: await saidOf('How much do we owe our suppliers?', 'kothrud', payables.outstanding),
    },
    'overdue to suppliers': { home: toPaise(payables.overdue), payables: toPaise(owing.overdue) },
    'owed to the supplier': {
      account: toPaise((await get(`/suppliers/${supplier}/statement`)).closingBalance),
      payables: toPaise(suppliers.find(({ supplierId }) => supplierId === supplier)?.balance ?? 0),
    },
    'GST on sales': { return: toPaise(gst.outputTax), registers: await taxIn('sales') },
    'GST on purchases': { return: toPaise(gst.inputCredit), registers: await taxIn('purchase') },
  };
}

// The story is one test because each event starts from what the earlier ones left behind.
it('tells the same of a day in all rooms, whatever happens in two branches', async () => {
  const { state } = pharmacy;
  const [{ id: productId, packs: [pack] } = { id: '', packs: [] }] = state.products.where({
    name: SHOWCASE.narcotic,
  });
  const [{ id: batchId } = { id: '' }] = state.batches.where({ productId });
  const [{ id: supplierId } = { id: '' }] = state.suppliers.where({ name: 'Matoshree Distributors' });

  // A strip now costs ₹40, the same rate as on the receipt that comes later, so that the cost of
  // moved goods can be foretold.
  state.batches.change(batchId, { cost: 40 });

  // While this is empty, each figure is compared with itself and counts as unchanged. The first
  // call of after thus checks agreement alone.
  let before: Record<string, number> = {};
  /** All places agree, and only those figures have changed that are named. */
  async function after(event: string, changes: Record<string, number>) {
    const rooms = {
      kothrud: await figuresAt('kothrud'),
      baner: await figuresAt('baner'),
      business: await figuresOfBusiness(supplierId),
    };
    const figures = Object.entries(rooms).flatMap(([room, shown]) =>
      Object.entries(shown).map(([name, places]) => ({ name: `${room}: ${name}`, places })),
    );
    // The first place stands for the figure. If the others differ, the check for disagreement
    // finds it.
    const now = Object.fromEntries(figures.map(({ name, places }) => [name, Object.values(places)[0] ?? 0]));
    const changed = Object.entries(now).flatMap(([name, figure]) => {
      const change = figure - (before[name] ?? figure);
      return change === 0 ? [] : [[name, change]];
    });
    // A set keeps equal values once, so more than one value means that two places differ.
    const disagreeing = figures.filter(({ places }) => new Set(Object.values(places)).size > 1);
    // Compared in one go, with the event in it, so a failure tells the step, the places that
    // differ and the wrong changes together.
    expect({ event, disagreeing, changes: Object.fromEntries(changed) }).toEqual({
      event,
      disagreeing: [],
      changes,
    });
    before = now;
  }

  // Moves the clock on by a minute, so that each posted event has a time of its own. The body
  // comes last and can replace the date and notes given here.
  const post = (branchId: string, path: string, body: object = {}) => {
    pharmacy.clock.now += MINUTE_MS;
    return ask('POST', branchId, path, { branchId, date: null, notes: null, ...body });
  };
  const paid = (kind: string, amount: number) => ({
    paymentMethodId: `nirogdhara-${kind}`,
    amount,
    reference: null,
    tendered: null,
  });
  /** A strip costs ₹62. */
  const sell = (
    branch: string,
    strips: number,
    kind: string,
    deliveryCharge = 0,
  ): Promise<{ id: string }> => {
    const prescription = {
      patientName: 'Baban Wagle',
      doctorName: 'Dr Anagha Sohoni',
      doctorRegistrationNumber: 'MMC-48213',
    };
    const lines = [{ productId, packId: pack?.id, quantity: strips }];
    // The price is worked out here and sent as expectedPayable, so it must match what the service
    // asks: three strips are 3 × 62 = 186.
    const payable = 62 * strips + deliveryCharge;
    const payment = { payments: [paid(kind, payable)], expectedPayable: payable };
    const sale = { customerId: CUSTOMER, lines, prescription, deliveryCharge };
    return post(branch, '/sales/invoices', { ...sale, ...payment });
  };
  // Takes back one strip, which is 10 units of the first line. With restock false the money is
  // returned but the tablets do not go back on the shelf. With cash at 0 no refund is listed.
  const takeStripBack = ({ id: invoiceId }: { id: string }, restock: boolean, cash = 62) =>
    post('kothrud', '/sales/returns', {
      invoiceId,
      reason: 'NotNeeded',
      lines: [{ invoiceLineNumber: 1, units: 10, restock }],
      refunds: cash > 0 ? [paid('cash', cash)] : [],
      expectedRefund: cash,
    });

  // The minimum of 5000 tablets is far above the stock, so the medicine stays in the low stock
  // list and its quantity there can be compared.
  for (const branchId of ['kothrud', 'baner']) {
    const level = { branchId, productId, minimumQuantity: 5000, reorderQuantity: null };
    await ask('PUT', branchId, '/inventory/reorder-levels', level);
  }
  // Gives the drawer a known start of ₹3000, on which the count at the end of the day relies.
  await post('kothrud', '/accounts/cash-counts', { counted: 3000, note: null });
  await after('the morning', {});

  // Of the ₹186, 5% of GST is 8.86 and 177.14 is left before it. Three strips are 30 tablets.
  const bill = await sell('kothrud', 3, 'cash');
  await after('a sale in cash', {
    'kothrud: bills': 1,
    'kothrud: net sales': 186_00,
    'kothrud: net sales before GST': 177_14,
    'kothrud: cash': 186_00,
    'kothrud: stock at MRP': -186_00,
    'kothrud: morphine': -30,
    'business: GST on sales': 8_86,
  });
  // On account, so what the customer owes grows by ₹124 and the cash of the branch stays as it
  // was.
  await sell('baner', 2, 'credit');
  await after('a sale on account', {
    'baner: bills': 1,
    'baner: net sales': 124_00,
    'baner: net sales before GST': 118_10,
    'baner: stock at MRP': -124_00,
    'baner: morphine': -20,
    'business: owed by customers': 124_00,
    'business: owed by the customer': 124_00,
    'business: GST on sales': 5_90,
  });
  // The strip holds 2.96 of GST and the delivery 4.58, together 7.54, which leaves 84.46 of the
  // 92.
  await sell('baner', 1, 'cash', 30);
  await after('a strip that is brought for ₹30, with their 18% of GST', {
    'baner: bills': 1,
    'baner: net sales': 92_00,
    'baner: net sales before GST': 84_46,
    'baner: cash': 92_00,
    'baner: stock at MRP': -62_00,
    'baner: morphine': -10,
    'business: GST on sales': 7_54,
  });
  // Both strips are refunded, 2 × 62 = 124, but just the first goes back into stock: 10 tablets
  // and ₹62 at MRP.
  await takeStripBack(bill, true);
  await takeStripBack(bill, false);
  await after('a strip that comes back, and a broken one', {
    'kothrud: net sales': -124_00,
    'kothrud: net sales before GST': -118_10,
    'kothrud: cash': -124_00,
    'kothrud: stock at MRP': 62_00,
    'kothrud: morphine': 10,
    'business: GST on sales': -5_90,
  });
  // The customer needs points for this bill of ₹62. It comes back without a refund in money, so
  // cash does not move and net sales end where they were.
  state.customers.change(CUSTOMER, { loyaltyPoints: 62 });
  await takeStripBack(await sell('kothrud', 1, 'points'), true, 0);
  await after('a strip that was paid with points and comes back', { 'kothrud: bills': 1 });
  // Cash comes to nothing: 186 in, then three times 62 out, the last when the bill is cancelled.
  // Of the 30 tablets 20 return, and the broken strip stays lost.
  const wrong = await sell('kothrud', 3, 'cash');
  await takeStripBack(wrong, true);
  await takeStripBack(wrong, false);
  await post('kothrud', `/sales/invoices/${wrong.id}/cancel`, { reason: 'Wrong patient' });
  await after('a bill that is cancelled when a strip of it has come back, and a broken one', {
    'kothrud: stock at MRP': -62_00,
    'kothrud: morphine': -10,
  });
  // The customer paid 62 + 30 = 92. The return gives back 62 and the cancellation the other 30, so
  // no figure moves.
  const undelivered = await sell('kothrud', 1, 'cash', 30);
  await takeStripBack(undelivered, true);
  await post('kothrud', `/sales/invoices/${undelivered.id}/cancel`, { reason: 'Nobody at home' });
  await after('a strip that comes back from the door, and its delivery charge with it', {});
  const collection = { customerId: CUSTOMER, receivedOn: TODAY, allowAdvance: false, ...paid('cash', 50) };
  // Kept, because this collection is cancelled in April.
  const received = await post('baner', '/customers/collections', collection);
  await after('a customer who pays', {
    'baner: collected': 50_00,
    'baner: cash': 50_00,
    'business: owed by customers': -50_00,
    'business: owed by the customer': -50_00,
  });

  // Ten strips at 40 less the discount of 5 are 395, and with 19.76 of GST 414.76, which is
  // rounded to 415. The two free strips cost nothing but count in stock: 12 × 62 = 744 and 120
  // tablets.
  const receipt = await post('kothrud', '/purchasing/receipts', {
    supplierId,
    supplierInvoiceNumber: 'MD/9001',
    supplierInvoiceDate: TODAY,
    receivingLocationId: null,
    supplierInvoiceTotal: 415,
    purchaseOrderId: null,
    lines: [
      {
        productId,
        packId: pack?.id,
        batchNumber: 'MP9001',
        expiryDate: '2028-12-31',
        mrp: 62,
        mrpPackId: null,
        quantity: 10,
        freeQuantity: 2,
        ratePerPack: 40,
        discount: 5,
        treatment: null,
        ratePercent: null,
        cessPercent: null,
        sellPrice: null,
      },
    ],
  });
  // Until it is posted, a receipt moves neither stock nor accounts.
  await after('a receipt that nobody has posted', {});
  await post('kothrud', `/purchasing/receipts/${receipt.id}/post`, { acceptWarnings: true });
  await after('its posting, rounded to the rupee as it is printed', {
    'kothrud: bought': 415_00,
    'kothrud: bought before GST': 395_00,
    'kothrud: stock at MRP': 744_00,
    'kothrud: morphine': 120,
    'business: owed to suppliers': 415_00,
    'business: owed to the supplier': 415_00,
    'business: GST on purchases': 19_76,
  });
  // Here the quantity is in tablets, not in strips. 30 of the 120 are a quarter, so 98.75 of the
  // 395 and 4.94 of the 19.76 go back, together 103.69.
  await post('kothrud', '/purchasing/returns', {
    receiptId: receipt.id,
    reason: 'Damaged',
    lines: [{ receiptLineNumber: 1, quantity: 30, locationId: null }],
  });
  await after('goods that go back to the supplier', {
    'kothrud: bought': -103_69,
    'kothrud: bought before GST': -98_75,
    'kothrud: stock at MRP': -186_00,
    'kothrud: morphine': -30,
    'business: owed to suppliers': -103_69,
    'business: owed to the supplier': -103_69,
    'business: GST on purchases': -4_94,
  });
  // The overdue amount falls by the full 200 too, so the payment goes against bills that are
  // already due and not against today's receipt.
  const payment = { supplierId, paidOn: TODAY, allowAdvance: false, ...paid('cash', 200) };
  const paidOut = await post('kothrud', '/purchasing/supplier-payments', payment);
  await after('a supplier who is paid', {
    'kothrud: cash': -200_00,
    'business: owed to suppliers': -200_00,
    'business: overdue to suppliers': -200_00,
    'business: owed to the supplier': -200_00,
  });

  const expense = { category: 'Transport', description: null, ...paid('cash', 120.5) };
  await post('kothrud', '/accounts/expenses', expense);
  await after('an expense', { 'kothrud: cash': -120_50 });
  // The drawer should hold 3000 + 186 - 124 - 200 - 120.50 = 2741.50. With 2740 counted, 1.50 is
  // missing and the cash book follows the count.
  await post('kothrud', '/accounts/cash-counts', { counted: 2740, note: null });
  await after('a drawer in which a rupee and a half is missing', { 'kothrud: cash': -1_50 });

  // 100 tablets are ten strips, worth 620 at MRP and 400 at cost. Between leaving and arriving
  // they are in the stock of neither branch.
  const moved = { productId, batchId, fromLocationId: 'kothrud-shop', toLocationId: null, quantity: 100 };
  const route = { fromBranchId: 'kothrud', toBranchId: 'baner' };
  const transfer = await post('kothrud', '/inventory/transfers', { ...route, lines: [moved] });
  await after('a transfer that leaves', {
    'kothrud: stock at MRP': -620_00,
    'kothrud: cost of all goods': -400_00,
    'kothrud: morphine': -100,
  });
  // With lines null the goods are received as they were sent, so Baner gains just what Kothrud
  // lost.
  const arrival = { toLocationId: 'baner-room', lines: null };
  await post('baner', `/inventory/transfers/${transfer.id}/receive`, arrival);
  await after('its arrival', {
    'baner: stock at MRP': 620_00,
    'baner: cost of all goods': 400_00,
    'baner: morphine': 100,
  });

  // The write-off takes effect at once: two strips leave the stock and nothing is added to what
  // waits for approval.
  const broken = { productId, batchId, locationId: 'baner-room', quantity: -20, newBatch: null, note: null };
  await post('baner', '/inventory/adjustments', { reason: 'Damage', lines: [broken] });
  await after('a write-off', { 'baner: stock at MRP': -124_00, 'baner: morphine': -20 });
  const count = await post('baner', '/inventory/counts', { locationId: 'baner-room' });
  // Everything is counted as expected except the one medicine, which is 5 tablets short.
  const lines = count.lines.map((line: StockCountLine) => ({
    productId: line.productId,
    batchId: line.batchId,
    counted: line.expectedAtStart - (line.productId === productId ? 5 : 0),
  }));
  await ask('PUT', 'baner', `/inventory/counts/${count.id}/lines`, { lines });
  // Submitting leaves the stock alone and only puts an adjustment up for approval. The 5 tablets,
  // worth 31 at MRP, go when it is approved.
  const { adjustmentId } = await post('baner', `/inventory/counts/${count.id}/submit`);
  await after('a count that finds five tablets missing', { 'baner: waiting': 1 });
  await post('baner', `/inventory/adjustments/${adjustmentId}/approve`);
  await after('its approval', {
    'baner: waiting': -1,
    'baner: stock at MRP': -31_00,
    'baner: morphine': -5,
  });

  const shelf = await post('baner', '/inventory/counts', { locationId: 'baner-shop' });
  await sell('baner', 1, 'cash');
  // The clock has moved one minute since the count began, so a count of two minutes ago lies
  // before the first sale. The old quantities are right for that time, and neither sale may show
  // as a difference.
  const onShelf = shelf.lines.map((line: StockCountLine) => {
    return { ...line, counted: line.expectedAtStart, msAgo: 2 * MINUTE_MS };
  });
  await ask('PUT', 'baner', `/inventory/counts/${shelf.id}/lines`, { lines: onShelf });
  await sell('baner', 1, 'cash');
  await post('baner', `/inventory/counts/${shelf.id}/submit`);
  // Two bills of one strip hold 2 × 2.96 = 5.92 of GST, where one bill of two strips held 5.90, as
  // each bill is rounded by itself.
  await after('a count while people buy', {
    'baner: bills': 2,
    'baner: net sales': 124_00,
    'baner: net sales before GST': 118_08,
    'baner: cash': 124_00,
    'baner: stock at MRP': -124_00,
    'baner: morphine': -20,
    'business: GST on sales': 5_92,
  });

  const booksOfMarch = async () => {
    const month = 'from=2026-03-01&to=2026-03-31';
    const books = ['day-book', 'cash-book', 'profit', 'sales-register.csv'].flatMap((book) =>
      ['kothrud', 'baner'].map((branch) =>
        ask('GET', branch, `/reports/${book}?branchId=${branch}&${month}`),
      ),
    );
    // Promise.all keeps the order of the requests, so two readings can be compared as they are.
    return Promise.all(books);
  };
  // The clock belongs to the pharmacy that is closed, so its time is carried over to the new one.
  // Otherwise the figures of the day could not be compared.
  const { now } = pharmacy.clock;
  await pharmacy.close();
  pharmacy = await open();
  pharmacy.clock.now = now;
  await after('a restart of the service', {});

  // 24 days after 10 March is 3 April.
  pharmacy.clock.now += 24 * DAY_MS;
  const march = await booksOfMarch();
  // A sale in each branch gives the new day something to agree on.
  await sell('kothrud', 1, 'cash');
  await sell('baner', 1, 'cash');
  // The daily figures start afresh in a new month, so there is nothing to compare them with and
  // just their agreement is checked.
  before = {};
  await after('the next month', {});
  // Both payments date from March, yet the money moves in the drawers on the day of cancelling:
  // 200 comes back in Kothrud and 50 leaves in Baner.
  await post('kothrud', `/purchasing/supplier-payments/${paidOut.id}/cancel`, { reason: 'Cheque lost' });
  await post('baner', `/customers/collections/${received.id}/cancel`, { reason: 'Wrong customer' });
  await after('payments of March that are cancelled in April', {
    'kothrud: cash': 200_00,
    'baner: cash': -50_00,
    'business: owed by customers': 50_00,
    'business: overdue from customers': 50_00,
    'business: owed by the customer': 50_00,
    'business: owed to suppliers': 200_00,
    'business: overdue to suppliers': 200_00,
    'business: owed to the supplier': 200_00,
  });
  // The books of March read as they did before the cancellations, which belong to April alone.
  expect(await booksOfMarch()).toEqual(march);
}, 60_000);
