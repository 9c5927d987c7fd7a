/*
 * Answers a photographed label with the medicine it names. The name is the next one waiting in
 * readings.label, and it is matched against the user's own products that are still active.
 */
import type { LabelReading } from '@/devices/scanning/packLabel';

import { matchMedicine } from './matchMedicine';
import { ownRecords } from '../records/records';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function labelPhotoRoutes({ post }: Api, { state, readings }: Service): void {
  post('/catalog/labels/read', 'catalog.view', ({ user, body }): LabelReading => {
    imageOf(body, 'label.image_invalid');
    // The image has been checked by now, so a bad one takes no name from the queue. An empty queue
    // is answered with status 503.
    const readName = readings.label.shift() ?? refuse('server_error', { status: 503 });
    const products = ownRecords(state.products, user).filter(({ isActive }) => isActive);
    const { product, choices } = matchMedicine(products, readName);
    // A sure product decides the status even when there are choices as well; without one, match is
    // null.
    return {
      status: product ? 'Matched' : choices.length > 0 ? 'Ambiguous' : 'NotFound',
      match: product && { productId: product.id, name: product.name, confidence: 'High' },
      choices: choices.map(({ id, name }) => ({ productId: id, name })),
      readName,
    };
  });
}
