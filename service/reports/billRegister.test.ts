/*
 * Reads the sales and purchase registers as CSV text from a test pharmacy and checks their sums,
 * columns, permissions and escaping, and then which periods a report accepts. The pharmacy is
 * shared, so the tests that alter a bill's amounts or status put them back. The test with the
 * formulas leaves its customer and branch names changed, which the period test after it does not
 * notice, as it looks at the status of the answer alone.
 */
import { sumInPaise } from '../money/amounts';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeAll(async () => {
  pharmacy = await openTestPharmacy();
});
afterAll(() => pharmacy.close());

const OWNER = { as: 'owner', branch: 'kothrud' };
const SPAN = 'branchId=kothrud&from=2026-02-01&to=2026-02-28';

/**
 * Adds up the last column in paise, without the heading row. Counting from the end keeps a comma
 * inside a name from shifting the column.
 */
const totalOf = (csv: string) =>
  csv
    .trim()
    .split('\r\n')
    .slice(1)
    .reduce((sum, line) => sum + Math.round(Number(line.split(',').at(-1)) * 100), 0);

it("adds up to the paisa to the month's net sales", async () => {
  const { ask } = pharmacy;
  const { body: csv } = await ask('GET', `/reports/sales-register.csv?${SPAN}`, OWNER);
  const { body: summary } = await ask('GET', `/reports/sales-summary?${SPAN}`, OWNER);
  const net = summary.days.reduce(
    (sum: number, { netSales }: { netSales: number }) => sum + Math.round(netSales * 100),
    0,
  );
  // Makes sure that the month has something to take off, or the sum would not test the sign of a
  // credit note.
  expect(csv).toContain('Credit note');
  expect(totalOf(csv)).toBe(net);
});

it('has a column for exempt goods and for those of each rate, and every row adds up', async () => {
  const { ask, state } = pharmacy;
  const [bill] = state.invoices.where({ branchId: 'kothrud', invoiceDate: '2026-02-03' });
  const [line] = bill?.lines ?? [];
  if (!bill || !line) throw new Error('Nothing was sold on that day.');
  // Two lines of 105 with tax included: the exempt one is worth 105, the one at 5% is worth 100
  // with 5 of tax. That gives 205 taxable, 2.5 each of CGST and SGST, and 210 to pay.
  const sold = [0, 5].map((ratePercent) => ({ ...line, ratePercent, net: 105 }));
  const taxes = { taxableTotal: 205, cgstTotal: 2.5, sgstTotal: 2.5, roundOff: 0, payable: 210 };
  state.invoices.change(bill.id, { ...taxes, lines: sold });

  for (const register of ['sales', 'purchase']) {
    const { body } = await ask('GET', `/reports/${register}-register.csv?${SPAN}`, OWNER);
    const [headings = '', ...rows]: string[] = body.trim().split('\r\n');
    expect(headings).toContain('GSTIN,Exempt value,Taxable at 5%,Taxable at 12%,Taxable at 18%,CGST,');
    // Both registers begin with six columns of facts; all columns after them are amounts.
    const columns = headings.split(',').length - 6;
    const amounts = rows.map((row) => row.split(',').slice(-columns).map(Number));
    // Reversed, a row begins with its total, and the rest are the values, taxes and rounding that
    // must make it up.
    for (const [total = 0, ...parts] of amounts.map((row) => row.reverse())) {
      expect(sumInPaise(parts)).toBe(sumInPaise([total]));
    }
  }
  const { body } = await ask('GET', `/reports/sales-register.csv?${SPAN}`, OWNER);
  // The amounts in order: exempt, 5%, 12%, 18%, CGST, SGST, IGST, round off, total.
  expect(body).toMatch(new RegExp(`,${bill.number},.*,105,100,0,0,2.5,2.5,0,0,210\r`));
  // Puts back the bill as it was read, for the tests that follow.
  state.invoices.put(bill);
});

it('lists the credit note of a cancelled bill with nothing taken back, as the GST return does', async () => {
  const { ask, state } = pharmacy;
  const note = state.salesReturns
    .where({ branchId: 'kothrud' })
    .find(({ returnDate }) => returnDate > '2026-02-01');
  // A function, because the register has to be fetched again after the bill is cancelled.
  const register = async () => (await ask('GET', `/reports/sales-register.csv?${SPAN}`, OWNER)).body;
  expect(await register()).toContain(`,Credit note,${note?.number},`);
  const { status } = state.invoices.get(note?.invoiceId ?? '') ?? {};
  state.invoices.change(note?.invoiceId ?? '', { status: 'Cancelled' });
  expect(await register()).toMatch(new RegExp(`,Cancelled credit note,${note?.number},.*,0,0,0,0,0,0\r`));
  state.invoices.change(note?.invoiceId ?? '', { status });
});

it('lists what was bought by the date of the supplier, and is only for who may see money', async () => {
  const { ask } = pharmacy;
  const path = `/reports/purchase-register.csv?${SPAN}`;
  expect((await ask('GET', path, OWNER)).body).toMatch(/^Date,Supplier invoice,.*\r\n2026-02-/);
  expect((await ask('GET', path, { as: 'cashier', branch: 'kothrud' })).status).toBe(403);
});

it('never lets a name become a formula in a spreadsheet', async () => {
  const { ask, state } = pharmacy;
  const [bill] = state.invoices.where({ branchId: 'kothrud', invoiceDate: '2026-02-02' });
  state.invoices.change(bill?.id ?? '', { customerName: '=HYPERLINK("http://x","Rao")' });
  const { body } = await ask('GET', `/reports/sales-register.csv?${SPAN}`, OWNER);
  // The apostrophe in front makes a spreadsheet take the cell as text. Since the name holds quotes
  // and a comma, the whole cell is quoted and its inner quotes are doubled.
  expect(body).toContain(`"'=HYPERLINK(""http://x"",""Rao"")"`);

  // The accounts file has the branch name in its first row, so that row needs the same care.
  state.branches.change('kothrud', { name: '=1+1' });
  const accounts = await ask('GET', `/reports/accounts.csv?${SPAN}`, OWNER);
  expect(accounts.body).toMatch(/^Accounts,'=1\+1,/);
});

// In turn: an end still to come is allowed; a start still to come is refused; 30 February does not
// exist; 367 days, counting both ends, are too many; 366 are allowed.
it.each([
  ['from=2026-03-05&to=2026-03-31', 200],
  ['from=2026-03-11&to=2026-03-31', 422],
  ['from=2026-03-05&to=2026-02-30', 422],
  ['from=2025-03-09&to=2026-03-10', 422],
  ['from=2025-03-10&to=2026-03-10', 200],
])('accepts a period of up to a year that has begun: %s', async (span, status) => {
  const path = `/reports/sales-summary?branchId=kothrud&${span}`;
  expect((await pharmacy.ask('GET', path, OWNER)).status).toBe(status);
});
