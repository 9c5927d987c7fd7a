/*
 * Offers the payments to suppliers over HTTP: listing those of one supplier, paying, and
 * cancelling. Listing and paying look the supplier up among the user's own records before anything
 * else, while cancelling gets its payment from the byId resolver.
 */
import { cancelSupplierPayment, paySupplier, type PaymentRequest } from './supplierPayment';
import { cancelReason } from '../money/cancelReason';
import { ownRecord } from '../records/ownRecords';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function supplierPaymentRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  const payments = byId(state.supplierPayments, 'supplier_payment.not_found');

  get('/purchasing/supplier-payments', 'purchases.view', ({ user, query }) => {
    const supplier = ownRecord(state.suppliers, user, query.supplierId ?? '');
    // A supplier that isn't found gives an empty page here, whereas paying one is refused.
    const found = supplier ? state.supplierPayments.where({ supplierId: supplier.id }) : [];
    // The sort is stable, so payments of the same day keep the reversed order: of two made on one
    // day, the one stored later comes first if where lists them as stored.
    const latestFirst = found.reverse().sort((a, b) => b.paidOn.localeCompare(a.paidOn));
    return pageOf(latestFirst, query);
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
