import {
  latestFirst,
  type OpeningBalance,
  type SupplierStatement,
} from '@/features/purchasing/supplierAccount/supplierAccount';
import { todayIst } from '@/format/dates';

import {
  cancelSupplierPayment,
  enterOpeningBalance,
  payablesOf,
  paySupplier,
  type PaymentRequest,
} from './supplierAccount';
import { statementOf } from '../ledger/statement';
import { cancelReason } from '../money/cancelReason';
import { ownRecord } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Supplier } from '../suppliers/supplier';

/** What is owed to the suppliers and why, over all branches. */
export function supplierAccountRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const suppliers = byId(state.suppliers, 'supplier.not_found');
  const payments = byId(state.supplierPayments, 'supplier_payment.not_found');

  function answer({ id, name, paymentTermsDays }: Supplier): SupplierStatement {
    const statement = statementOf(state.supplierLedger, id, todayIst(now()));
    return { supplierName: name, paymentTermsDays, ...statement };
  }

  get('/purchasing/payables', 'purchases.view', ({ user }) => payablesOf(state, user, todayIst(now())));

  get('/suppliers/:id/statement', 'purchases.view', suppliers, answer);

  put('/suppliers/:id/opening-balance', 'purchases.payments', suppliers, (supplier, { body }) => {
    enterOpeningBalance(state, supplier, body as OpeningBalance, todayIst(now()));
    return answer(supplier);
  });

  get('/purchasing/supplier-payments', 'purchases.view', ({ user, query }) => {
    const supplier = ownRecord(state.suppliers, user, query.supplierId ?? '');
    const found = supplier ? state.supplierPayments.where({ supplierId: supplier.id }) : [];
    return pageOf(found.reverse().sort(latestFirst), query);
  });

  post('/purchasing/supplier-payments', 'purchases.payments', ({ user, branch, body }) => {
    const request = body as PaymentRequest;
    const supplier = ownRecord(state.suppliers, user, request.supplierId) ?? refuse('supplier.not_found');
    return paySupplier(service, user, branch, supplier, request);
  });

  post('/purchasing/supplier-payments/:id/cancel', 'purchases.payments', payments, (payment, { body }) =>
    cancelSupplierPayment(service, payment, cancelReason('supplier_payment', body)),
  );
}
