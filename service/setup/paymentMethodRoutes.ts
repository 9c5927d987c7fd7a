import { randomUUID } from 'node:crypto';

import {
  MAX_SORT_ORDER,
  type PaymentMethod as PaymentMethodAnswer,
} from '@/features/setup/paymentMethods/paymentMethod';

import { isLastActive, type PaymentMethod } from './paymentMethod';
import { settingsOf } from './settings';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A business can't add points of its own: they come with its loyalty scheme. */
const KINDS = ['Cash', 'Upi', 'Card', 'BankTransfer', 'Cheque', 'Wallet', 'Credit', 'Other'];
const MAX_NAME_LENGTH = 50;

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
    const { kind } = body as PaymentMethod;
    if (!KINDS.includes(kind)) refuse('payment_method.kind_invalid', { field: 'kind' });
    const id = randomUUID();
    const method = { id, organizationId, version: 1, kind, isActive: true };
    const added = { ...method, ...checkMethod(method, body as PaymentMethod) };
    checkCredit(added);
    return answer(state.paymentMethods.put(added));
  });

  put('/payment-methods/:id', everywhere('settings.manage'), methods, (method, { body }) => {
    const version = nextVersion(method, body);
    const changes = checkMethod(method, body as PaymentMethod);
    return answer(state.paymentMethods.put({ ...method, ...changes, version }));
  });

  activationRoutes(
    { post },
    '/payment-methods',
    everywhere('settings.manage'),
    methods,
    (method, isActive) => {
      if (isActive) checkCredit(method);
      else if (isLastActive(state, method)) refuse('payment_method.last_active');
      return answer(state.paymentMethods.put({ ...method, isActive, version: method.version + 1 }));
    },
  );

  function checkMethod(
    { id, organizationId }: Pick<PaymentMethod, 'id' | 'organizationId'>,
    given: PaymentMethod,
  ) {
    const name = checkName(given.name, 'payment_method', MAX_NAME_LENGTH);
    const isTaken = state.paymentMethods
      .where({ organizationId })
      .some((other) => other.id !== id && other.name.toLowerCase() === name.toLowerCase());
    if (isTaken) refuse('payment_method.name_taken', { field: 'name' });
    const { sortOrder, requiresReference } = given;
    if (!Number.isInteger(sortOrder) || sortOrder < 0 || sortOrder > MAX_SORT_ORDER) {
      refuse('payment_method.sort_order_invalid', { field: 'sortOrder' });
    }
    return { name, requiresReference: Boolean(requiresReference), sortOrder };
  }

  /** There is one way to buy on account, and only where the business gives credit. */
  function checkCredit({ id, organizationId, kind }: PaymentMethod): void {
    if (kind !== 'Credit') return;
    if (!settingsOf(state, organizationId).creditSalesEnabled) refuse('payment_method.credit_sales_disabled');
    const active = state.paymentMethods.where({ organizationId, kind, isActive: true });
    if (active.some((other) => other.id !== id)) refuse('payment_method.credit_exists');
  }
}
