import type { PaymentMethod } from './paymentMethod';
import type { Settings } from './settings';
import type { State } from '../records/state';

/** Without any method the counter couldn't take money. */
export function isLastActive(
  { paymentMethods }: State,
  { id, organizationId }: Pick<PaymentMethod, 'id' | 'organizationId'>,
): boolean {
  return !paymentMethods.where({ organizationId, isActive: true }).some((other) => other.id !== id);
}

/** Without credit sales nobody can pay on credit; points are a way to pay for as long as they are given. */
export function offerPayments(state: State, before: Settings, after: Settings): void {
  const offer = (kind: PaymentMethod['kind'], isActive: boolean) => {
    const { id: organizationId } = after;
    for (const method of state.paymentMethods.where({ organizationId, kind, isActive: !isActive })) {
      if (!isActive && isLastActive(state, method)) continue;
      state.paymentMethods.put({ ...method, isActive, version: method.version + 1 });
    }
  };
  if (before.creditSalesEnabled && !after.creditSalesEnabled) offer('Credit', false);
  if (before.loyaltyEnabled !== after.loyaltyEnabled) offer('Points', after.loyaltyEnabled);
}
