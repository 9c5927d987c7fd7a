/*
 * Builds demo records around a given moment: products, inbox items, and the refills, dues and
 * deliveries to follow up. Dates are offsets from that moment, so the picture looks the same
 * whenever it is made. Nothing is stored here; the functions return plain records. Products and
 * customers come from shared tables, which keeps their ids and names the same wherever they turn
 * up.
 */
import type { Delivery, InboxItem, Payable, Product, Receivable, Refill } from './state';

const HOUR_MS = 60 * 60_000;
const DAY_MS = 24 * HOUR_MS;
const INDIA_MS = 5.5 * HOUR_MS;

/** The date in India so many days from now, as "2026-03-31". */
function day(now: number, days: number): string {
  // toISOString prints UTC, so the time is first moved ahead by India's 5.5 hours. At 20:00 UTC on
  // 2026-03-30 it is 01:30 in India, and day(now, 0) gives "2026-03-31".
  return new Date(now + INDIA_MS + days * DAY_MS).toISOString().slice(0, 10);
}

/**
 * The order counts: demoFollowUps picks medicines by position, starting at 0.
 */
const MEDICINES = [
  ['Paracetamol 650 mg Tablets', '8904510210176'],
  ['Metformin 500 mg SR Tablets', '8904510211548'],
  ['Telmisartan 40 mg Tablets', '8904510212910'],
  ['Amlodipine 5 mg Tablets', '8904510214280'],
  ['Atorvastatin 10 mg Tablets', '8904510215652'],
  ['Levothyroxine 50 mcg Tablets', '8904510217021'],
  ['Pantoprazole 40 mg Tablets', '8904510218394'],
  ['Cetirizine 10 mg Tablets', '8904510219766'],
  ['Amoxicillin 500 mg Capsules', '8904510221134'],
  ['Oral Rehydration Salts 21.8 g', '8904510222506'],
  ['Salbutamol 100 mcg Inhaler', '8904510223879'],
  ['Povidone-Iodine 5% Ointment', '8904510225248'],
] as const;

/**
 * Ids come from the barcode, so repeated calls give the same products the same ids.
 */
export function demoProducts(organizationId: string): Product[] {
  return MEDICINES.map(([name, barcode]) => ({
    id: `p-${barcode}`,
    organizationId,
    name,
    barcodes: [barcode],
  }));
}

/** Some weeks of stock adjustments, the latest ones unread, and an alert for the operator. */
export function demoInbox(now: number): InboxItem[] {
  // One a day, oldest first: index 0 is 26 days old and index 25 one day old. The last three, at
  // 3, 2 and 1 days, are unread.
  const adjustments = Array.from({ length: 26 }, (_, index) => {
    const daysAgo = 26 - index;
    return {
      type: 'adjustment.submitted',
      branchId: 'kothrud',
      payload: {},
      read: daysAgo > 3,
      occurredAt: new Date(now - daysAgo * DAY_MS).toISOString(),
    };
  });
  const alert = {
    type: 'platform.retention_alert',
    payload: { alert: 'storage_low' },
    read: false,
    occurredAt: new Date(now - 2 * HOUR_MS).toISOString(),
  };
  // Owner and manager each get their own copy of the 26 adjustments, with ids such as "owner-0";
  // with the alert that makes 53 items.
  return [
    ...['owner', 'manager'].flatMap((userId) =>
      adjustments.map((item, index) => ({ ...item, id: `${userId}-${index}`, userId })),
    ),
    { ...alert, id: 'operator-0', userId: 'operator' },
  ];
}

/**
 * Spread into refills and receivables, so that one person has the same id in both. A null mobile
 * shows the case of a customer without a number.
 */
const CUSTOMERS = {
  sunanda: { customerId: 'c-1', customerName: 'Sunanda Gokhale', mobile: '9000000101' },
  prakash: { customerId: 'c-2', customerName: 'Prakash Wagle', mobile: '9000000102' },
  noorjahan: { customerId: 'c-3', customerName: 'Noorjahan Tamboli', mobile: '9000000103' },
  devidas: { customerId: 'c-4', customerName: 'Devidas Kamble', mobile: null },
  lata: { customerId: 'c-5', customerName: 'Lata Chitnis', mobile: '9000000105' },
  joseph: { customerId: 'c-6', customerName: 'Joseph Almeida', mobile: '9000000106' },
};

/** Refills, dues and deliveries as they stand on any working day. */
export function demoFollowUps(organizationId: string, now: number) {
  const { sunanda, prakash, noorjahan, devidas, lata, joseph } = CUSTOMERS;
  // items(1, 2) gives Metformin and Telmisartan. The result follows the order of MEDICINES, not
  // that of the arguments, and a position outside the list adds nothing.
  const items = (...positions: number[]) =>
    demoProducts(organizationId)
      .filter((_, position) => positions.includes(position))
      .map(({ id, name }) => ({ productId: id, productName: name }));

  const refills: Refill[] = [
    { organizationId, kind: 'Refill', ...sunanda, dueOn: day(now, -1), items: items(1, 2) },
    { organizationId, kind: 'Refill', ...prakash, dueOn: day(now, 0), items: items(3) },
    { organizationId, kind: 'Refill', ...devidas, dueOn: day(now, 1), items: items(4, 5) },
    { organizationId, kind: 'Refill', ...lata, dueOn: day(now, 2), items: items(5) },
    { organizationId, kind: 'Stopped', ...joseph, dueOn: day(now, -23), items: items(1) },
  ];

  // A negative oldestInDays lies in the past; null means that nothing is unpaid.
  const due = (balance: number, overdue: number, dueWithin7Days: number, oldestInDays: number | null) => ({
    balance,
    overdue,
    dueWithin7Days,
    oldestUnpaidDueDate: oldestInDays === null ? null : day(now, oldestInDays),
  });
  // The balance may exceed the two other sums: of Noorjahan's 3480, 2150 is overdue and 700 due
  // within the week, which leaves 630 for later. Lata's negative balance is money in her favour,
  // hence no due date.
  const receivables: Receivable[] = [
    { organizationId, ...noorjahan, ...due(3480, 2150, 700, -16) },
    { organizationId, ...devidas, ...due(1265.5, 1265.5, 0, -4) },
    { organizationId, ...prakash, ...due(890, 0, 890, 5) },
    { organizationId, ...lata, ...due(-500, 0, 0, null) },
  ];
  // Amounts and days have to agree: the oldest bill of Konkan Surgicals is due in 19 days, so both
  // its overdue and its seven-day sum are 0.
  const payables: Payable[] = [
    {
      organizationId,
      supplierId: 's-1',
      supplierName: 'Sahyog Pharma Agencies',
      ...due(84250, 21600, 18400, -9),
    },
    { organizationId, supplierId: 's-2', supplierName: 'Matoshree Distributors', ...due(36720, 0, 12300, 3) },
    { organizationId, supplierId: 's-3', supplierName: 'Konkan Surgicals', ...due(5140, 0, 0, 19) },
  ];

  // Spread first in each delivery, so that fields written after it win. The const assertion keeps
  // 'Pending' a literal, as a plain string would not fit a narrower status type.
  const door = { phone: null, deliveredBy: null, collectAmount: 0, status: 'Pending' } as const;
  const deliveries: Delivery[] = [
    {
      ...door,
      id: 'd-1',
      branchId: 'kothrud',
      invoiceNumber: 'KTD/01841',
      customerName: sunanda.customerName,
      phone: sunanda.mobile,
      address: '12 Mayur Colony, Kothrud, Pune 411038',
      collectAmount: 642,
    },
    {
      ...door,
      id: 'd-2',
      branchId: 'kothrud',
      invoiceNumber: 'KTD/01846',
      customerName: null,
      address: 'B-4 Paud Road, Kothrud, Pune 411038',
      deliveredBy: 'Ganesh',
      status: 'OutForDelivery',
    },
    {
      ...door,
      id: 'd-3',
      branchId: 'baner',
      invoiceNumber: 'BNR/00977',
      customerName: joseph.customerName,
      phone: joseph.mobile,
      address: '7 Pashan Link Road, Baner, Pune 411045',
    },
  ];
  return { refills, receivables, payables, deliveries };
}
