/*
 * Lays out the printed register of one kind of controlled medicine for a branch and period.
 * entriesOf joins the stock moves to their products, and drugRegister then goes one of two ways.
 * Schedule H1 becomes a single table in order of days; the other kinds get a table per medicine
 * with a running balance, followed by a list of those without entries. The balances come from
 * accountsOf, which starts at today's stock and works backwards, so it needs the moves up to now
 * and not just those of the period.
 */
import type { RegisterKind } from '@/features/reports/drugRegisters/drugRegister';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { unbroken } from '@/format/lineBreaks';
import { formatQuantity } from '@/format/money';

import { stockMoves, type StockMove } from './stockMoves';
import { belongsInto, wasEverIn } from '../catalog/formerSchedules';
import { unitWord, type Product } from '../catalog/product';
import { given, labelled } from '../printing/printedTexts';
import type { Cell, PrintedReport, PrintedTable } from '../printing/reportHtml';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { exactQuantity } from '../stock/quantity';

const TITLES: Record<RegisterKind, string> = {
  ScheduleH1: 'SCHEDULE H1 REGISTER',
  ScheduleX: 'SCHEDULE X REGISTER',
  Narcotic: 'NARCOTICS REGISTER',
};

/**
 * Both kinds of table share these columns. detailsOf must give its cells in this order, and the
 * opening row in accountTable counts on there being seven.
 */
const DETAILS = ['Batch', 'Expiry', '#Received', '#Issued', 'Document', 'From or to', 'Doctor'];

/** A register that a pharmacy must keep of medicines that are easily misused. */
export function drugRegister(
  service: Service,
  branch: Branch,
  period: ReportRange,
  kind: RegisterKind,
): PrintedReport {
  // The type promises a known kind, but a value from outside may be another; one without a title
  // is refused before any stock is read.
  const title = TITLES[kind] ?? refuse('http_error', { status: 400 });
  const { organizationId } = branch;
  // Medicines that have since left the schedule are included, as they may have entries from the
  // time when they belonged to it. isRegistered then decides for each entry.
  const medicines = service.state.products
    .where({ organizationId })
    .filter((product) => wasEverIn(kind, product))
    .sort((a, b) => a.name.localeCompare(b.name));
  // Judges by the moment of the move where that is known, otherwise by its day, and not by the
  // product's schedule of today.
  const isRegistered = ({ product, at, date }: Entry) => belongsInto(kind, product, at ?? date);
  if (kind === 'ScheduleH1') {
    const table = dayTable(entriesOf(service, branch, period, medicines).filter(isRegistered));
    return { ...period, title, isRegister: true, tables: [table] };
  }
  const accounts = accountsOf(service, branch, period, medicines, isRegistered);
  const moved = accounts.filter(({ entries }) => entries.length > 0);
  // Midnight at the end of the last day in India, as UTC: for 2026-03-10 this is
  // 2026-03-10T18:30:00.000Z.
  const atEnd = new Date(`${period.to}T24:00+05:30`).toISOString();
  // Only medicines that belong to the register when the period ends can be listed as unmoved. One
  // that has entries gets its own table even if it left the schedule before then.
  const kept = accounts.filter(({ product }) => belongsInto(kind, product, atEnd));
  const tables = [...moved.map((account) => accountTable(account, period.from)), restTable(kept)];
  return { ...period, title, isRegister: true, tables };
}

interface Entry extends StockMove {
  product: Product;
}

/**
 * Each entry carries the very product object that was passed in; accountsOf relies on this when it
 * compares products by identity.
 */
function entriesOf({ state }: Service, { id }: Branch, period: ReportRange, medicines: Product[]): Entry[] {
  const products = new Map(medicines.map((product) => [product.id, product]));
  return stockMoves(state, id, period, ({ productId }) => products.has(productId)).flatMap((move) => {
    const product = products.get(move.productId);
    return product ? [{ ...move, product }] : [];
  });
}

/** All medicines together, day by day. */
function dayTable(entries: Entry[]): PrintedTable {
  return {
    headings: ['Date', 'Medicine', ...DETAILS],
    rows: entries.map((entry) => [
      dayOf(entry.date),
      entry.product.name,
      ...detailsOf({ ...entry, party: entry.party.slice(0, 1) }),
    ]),
    empty: 'Nothing was received or issued in this period.',
  };
}

/**
 * The balance is that of the whole branch, over all batches of the medicine.
 */
interface AccountEntry extends Entry {
  /** What was left after it. */
  balance: number;
}

/** What there was of a medicine before the first entry of the period, and what came and went then. */
interface Account {
  product: Product;
  opening: number;
  entries: AccountEntry[];
}

/** What lies on the shelf is known only for now: from there they count back. */
function accountsOf(
  service: Service,
  branch: Branch,
  { from, to }: ReportRange,
  medicines: Product[],
  isRegistered: (entry: Entry) => boolean,
): Account[] {
  // Reads on to today, beyond the period, because every move since its start has to be taken off
  // today's stock.
  const all = entriesOf(service, branch, { from, to: todayIst(service.now()) }, medicines);
  return medicines.map((product) => {
    const own = all.filter((entry) => entry.product === product);
    const onShelf = service.state.stock.where({ branchId: branch.id, productId: product.id });
    // With 70 on the shelf now and moves of +100, -40 and -10 since the period began, there were
    // 70 - 50 = 20 at first. The balances then run 120, 80, 70.
    const atFirst =
      onShelf.reduce((sum, { quantity }) => sum + quantity, 0) -
      own.reduce((sum, { units }) => sum + units, 0);
    let balance = atFirst;
    // The balance must run over all moves, oldest first, before any are filtered out. A move that
    // isn't registered still changes what is on the shelf, and leaving it out earlier would shift
    // each balance after it.
    const entries = own
      .map((entry) => {
        balance = exactQuantity(balance + entry.units);
        return { ...entry, balance };
      })
      .filter((entry) => entry.date <= to && isRegistered(entry));
    // The opening is counted back from the first entry shown, since moves that aren't registered
    // may come before it. With 20 at first, an unregistered +30 and then a registered -5, the
    // balance is 45 and the opening 45 + 5 = 50, so the printed column adds up.
    const [first] = entries;
    return { product, opening: exactQuantity(first ? first.balance - first.units : atFirst), entries };
  });
}

/** A medicine's own table, which says after each entry how much is left. */
function accountTable({ product, opening, entries }: Account, from: string): PrintedTable {
  // Fills the last five columns, from Document to the signature; the five cells before it in the
  // row are the date and four blanks. The words so stand under Document and the quantity under
  // Balance.
  const brought = ['Opening balance', '', '', quantityOf(product, opening), ''];
  const rows = entries.map((entry) => [
    dayOf(entry.date),
    ...detailsOf(entry),
    quantityOf(product, entry.balance),
    '',
  ]);
  // The opening row is always there, so the text for an empty table isn't needed.
  return {
    title: given(product.name, labelled('Mfr', product.manufacturerName)).join(' · '),
    headings: ['Date', ...DETAILS, '#Balance', unbroken("Pharmacist's signature")],
    rows: [[dayOf(from), '', '', '', '', ...brought], ...rows],
    empty: '',
  };
}

/** What lies there of the medicines of which nothing came or went. */
function restTable(accounts: Account[]): PrintedTable {
  // Takes all accounts that belong at the period's end and leaves out those with entries, as these
  // have a table of their own.
  const rest = accounts.filter(({ entries }) => entries.length === 0);
  return {
    title: 'Medicines that were neither received nor issued',
    headings: ['Medicine', 'Manufacturer', '#Balance'],
    rows: rest.map(({ product, opening }) => [
      product.name,
      product.manufacturerName,
      quantityOf(product, opening),
    ]),
    empty: 'None.',
  };
}

function dayOf(date: string): string {
  return unbroken(formatBusinessDate(date));
}

/**
 * The sign of units picks the column: 30 is printed as received, -12 as 12 issued. Neither column
 * shows a minus, and zero leaves both blank.
 */
function detailsOf({ product, units, ...move }: Entry): Cell[] {
  return [
    move.batchNumber,
    formatExpiry(move.expiryDate),
    units > 0 ? quantityOf(product, units) : '',
    units < 0 ? quantityOf(product, -units) : '',
    move.document,
    move.party,
    move.doctor ?? null,
  ];
}

function quantityOf(product: Product, units: number): string {
  return `${formatQuantity(units)} ${unitWord(product, units)}`;
}
