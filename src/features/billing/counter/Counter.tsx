import { useEffect, useState } from 'react';

import { useSnackbar } from '@/components';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { useStore } from '@/data/useStore';
import { useNotificationEffect } from '@/live/useNotificationEffect';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';

import { BillList } from './BillList';
import { createCounter } from './createCounter';
import { HeaderActions } from './HeaderActions';
import { PayBar } from './PayBar';
import { Payment } from './Payment';
import { CounterContext } from './useCounter';
import { CustomerPicker } from '../customers/CustomerPicker';
import { keepBills } from '../drafts/keepBills';
import { ProductPicker } from '../products/ProductPicker';

interface CounterProps {
  userId: string;
  branchId: string;
}

type Opened = 'search' | 'scan' | 'customer' | null;

export function Counter({ userId, branchId }: CounterProps) {
  const { api } = useAuth();
  const { show } = useSnackbar();
  const isOffline = useIsOffline();
  const { sizeClass } = useResponsive();
  const { visible: hasKeyboard } = useKeyboardVisible();
  const [counter] = useState(() => createCounter({ api, branchId, toast: show }));
  const billKey = useStore(counter.bills, ({ shown }) => shown.key);
  const [opened, setOpened] = useState<Opened>(null);

  useEffect(() => keepBills(counter.bills, userId, branchId), [counter, userId, branchId]);
  useEffect(() => counter.quote.setOnline(!isOffline), [counter, isOffline]);
  useEffect(() => counter.quote.stop, [counter]);
  useNotificationEffect(['stock.changed'], ({ payload }) =>
    counter.quote.stockChanged((payload.productIds ?? []) as string[]),
  );

  const close = () => setOpened(null);
  const actions = <HeaderActions onSearch={() => setOpened('search')} onScan={() => setOpened('scan')} />;
  const isTyping = sizeClass === 'compact' && hasKeyboard;

  return (
    <CounterContext value={counter}>
      <BillList
        header={isTyping ? undefined : <ListHeaderFrame>{actions}</ListHeaderFrame>}
        top={isTyping && actions}
        hasMessages
        onPickCustomer={() => setOpened('customer')}
        Footer={PayBar}
      />
      <ProductPicker
        visible={opened === 'search' || opened === 'scan'}
        scanFirst={opened === 'scan'}
        onDismiss={close}
        onPick={(product) => {
          close();
          counter.addProduct(billKey, product);
        }}
        onScanAdd={(items, skipped) => {
          close();
          counter.addScanned(billKey, items, skipped);
        }}
      />
      <CustomerPicker
        visible={opened === 'customer'}
        onDismiss={close}
        onPick={(customer) => {
          close();
          counter.setCustomer(billKey, customer);
        }}
      />
      <Payment />
    </CounterContext>
  );
}
