import { randomUUID } from 'node:crypto';

import type { PaidSale } from '@/features/billing/bill/saleRequest';

import { checkPayments } from './checkPayments';
import { checkDispensing, checkTotal } from './checkSale';
import { creditEntry } from './creditSale';
import { bookPoints, earnedPoints } from './loyaltyPoints';
import { prepareSale } from './saleQuote';
import { makeInvoice, type Invoice } from './salesInvoice';
import { accountOf, balanceOf } from '../ledger/dues';
import { announce } from '../notifications/announce';
import { ownRecords } from '../records/records';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { nextDocumentNumber } from '../setup/numbering';
import { permissionsAt } from '../staff/rights';
import type { User } from '../staff/user';
import { bookStock } from '../stock/bookStock';

/** Sells: the bill is numbered, its stock is gone, the customer's account knows, and every device is told. */
export function postSale(service: Service, user: User, branch: Branch, request: PaidSale): Invoice {
  const { state, now } = service;
  const sale = prepareSale(service, user, branch, request);
  const { customer, settings, today, quote } = sale;
  const { payable } = quote;
  const permissions = permissionsAt(state, user, branch.id);
  checkDispensing(sale.lines, permissions.includes('sales.prescription.dispense'));

  checkTotal(request, payable);
  const settlement = checkPayments(request.payments, {
    settings,
    payable,
    methods: ownRecords(state.paymentMethods, user),
    customer: customer && { ...customer, balance: balanceOf(accountOf(state.customerLedger, customer.id)) },
    mayExceedCredit: permissions.includes('sales.credit.override'),
  });

  const { payments, creditAmount, pointsSpent } = settlement;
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
  if (customer) bookPoints(state, customer, invoice.loyaltyPoints);
  if (creditAmount > 0) state.customerLedger.put(creditEntry(branch.organizationId, invoice));

  announce(service, { type: 'invoice.posted', branchId: branch.id, payload: {} });
  bookStock(
    service,
    invoice.lines.map(({ batchId, locationId, baseUnits }) => ({ batchId, locationId, units: -baseUnits })),
  );
  return invoice;
}
