/*
 * Shows the payment dialog for the shown bill while the paying store is on, and hands the entered
 * payments to sell.
 */
import { useStore } from '@/data/useStore';

import { useCounter } from './useCounter';
import { useDialogs } from './useDialogs';
import { PaymentDialog } from '../payment/PaymentDialog';

/** Takes the payment for the bill on screen. */
export function Payment() {
  const { bills, quote, paying, sell } = useCounter();
  const { payment } = useDialogs().openers;
  const isPaying = useStore(paying, (state) => state);
  const { quote: quoted, request, isPricing, stockMessage } = useStore(quote, (state) => state);
  const customer = useStore(bills, ({ shown }) => shown.customer);

  // Paying needs both a quote and the request that goes with it. The sale sends that request along
  // with the quoted payable as expectedPayable, so the amount the dialog worked with travels with
  // it.
  if (!isPaying || !quoted || !request) return null;
  return (
    <PaymentDialog
      quote={quoted}
      customer={customer}
      checking={isPricing}
      stockProblem={stockMessage}
      onPay={(payments) => sell({ ...request, payments, expectedPayable: quoted.payable })}
      onTotalChanged={() => void quote.askAgain()}
      onDismiss={() => paying.set(false)}
      returnFocusRef={payment}
    />
  );
}
