/*
 * Ties one product path to the work done elsewhere: reading the confirmed composition, proposing
 * one from the label, confirming and removing. The handlers get a product instead of an id, and
 * they hold no rules of their own.
 */
import {
  compositionAnswer,
  confirmComposition,
  removeComposition,
  type GivenComposition,
} from './composition';
import { proposalOf } from './readLabel';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

const PATH = '/catalog/products/:id/composition';

/** What products contain: read from their labels, and confirmed by a pharmacist. */
export function compositionRoutes({ get, put, remove }: Api, service: Service): void {
  const { state } = service;
  const products = byId(state.products, 'product.not_found');

  get(PATH, 'catalog.view', products, (product, { language }) => compositionAnswer(state, product, language));

  get(`${PATH}/proposal`, 'catalog.substitutes.manage', products, (product, { language }) =>
    proposalOf(state, product, language),
  );

  put(PATH, 'catalog.substitutes.manage', products, (product, { user, body, language }) => {
    confirmComposition(service, product, body as GivenComposition, user.displayName);
    // Read back from the state after confirming, so the answer carries the new version, which the
    // next replacement has to send.
    return compositionAnswer(state, product, language);
  });

  remove(PATH, 'catalog.substitutes.manage', products, (product) => removeComposition(state, product));
}
