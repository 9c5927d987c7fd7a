import {
  byOrder,
  type PaymentMethod as PaymentMethodAnswer,
} from '@/features/setup/paymentMethods/paymentMethod';

import { addPaymentMethod, checkPaymentMethod, setMethodActive, type PaymentMethod } from './paymentMethod';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import type { Service } from '../server/service';

export function paymentMethodRoutes({ get, post, put }: Api, { state }: Service): void {
  const methods = byId(state.paymentMethods, 'payment_method.not_found');
  const answer = ({ organizationId: _, ...method }: PaymentMethod): PaymentMethodAnswer => method;

  get('/payment-methods', 'signedIn', ({ user, query }) =>
    ownRecords(state.paymentMethods, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .sort(byOrder)
      .map(answer),
  );

  post('/payment-methods', everywhere('settings.manage'), ({ user, body }) =>
    answer(addPaymentMethod(state, user.organizationId, body as PaymentMethod)),
  );

  put('/payment-methods/:id', everywhere('settings.manage'), methods, (method, { body }) => {
    const version = nextVersion(method, body);
    const changes = checkPaymentMethod(state, method, body as PaymentMethod);
    return answer(state.paymentMethods.put({ ...method, ...changes, version }));
  });

  activationRoutes({ post }, '/payment-methods', everywhere('settings.manage'), methods, (method, isActive) =>
    answer(setMethodActive(state, method, isActive)),
  );
}
