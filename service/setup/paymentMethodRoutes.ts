import { randomUUID } from 'node:crypto';

import type { PaymentMethod as PaymentMethodAnswer } from '@/features/setup/paymentMethods/paymentMethod';

import {
  checkCreditMethod,
  checkKind,
  checkPaymentMethod,
  isLastActive,
  type PaymentMethod,
} from './paymentMethod';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export function paymentMethodRoutes({ get, post, put }: Api, { state }: Service): void {
  const methods = byId(state.paymentMethods, 'payment_method.not_found');
  const answer = ({ organizationId: _, ...method }: PaymentMethod): PaymentMethodAnswer => method;

  get('/payment-methods', 'signedIn', ({ user, query }) =>
    ownRecords(state.paymentMethods, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .sort((a, b) => a.sortOrder - b.sortOrder || a.name.localeCompare(b.name))
      .map(answer),
  );

  post('/payment-methods', everywhere('settings.manage'), ({ user: { organizationId }, body }) => {
    const kind = checkKind((body as PaymentMethod).kind);
    const id = randomUUID();
    const method = { id, organizationId, version: 1, kind, isActive: true };
    const added = { ...method, ...checkPaymentMethod(state, method, body as PaymentMethod) };
    checkCreditMethod(state, added);
    return answer(state.paymentMethods.put(added));
  });

  put('/payment-methods/:id', everywhere('settings.manage'), methods, (method, { body }) => {
    const version = nextVersion(method, body);
    const changes = checkPaymentMethod(state, method, body as PaymentMethod);
    return answer(state.paymentMethods.put({ ...method, ...changes, version }));
  });

  activationRoutes(
    { post },
    '/payment-methods',
    everywhere('settings.manage'),
    methods,
    (method, isActive) => {
      if (isActive) checkCreditMethod(state, method);
      else if (isLastActive(state, method)) refuse('payment_method.last_active');
      return answer(state.paymentMethods.put({ ...method, isActive, version: method.version + 1 }));
    },
  );
}
