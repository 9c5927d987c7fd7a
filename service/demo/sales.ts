/*
 * Makes up past bills and stores them as invoices. Several generators first list plain sales with
 * a time, branch, customer and products; demoSales then shifts those of today, drops what isn't
 * past yet, sorts by time and only then numbers and prices each one. Daily sales, refills and
 * billOf draw from one shared stream of numbers, so an extra draw in one of them changes what
 * comes after it. Account sales and the busy day choose their times and products from streams of
 * their own. Products, customers, batches, locations and settings must be in the state beforehand.
 */
import { needsRegistration } from '@/features/billing/bill/prescriptionNeeds';
import { todayIst } from '@/format/dates';

import type { Demo } from './demo';
import { BRANCHES, PHARMACY } from './organizations';
import { createRandom, type Random } from './random';
import { SHOWCASE } from './showcase';
import { defaultPackOf } from '../catalog/pack';
import type { Product } from '../catalog/product';
import type { Customer } from '../customers/customer';
import { toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { isInterState } from '../sales/billGst';
import type { SaleLine } from '../sales/checkSale';
import { makeInvoice } from '../sales/postSale';
import { priceSale, type SaleTerms } from '../sales/saleQuote';
import type { Invoice } from '../sales/salesInvoice';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import type { PaymentMethod } from '../setup/paymentMethod';
import { settingsOf } from '../setup/settings';
import type { Batch } from '../stock/batch';
import type { Lot } from '../stock/sellingOrder';
import { gstPercentOn } from '../tax/gstRateRule';

/** Who sells what to whom. */
interface Shop extends Pick<SaleTerms, 'settings' | 'gstRateOf'> {
  /** The stock that can be sold, by branch and product. */
  lots: Map<string, SaleTerms['lots']>;
  products: Product[];
  customers: Customer[];
}

interface PastSale {
  /**
   * In milliseconds since the epoch. For a sale of today movedUp may still change it.
   */
  at: number;
  branch: Branch;
  customer?: Customer;
  products: Product[];
  onAccount?: boolean;
  /** Draws the numbers of this sale alone, so that the others stay as they are. */
  random?: Random;
}

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
const DAYS = 100;
const OPENS_AFTER_MS = 9 * 60 * MINUTE_MS;
const OPEN_MINUTES = 12 * 60;

/** How many bills a branch makes a day, the largest branch first. */
const BILLS_A_DAY = [10, 6, 4];

/** What people ask for every day, so that the counter finds it first. */
const BEST_SELLERS: string[] = [
  SHOWCASE.everyday,
  SHOWCASE.prescription,
  SHOWCASE.short,
  SHOWCASE.twoBatches,
];

const BUSY_DAYS_AGO = 12;
const BUSY_BILLS = 120;

const REGULARS = 26;
const REFILLS = 4;
const REFILL_DAYS = 30;
/** A clinic that buys on account, week after week. */
export const ACCOUNT_CUSTOMER = 'b-2';
/**
 * One sale every 4 days, starting yesterday: the oldest is 1 + 23 × 4 = 93 days ago.
 */
const ACCOUNT_SALES = 24;
const ACCOUNT_SALE_DAYS = 4;

const LONG_TERM = ['Metformin', 'Telmisartan', 'Amlodipine', 'Atorvastatin', 'Levothyroxine', 'Losartan'];

const DOCTORS = [
  { doctorName: 'Dr. Anagha Sohoni', doctorRegistrationNumber: 'MMC-48213' },
  { doctorName: 'Dr. Wasim Attar', doctorRegistrationNumber: 'MMC-51774' },
  { doctorName: 'Dr. Neeta Bhagwat', doctorRegistrationNumber: 'MMC-60392' },
];

const WAYS_TO_PAY: Pick<PaymentMethod, 'kind' | 'name'>[] = [
  { kind: 'Cash', name: 'Cash' },
  { kind: 'Upi', name: 'UPI' },
  { kind: 'Card', name: 'Card' },
];

/** Some months of bills: those of the neighbourhood, and of regular patients with their long-term medicines. */
export function demoSales({ state, now }: Demo): void {
  const random = createRandom('sales');
  const shop: Shop = {
    products: state.products.all(),
    customers: state.customers.all(),
    settings: settingsOf(state, PHARMACY),
    lots: new Map(BRANCHES.map((branch) => [branch.id, pastLots(state, branch)])),
    gstRateOf: (code, date) => gstPercentOn(state, PHARMACY, code, date),
  };
  const usual = [
    ...dailySales(shop, now, random),
    ...refillSales(shop, now, random),
    ...accountSales(shop, now),
  ];
  // Moving comes before the filter, or a morning visitor would lose today's bills. Sorting comes
  // before the loop, since numbers are handed out in its order and should rise with time.
  const sales = [...usual, ...busyDay(shop, now, usual)]
    .map((sale) => ({ ...sale, at: movedUp(sale.at, now) }))
    .filter(({ at }) => at < now)
    .sort((a, b) => a.at - b.at);
  for (const sale of sales) {
    const number = nextDocumentNumber(state, 'SI', sale.branch, todayIst(sale.at));
    state.invoices.put(billOf(sale, number, shop, sale.random ?? random));
  }
}

/** The past took its stock before it was counted: it sold from a product's newest batch as much as it wanted. */
function pastLots({ batches, locations }: State, { id: branchId }: Branch): Map<string, Lot[]> {
  // A branch without a default receiving location gets empty lots, so nothing counts as in stock
  // there.
  const [location] = locations.where({ branchId, isDefaultReceiving: true });
  const lotOf = (batch: Batch) =>
    location ? [{ batch, location, path: location.name, units: Infinity, reported: 0 }] : [];
  // A Map keeps the last entry of a key: of several batches of a product only the one listed last
  // remains.
  return new Map(batches.all().map((batch) => [batch.productId, lotOf(batch)]));
}

/** What the largest branch has to sell. */
function sellableProducts({ products, lots }: Shop, now: number): Product[] {
  // Looks at the first branch and at today's date, also for sales long ago. The dates are
  // year-first text, so comparing them as text follows the calendar, and a batch that expires
  // today still counts.
  const isInStock = ({ id }: Product) =>
    lots
      .get(BRANCHES[0].id)
      ?.get(id)
      ?.some(({ batch }) => batch.expiryDate >= todayIst(now)) ?? false;
  return products.filter((product) => product.isActive && product.hsnCode && isInStock(product));
}

function dailySales(shop: Shop, now: number, random: Random): PastSale[] {
  const { customers } = shop;
  const sellable = sellableProducts(shop, now);
  // All sellable products of one manufacturer, the one whose product happens to come first. With
  // nothing sellable the list is empty.
  const popular = sellable.filter(
    ({ manufacturerName }) => manufacturerName === sellable[0]?.manufacturerName,
  );
  const bestSellers = sellable.filter(({ name }) => BEST_SELLERS.includes(name));
  // Of a hundred picks about 10 are best sellers, 63 (70% of the other 90) are popular and 27 come
  // from the whole range, which includes the first two groups.
  const pick = () => {
    if (random.chance(10)) return random.pick(bestSellers);
    return random.pick(random.chance(70) ? popular : sellable);
  };
  const basket = () => Array.from({ length: random.pick([1, 1, 2, 2, 3, 5]) }, pick);
  // Counts from 0, so today is one of the 101 days. The largest branch draws 1 to 20 bills a day,
  // which averages close to its 10. The Set drops repeated picks, so a basket of 5 can end up with
  // fewer products.
  return Array.from({ length: DAYS + 1 }, (_, daysAgo) => openingTime(now, daysAgo)).flatMap((opening) =>
    BRANCHES.flatMap((branch, position) =>
      Array.from({ length: random.between(1, 2 * (BILLS_A_DAY[position] ?? 0)) }, () => ({
        at: opening + random.between(1, OPEN_MINUTES) * MINUTE_MS,
        branch,
        customer: random.chance(35) ? random.pick(customers) : undefined,
        products: [...new Set(basket())],
      })),
    ),
  );
}

/** The same medicines every month: most are due again about now, and some patients stayed away. */
function refillSales({ products, customers }: Shop, now: number, random: Random): PastSale[] {
  // The first product of each generic name; the empty list makes flatMap drop a name that no
  // product has.
  const longTerm = LONG_TERM.flatMap(
    (name) => products.find(({ genericName }) => genericName === name) ?? [],
  );
  return customers.slice(0, REGULARS).flatMap((customer) => {
    const branch = random.pick(BRANCHES);
    // With a refill every 30 days, a last purchase 8 to 38 days ago means due in 22 days up to 8
    // days late. The one in five with 50 to 75 days is at least 20 days late.
    const lastDaysAgo = random.chance(20) ? random.between(50, 75) : random.between(8, 38);
    // Drawn once per customer, outside the refills, so that each refill repeats the same
    // medicines. Both picks may hit the same product, which leaves just one.
    const medicines = new Set([random.pick(longTerm), random.pick(longTerm)]);
    // Goes back from the last purchase: one of 20 days ago is joined by others 50, 80 and 110 days
    // ago.
    return Array.from({ length: REFILLS }, (_, refill) => ({
      at: openingTime(now, lastDaysAgo + refill * REFILL_DAYS) + random.between(1, OPEN_MINUTES) * MINUTE_MS,
      branch,
      customer,
      products: [...medicines],
    }));
  });
}

function accountSales({ products, customers }: Shop, now: number): PastSale[] {
  // A stream of its own, so that the times and products chosen here don't shift those of the daily
  // sales and refills. The bills themselves are still filled in from the shared stream.
  const random = createRandom('account sales');
  const longTerm = products.filter(({ genericName }) => LONG_TERM.includes(genericName ?? ''));
  return Array.from({ length: ACCOUNT_SALES }, (_, sale) => ({
    at: openingTime(now, 1 + sale * ACCOUNT_SALE_DAYS) + random.between(1, OPEN_MINUTES) * MINUTE_MS,
    branch: BRANCHES[0],
    customer: customers.find(({ id }) => id === ACCOUNT_CUSTOMER),
    products: [...new Set([random.pick(longTerm), random.pick(longTerm), random.pick(longTerm)])],
    onAccount: true,
  }));
}

/** A health camp next door: the largest branch made more bills than fit on a page. */
function busyDay(shop: Shop, now: number, sales: readonly PastSale[]): PastSale[] {
  const [branch] = BRANCHES;
  const random = createRandom('busy day');
  const sellable = sellableProducts(shop, now);
  const opening = openingTime(now, BUSY_DAYS_AGO);
  // Bills this branch already has on that day. Comparing branches by identity works because the
  // generators take them from the same BRANCHES array.
  const usual = sales.filter(
    (sale) => sale.branch === branch && sale.at >= opening && sale.at < opening + DAY_MS,
  );
  // Fills the day up to 120 bills: with 15 usual ones it adds 105. If there were more than 120
  // already, the negative length would give an empty array.
  return Array.from({ length: BUSY_BILLS - usual.length }, () => ({
    at: opening + random.between(1, OPEN_MINUTES) * MINUTE_MS,
    branch,
    products: [random.pick(sellable)],
    random,
  }));
}

function openingTime(now: number, daysAgo: number): number {
  // Takes the calendar day in India, then its midnight with a fixed offset, so the result doesn't
  // depend on the time zone of the machine. India has no clock changes, so stepping back by full
  // days can't skip or repeat a date.
  return Date.parse(`${todayIst(now - daysAgo * DAY_MS)}T00:00:00+05:30`) + OPENS_AFTER_MS;
}

/** Who tries the app at night or in the morning finds bills of today all the same: they are moved before now. */
function movedUp(at: number, now: number): number {
  const opening = openingTime(now, 0);
  const midnight = opening - OPENS_AFTER_MS;
  // Earlier days stay as they are. From noon on today's sales do too, and those still ahead are
  // left to the filter in demoSales.
  if (at < opening || now - midnight >= DAY_MS / 2) return at;
  // Squeezes the opening hours into the time since midnight. At 06:00 a sale of 15:00, halfway
  // through the 12 hours, moves to 03:00. One at the very end lands on now itself and is filtered
  // out.
  return midnight + Math.floor(((at - opening) / (OPEN_MINUTES * MINUTE_MS)) * (now - midnight));
}

function billOf(
  { at, branch, customer, products, onAccount = false }: PastSale,
  number: string,
  shop: Shop,
  random: Random,
): Invoice {
  // Line numbers start at 1. The quantities are drawn here, before doctor, credit and payment;
  // changing that order changes the bills that follow.
  const lines = products.map((product, index) => saleLine(product, index + 1, random));
  // Priced for the day of the sale, not for today. Whether it crosses a state border depends on
  // the branch and the customer.
  const quote = priceSale({}, lines, {
    ...shop,
    lots: shop.lots.get(branch.id) ?? new Map(),
    today: todayIst(at),
    isInterState: isInterState(branch, customer),
  });

  // Drawn for each bill, even one that needs no prescription and drops it below, so the number of
  // draws doesn't depend on that.
  const doctor = random.pick(DOCTORS);
  const prescription = {
    ...doctor,
    doctorRegistrationNumber: products.some(needsRegistration) ? doctor.doctorRegistrationNumber : null,
    patientName: customer?.name ?? 'Vimal Sathe',
  };
  // Without a customer there is nobody to owe the money, so credit isn't even drawn unless the
  // sale is on account.
  const isOnCredit = onAccount || (customer !== undefined && random.chance(12));
  const { kind, name: methodName } = random.pick(WAYS_TO_PAY);
  // Goes either wholly into one payment or wholly into the credit amount, so the two together
  // match what is payable.
  const amount = toRupees(quote.payable);
  return makeInvoice({
    id: `i-${number.replaceAll('/', '-')}`,
    branch,
    number,
    at,
    createdByName: 'Pooja Salunkhe',
    customer,
    prescription: products.some(({ requiresPrescription }) => requiresPrescription) ? prescription : null,
    quote,
    payments: isOnCredit ? [] : [{ kind, methodName, amount, reference: null, change: null }],
    creditAmount: isOnCredit ? amount : 0,
    loyaltyPoints: 0,
    pointsSpent: 0,
  });
}

function saleLine(product: Product, number: number, random: Random): SaleLine {
  const pack = defaultPackOf(product);
  // Quantities are counted in single units, while people buy whole packs: 2 strips of 10 become 20
  // units. A product without a default pack is sold by the unit.
  const unitsPerSaleUnit = pack?.unitsPerPack ?? 1;
  return {
    number,
    product,
    saleUnitName: pack?.name ?? '',
    unitsPerSaleUnit,
    units: random.pick([1, 1, 1, 2, 3]) * unitsPerSaleUnit,
    batch: undefined,
    discountPercent: product.defaultDiscountPercent ?? 0,
    source: undefined,
  };
}
