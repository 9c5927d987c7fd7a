/*
 * Loads the payment methods and the id of the one used last side by side, narrows them to what
 * this buyer may use, and keeps that list as state. A change of the amount or the buyer starts
 * another load, and onLoaded hears of the usual method once it is in. Until then, and when a load
 * fails, the earlier list stays.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { fetchPaymentMethods, type PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { useAuth } from '@/session/useAuth';

import { getLastPaymentMethod } from './lastPaymentMethod';
import { offeredMethods, usualMethod, type Buyer } from './tenders';

interface PaymentMethodsOptions extends Buyer {
  payable: number;
  /** Also when the bill costs something else now. */
  onLoaded: (usual: PaymentMethod | undefined) => void;
  onFailed: (error: Error) => void;
}

/** What this bill can be paid with; null until that is known. */
export function usePaymentMethods({
  payable,
  hasCustomer,
  loyaltyValue,
  onLoaded,
  onFailed,
}: PaymentMethodsOptions): PaymentMethod[] | null {
  const { api } = useAuth();
  const [offered, setOffered] = useState<PaymentMethod[] | null>(null);

  // Effect events see the props of the latest render. As dependencies of the effect, callbacks
  // written inline would start a load at every render.
  const finish = useEffectEvent((methods: PaymentMethod[], lastId: string | null) => {
    const loaded = offeredMethods(methods, { hasCustomer, loyaltyValue });
    setOffered(loaded);
    onLoaded(usualMethod(loaded, lastId));
  });
  const fail = useEffectEvent(onFailed);

  useEffect(() => {
    // Cleared by the cleanup, so an answer for an earlier price or buyer, or after unmounting, is
    // dropped.
    let isWanted = true;
    Promise.all([fetchPaymentMethods(api), getLastPaymentMethod()]).then(
      ([methods, lastId]) => isWanted && finish(methods, lastId),
      (error: Error) => isWanted && fail(error),
    );
    return () => {
      isWanted = false;
    };
  }, [api, payable, hasCustomer, loyaltyValue]);

  return offered;
}
