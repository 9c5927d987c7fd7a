/*
 * Connects listing, taking and cancelling customer payments to their routes. The customer is
 * looked up among the user's own records before payments are listed or taken; the work on receipt
 * and account is left to collect and cancelCollection.
 */
import { byDayReceived } from '@/features/customers/account/customerAccount';

import { cancelCollection, collect, type CollectionRequest } from './collection';
import { cancelReason } from '../money/cancelReason';
import { ownRecord } from '../records/records';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function collectionRoutes({ get, post }: Api, service: Service): void {
  const { state } = service;
  const collections = byId(state.collections, 'collection.not_found');

  get('/customers/collections', 'customers.view', ({ user, query }) => {
    const customer = ownRecord(state.customers, user, query.customerId ?? '');
    // An unknown customer gives an empty page here, whereas taking money for one is refused.
    const found = customer ? state.collections.where({ customerId: customer.id }) : [];
    // The sort is stable, so receipts that it ranks equal keep the reversed order; sorting first
    // and reversing afterwards would turn the days round too.
    return pageOf(found.reverse().sort(byDayReceived), query);
  });

  post('/customers/collections', 'sales.create', ({ user, branch, body }) => {
    const request = body as CollectionRequest;
    const customer = ownRecord(state.customers, user, request.customerId) ?? refuse('customer.not_found');
    return collect(service, user, branch, customer, request);
  });

  post('/customers/collections/:id/cancel', 'sales.cancel', collections, (collection, { body }) =>
    cancelCollection(service, collection, cancelReason('collection', body)),
  );
}
