import { useEffect, useEffectEvent, useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useResponsive } from '@/components/layout/useResponsive';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';

import { CounterDialogs } from './CounterDialogs';
import { createCounter } from './createCounter';
import { Payment } from './Payment';
import { PhoneCounter } from './PhoneCounter';
import { Substitutes } from './Substitutes';
import { CounterContext } from './useCounter';
import { createDialogs, DialogsContext } from './useDialogs';
import { WideCounter } from './WideCounter';
import { keepBills } from '../drafts/keepBills';
import { InvoiceHandover } from '../payment/InvoiceHandover';

interface CounterProps {
  userId: string;
  branchId: string;
  /** A past sale to bill again. */
  repeatInvoiceId?: string;
  /** The repetition has begun, and must not begin again. */
  onRepeated: () => void;
}

/** The bills of one cashier at one branch, and everything that is done to them. */
export function Counter({ userId, branchId, repeatInvoiceId, onRepeated }: CounterProps) {
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { sizeClass } = useResponsive();
  const isOffline = useIsOffline();
  const [counter] = useState(() => createCounter({ api, branchId, toast: show }));
  const [dialogs] = useState(createDialogs);

  useEffect(() => keepBills(counter.bills, userId, branchId), [counter, userId, branchId]);
  useEffect(() => counter.quote.setOnline(!isOffline), [counter, isOffline]);
  useEffect(() => counter.quote.stop, [counter]);
  useNotificationEffect(['stock.changed'], ({ payload }) =>
    counter.quote.stockChanged((payload.productIds ?? []) as string[]),
  );

  const repeat = useEffectEvent((invoiceId: string) => {
    onRepeated();
    void counter.repeatInvoice(invoiceId);
  });
  useEffect(() => {
    if (repeatInvoiceId) repeat(repeatInvoiceId);
  }, [repeatInvoiceId]);

  return (
    <CounterContext value={counter}>
      <DialogsContext value={dialogs}>
        {sizeClass === 'expanded' ? <WideCounter /> : <PhoneCounter />}
        <CounterDialogs />
        <Substitutes />
        <Payment />
        <InvoiceHandover />
      </DialogsContext>
    </CounterContext>
  );
}
