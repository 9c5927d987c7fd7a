/*
 * Drives the printer routes over a test pharmacy that is new for each test, mostly as a user of
 * the Baner branch. The tests follow the default mark and the version numbers from printer to
 * printer, check at which field a bad value is reported, and print a receipt to see that the
 * printer's width reaches the paper.
 */
import type { PrinterPreset, PrinterProfile } from '@/features/setup/printers/printerProfile';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const ask = async (method: 'GET' | 'POST' | 'PUT', path = '', body?: object, as = 'baner') =>
  (await pharmacy.ask(method, `/printer-profiles${path}`, { as, branch: 'baner', body })).body;

const PAPER = {
  widthMm: 80,
  lengthMm: 0,
  marginTopMm: 0,
  marginBottomMm: 0,
  marginLeftMm: 4,
  marginRightMm: 4,
};
/**
 * A good receipt printer, which the tests change in one respect at a time.
 */
const RECEIPT = {
  name: 'Side counter',
  kind: 'ThermalReceipt',
  branchId: 'baner',
  paper: PAPER,
  charactersPerLine: 42,
  isDefault: true,
};

it('accepts each of its own presets as a printer', async () => {
  const presets: PrinterPreset[] = await ask('GET', '/presets');
  // `key` and `note` belong to the preset only. The name stays, since a printer needs one.
  for (const { key: _, note: __, ...preset } of presets) {
    expect(await ask('POST', '', { ...preset, branchId: null, isDefault: false })).toMatchObject(preset);
  }
  expect(presets.map(({ charactersPerLine }) => charactersPerLine)).toEqual([48, 32, null, null]);
});

it('has one default printer of a kind at each place', async () => {
  const defaults = async () => {
    const all: PrinterProfile[] = await ask('GET', '?includeInactive=true');
    return all.filter(({ isDefault }) => isDefault).map(({ name }) => name);
  };
  // Both ask to be the default at the same place, so 'Window' takes the mark from 'Side counter'.
  // 'Counter printer' keeps its mark, as it isn't of the same place and kind.
  const first = await ask('POST', '', RECEIPT);
  const second = await ask('POST', '', { ...RECEIPT, name: 'Window' });
  expect(await defaults()).toEqual(['Counter printer', 'Window']);

  // Losing the mark raised the first printer's version from 1 to 2, so the version from its
  // creation is out of date.
  const changed = { ...RECEIPT, version: first.version };
  expect((await ask('PUT', `/${first.id}`, changed)).code).toBe('concurrency_conflict');
  await ask('PUT', `/${first.id}`, { ...changed, version: first.version + 1 });
  expect(await defaults()).toEqual(['Counter printer', 'Side counter']);

  await ask('POST', `/${first.id}/deactivate`);
  expect(await defaults()).toEqual(['Counter printer']);
  // The versions of the first printer: 1 when added, 2 on losing the mark, 3 on getting it back, 4
  // when turned off. That makes the first version plus 3.
  const off = await ask('PUT', `/${first.id}`, { ...changed, version: first.version + 3 });
  expect(off.code).toBe('printer_profile.inactive');
  expect(second.isDefault).toBe(true);
});

// The whole list of error fields is compared, so a row also fails if a second field is blamed. The
// last row is refused because its paper has length 0, which a page printer can't have.
it.each([
  [{ name: '' }, 'name'],
  [{ charactersPerLine: 12 }, 'charactersPerLine'],
  [{ paper: { ...PAPER, widthMm: 8 } }, 'paper.widthMm'],
  [{ paper: { ...PAPER, widthMm: 72.55 } }, 'paper.widthMm'],
  [{ paper: { ...PAPER, marginLeftMm: 78 } }, 'paper.marginLeftMm'],
  [{ kind: 'PageDocument' }, 'paper.lengthMm'],
])('refuses %o at its field', async (given, field) => {
  expect(Object.keys((await ask('POST', '', { ...RECEIPT, ...given })).errors)).toEqual([field]);
});

it('lets a branch look after its own printers, and prints receipts as wide as they are', async () => {
  const elsewhere = await ask('POST', '', { ...RECEIPT, branchId: 'kothrud' });
  expect(elsewhere.code).toBe('auth.branch_unavailable');
  const { id } = await ask('POST', '', RECEIPT);
  const [invoice] = pharmacy.state.invoices.where({ branchId: 'baner' });
  const path = `/sales/invoices/${invoice?.id}/print/text?printerProfileId=${id}`;
  const { body: receipt } = await pharmacy.ask('GET', path, { as: 'owner', branch: 'baner' });
  const widths = String(receipt)
    .split('\n')
    .map(({ length }) => length);
  // 42 is this printer's own width; the usual 48 would show that it was passed over.
  expect(Math.max(...widths)).toBe(42);
});
