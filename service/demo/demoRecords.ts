/*
 * Builds one coherent set of demo records for an organization, from its settings to its sales and
 * ledgers. A single random generator passes through the steps, so the order of the calls helps
 * decide the values. Stock is built from the priced products, sales need both, and the customer
 * ledger and the deliveries are read off the finished invoices.
 */
import { todayIst } from '@/format/dates';

import { demoCustomers, demoSuppliers } from './customers';
import { demoCustomerLedger, demoSupplierLedger } from './ledgers';
import { demoProducts } from './products';
import { createRandom } from './random';
import { demoSales } from './sales';
import { demoPrinters, demoSettings, demoTaxCodes } from './setup';
import { demoLocations, demoStock } from './stock';
import type { Delivery } from '../sales/deliveries';
import type { Invoice } from '../sales/invoice';
import type { Branch } from '../setup/branch';
import { standardPaymentMethods } from '../setup/paymentMethods';
import type { Location } from '../stock/batch';
import type { Lot } from '../stock/lots';

const SEED = 20_260_401;
const PLENTY = 1_000_000;

/** What a pharmacy of three branches has on record after some months. */
export function demoRecords(organizationId: string, branches: Branch[], now: number) {
  // One more draw in an early step shifts what the later steps get.
  const random = createRandom(SEED);
  const today = todayIst(now);
  const settings = demoSettings(organizationId);
  const taxCodes = demoTaxCodes(organizationId);
  // Sales look up the rate here by tax code; a product without a code, or with an unknown one,
  // counts as 0 percent.
  const rates = new Map(taxCodes.map(({ code, ratePercent }) => [code, ratePercent]));

  const priced = demoProducts(organizationId, random);
  const products = priced.map(({ product }) => product);
  const locations = demoLocations(branches);
  const { batches, ...stock } = demoStock(priced, branches, today, random);
  const customers = demoCustomers(organizationId, random);
  const suppliers = demoSuppliers(organizationId);

  // The last batch of a product is its newest: the past sold from it as much as it wanted.
  const shopFloor = locations[0] as Location;
  // A Map keeps the last pair of a repeated key, so each product ends up with one lot. This relies
  // on the batches of a product being listed oldest first.
  const lots = new Map<string, Lot[]>(
    batches.map((batch) => [batch.productId, [{ stockId: '', batch, location: shopFloor, units: PLENTY }]]),
  );
  const { invoices, numberSeries } = demoSales(
    { branches, products, customers, settings, lots, gstRateOf: (code) => rates.get(code ?? '') ?? 0 },
    now,
    random,
  );
  return {
    settings: [settings],
    taxCodes,
    paymentMethods: standardPaymentMethods(organizationId),
    printerProfiles: demoPrinters(organizationId),
    numberSeries,
    products,
    batches,
    locations,
    ...stock,
    customers,
    customerLedger: demoCustomerLedger(organizationId, invoices, today, random),
    suppliers,
    supplierLedger: demoSupplierLedger(suppliers, today, random),
    invoices,
    deliveries: demoDeliveries(invoices),
  };
}

/**
 * The length of this list also sets how many deliveries there are.
 */
const ON_THE_WAY: Pick<Delivery, 'deliveredBy' | 'status'>[] = [
  { deliveredBy: null, status: 'Pending' },
  { deliveredBy: 'Ganesh', status: 'OutForDelivery' },
  { deliveredBy: null, status: 'Pending' },
];

/** The latest bills of customers with an address go to their doors. */
function demoDeliveries(invoices: Invoice[]): Delivery[] {
  // With two matching bills both are taken; a bill with a null or empty address drops out.
  const withAddress = invoices.filter(({ customerAddress }) => customerAddress).slice(-ON_THE_WAY.length);
  // The spread comes after the defaults and replaces them. Only the first delivery collects money;
  // the others carry 0.
  return withAddress.map(({ id, branchId, customerAddress, customerMobile, payable }, index) => ({
    id: `d-${index + 1}`,
    version: 1,
    branchId,
    invoiceId: id,
    address: customerAddress ?? '',
    phone: customerMobile,
    deliveredBy: null,
    status: 'Pending',
    ...ON_THE_WAY[index],
    collectAmount: index === 0 ? payable : 0,
  }));
}
