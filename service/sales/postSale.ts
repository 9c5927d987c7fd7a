/*
 * Turns a paid request into a stored invoice and books what follows from it. The sale is prepared
 * and priced first, then dispensing, total and payments are checked, and only then is the invoice
 * built and stored. The customer's points, the credit entry and the stock movement are all taken
 * from that finished invoice, so they agree with what the bill says. The quote is turned from
 * paise into rupees while the invoice is built, with one invoice line for each quoted batch.
 */
import { randomUUID } from 'node:crypto';

import type { PaidSale, SaleRequest } from '@/features/billing/bill/saleRequest';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { checkPayments } from './checkPayments';
import { checkDispensing, checkTotal } from './checkSale';
import { creditEntry } from './creditSale';
import { bookPoints, earnedPoints } from './loyaltyPoints';
import { lineFigures, prepareSale, taxAnswer, type Quote, type QuoteLine } from './saleQuote';
import type { Invoice, InvoiceLine } from './salesInvoice';
import type { Customer } from '../customers/customer';
import { accountOf, balanceOf } from '../ledger/dues';
import { toRupees } from '../money/amounts';
import { announce } from '../notifications/announce';
import { ownRecords } from '../records/records';
import type { Service } from '../server/service';
import { addressText } from '../setup/address';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import { permissionsAt } from '../staff/rights';
import type { User } from '../staff/user';
import { worthOfUnits } from '../stock/batch';
import { bookStock } from '../stock/bookStock';

/**
 * Posts a sale: numbers the bill, takes its stock, books the customer's credit and points, and tells every
 * device.
 */
export function postSale(service: Service, user: User, branch: Branch, request: PaidSale): Invoice {
  const { state, now } = service;
  const sale = prepareSale(service, user, branch, request);
  const { customer, settings, today, quote } = sale;
  const { payable } = quote;
  const permissions = permissionsAt(state, user, branch.id);
  checkDispensing(sale.lines, permissions.includes('sales.prescription.dispense'));

  checkTotal(request, payable);
  // The balance is added up from the ledger before this sale's own credit is entered, so it shows
  // what was owed until now. Without a customer, undefined is passed on instead of an account with
  // a balance of zero.
  const settlement = checkPayments(request.payments, {
    settings,
    payable,
    methods: ownRecords(state.paymentMethods, user),
    customer: customer && { ...customer, balance: balanceOf(accountOf(state.customerLedger, customer.id)) },
    mayExceedCredit: permissions.includes('sales.credit.override'),
  });

  const { payments, creditAmount, pointsSpent } = settlement;
  // The bill keeps the points as one net figure, which is negative when more are spent than
  // earned: 5 earned and 20 spent give -15. A sale without a customer gets 0.
  const invoice = makeInvoice({
    id: randomUUID(),
    branch,
    number: nextDocumentNumber(state, 'SI', branch, today),
    at: now(),
    createdByName: user.displayName,
    customer,
    prescription: request.prescription,
    quote,
    payments,
    creditAmount,
    loyaltyPoints: customer ? earnedPoints(payments, settings) - pointsSpent : 0,
    pointsSpent,
  });
  state.invoices.put(invoice);
  // Books the same net figure that the bill holds, so a negative one lowers the customer's points.
  // A return later reduces the figure on the bill and books the difference against the customer.
  if (customer) bookPoints(state, customer, invoice.loyaltyPoints);
  if (creditAmount > 0) state.customerLedger.put(creditEntry(branch.organizationId, invoice));

  announce(service, { type: 'invoice.posted', branchId: branch.id, payload: {} });
  // The minus sign takes the units off the shelf. Each invoice line names one batch and one
  // location, so a sale line that was filled from two batches gives two movements.
  bookStock(
    service,
    invoice.lines.map(({ batchId, locationId, baseUnits }) => ({ batchId, locationId, units: -baseUnits })),
  );
  return invoice;
}

/**
 * The picked fields go into the invoice unchanged through the rest spread in makeInvoice; the ones
 * declared below are taken apart or converted first.
 */
interface Sold extends Pick<
  Invoice,
  'id' | 'number' | 'payments' | 'creditAmount' | 'loyaltyPoints' | 'pointsSpent' | 'createdByName'
> {
  branch: Branch;
  /**
   * One moment in milliseconds gives both the invoice date and the creation time. The creation
   * time is written in UTC, so its day may differ from the invoice date.
   */
  at: number;
  customer: Customer | undefined;
  /**
   * The patient's address is left out of the type, and makeInvoice copies just the patient's name
   * and the doctor's name and registration number.
   */
  prescription: Omit<NonNullable<SaleRequest['prescription']>, 'patientAddress'> | null;
  quote: Quote;
}

/** The record of a bill: what was sold to whom at which price, copied so that later changes don't reach it. */
export function makeInvoice({ branch, at, customer, prescription, quote, ...given }: Sold): Invoice {
  // The spread comes first, so the fields named after it win should both have one. Customer
  // details that are missing become null, and a sale without a delivery charge gets the amount 0
  // and no code.
  return {
    ...given,
    branchId: branch.id,
    status: 'Posted',
    invoiceDate: todayIst(at),
    createdAt: new Date(at).toISOString(),
    branchGstin: branch.gstin,
    customerId: customer?.id ?? null,
    customerName: customer?.name ?? null,
    customerMobile: customer?.mobile ?? null,
    customerGstin: customer?.gstin ?? null,
    customerAddress: customer?.address ? addressText(customer.address) : null,
    customerStateCode: customer?.stateCode ?? null,
    patientName: optional(prescription?.patientName),
    doctorName: optional(prescription?.doctorName),
    doctorRegistrationNumber: optional(prescription?.doctorRegistrationNumber),
    cancelReason: null,
    payable: toRupees(quote.payable),
    ...taxAnswer(quote),
    deliveryCharge: toRupees(quote.delivery?.net ?? 0),
    deliverySac: quote.delivery?.code ?? null,
    deliveryRatePercent: quote.delivery?.ratePercent ?? 0,
    prescriptionPhotos: 0,
    lines: quote.lines.map(invoiceLine),
  };
}

/**
 * Makes one line of the bill from one quoted batch, numbered by its place in the quote. If 15
 * tablets come from two batches as 10 and 5, the bill has two lines with 10 and 5 base units, and
 * each can be returned on its own.
 */
function invoiceLine(quoted: QuoteLine, position: number): InvoiceLine {
  const { line, lot, ratePercent } = quoted;
  // A cost that isn't known stays null on the bill; storing 0 would make the goods look free.
  const { atCost } = worthOfUnits(line.product, lot.batch, lot.units);
  return {
    lineNumber: position + 1,
    productName: line.product.name,
    manufacturerName: line.product.manufacturerName,
    hsnCode: line.product.hsnCode,
    ...lineFigures(quoted),
    unitsPerSaleUnit: line.unitsPerSaleUnit,
    ratePercent,
    baseUnits: lot.units,
    returnedUnits: 0,
    cost: atCost === null ? null : toRupees(atCost),
  };
}
