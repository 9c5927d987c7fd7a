/*
 * Connects the supplier account to its HTTP routes. Each handler passes the shared state or
 * service on to a function of the account and returns its result, so no bookkeeping happens here.
 * A route with :id also gets a resolver from byId, and its handler receives the record itself as
 * first argument. Reading needs purchases.view; whatever changes the account needs
 * purchases.payments.
 */
import type {
  OpeningBalance,
  SupplierStatement,
} from '@/features/purchasing/supplierAccount/supplierAccount';
import { todayIst } from '@/format/dates';

import {
  cancelSupplierPayment,
  enterOpeningBalance,
  payablesOf,
  paymentsTo,
  paySupplier,
  type PaymentRequest,
} from './supplierAccount';
import { statementOf } from '../ledger/statement';
import { cancelReason } from '../money/cancelReason';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import type { Supplier } from '../suppliers/supplier';

/** What is owed to the suppliers and why, over all branches. */
export function supplierAccountRoutes({ get, post, put }: Api, service: Service): void {
  // The clock is kept as a function and asked in each request; a day worked out here would stay
  // the day of registration.
  const { state, now } = service;
  const suppliers = byId(state.suppliers, 'supplier.not_found');
  const payments = byId(state.supplierPayments, 'supplier_payment.not_found');

  const answer = ({ id, name, paymentTermsDays }: Supplier): SupplierStatement => ({
    supplierName: name,
    paymentTermsDays,
    ...statementOf(state.supplierLedger, id, todayIst(now())),
  });

  get('/purchasing/payables', 'purchases.view', ({ user }) => payablesOf(state, user, todayIst(now())));

  get('/suppliers/:id/statement', 'purchases.view', suppliers, answer);

  put('/suppliers/:id/opening-balance', 'purchases.payments', suppliers, (supplier, { body }) => {
    // The entry comes first, so that the statement in the answer is worked out after it.
    enterOpeningBalance(state, supplier, body as OpeningBalance, todayIst(now()));
    return answer(supplier);
  });

  get('/purchasing/supplier-payments', 'purchases.view', ({ user, query }) =>
    pageOf(paymentsTo(state, user, query.supplierId), query),
  );

  post('/purchasing/supplier-payments', 'purchases.payments', ({ user, branch, body }) =>
    paySupplier(service, user, branch, body as PaymentRequest),
  );

  // The reason is evaluated before the call, so if cancelReason throws, the payment is untouched.
  post('/purchasing/supplier-payments/:id/cancel', 'purchases.payments', payments, (payment, { body }) =>
    cancelSupplierPayment(service, payment, cancelReason('supplier_payment', body)),
  );
}
