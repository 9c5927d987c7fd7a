/*
 * Serves the payment methods of a business: signed-in users list them, while adding, changing and
 * switching need `settings.manage` everywhere. The handlers leave the rules to the functions of
 * `./paymentMethod` and pass each result through `answer` before it goes out.
 */
import {
  asOffered,
  type PaymentMethod as PaymentMethodAnswer,
} from '@/features/setup/paymentMethods/paymentMethod';

import { addPaymentMethod, changePaymentMethod, setMethodActive, type PaymentMethod } from './paymentMethod';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

export function paymentMethodRoutes({ get, post, put }: Api, { state }: Service): void {
  const methods = byId(state.paymentMethods, 'payment_method.not_found');
  // Takes the organization's id out of what is sent; every route here answers through it.
  const answer = ({ organizationId: _, ...method }: PaymentMethod): PaymentMethodAnswer => method;

  // Only the exact text 'true' brings in methods that are off. `filter` makes a new array, so
  // sorting in place leaves the records' own order alone.
  get('/payment-methods', 'signedIn', ({ user, query }) =>
    ownRecords(state.paymentMethods, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .sort(asOffered)
      .map(answer),
  );

  post('/payment-methods', everywhere('settings.manage'), ({ user, body }) =>
    answer(addPaymentMethod(state, user.organizationId, body as PaymentMethod)),
  );

  put('/payment-methods/:id', everywhere('settings.manage'), methods, (method, { body }) =>
    answer(changePaymentMethod(state, method, body as PaymentMethod)),
  );

  activationRoutes({ post }, '/payment-methods', everywhere('settings.manage'), methods, (method, isActive) =>
    answer(setMethodActive(state, method, isActive)),
  );
}
