import { useRef, type ComponentType, type ReactNode } from 'react';
import type { FlatList } from 'react-native';

import { EmptyState, ScreenContainer, useReducedMotion } from '@/components';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { BillFooter } from './BillFooter';
import { BillHeader } from './BillHeader';
import { BillRow } from './BillRow';
import type { PayableSummaryProps } from './PayableSummary';
import { useCounter } from './useCounter';
import { useShowNewLine } from './useShowNewLine';

interface BillListProps {
  /** Stands above the bill and doesn't scroll with it. */
  header?: ReactNode;
  /** Scrolls with the bill. */
  top?: ReactNode;
  /** Stands below the bill while there is something on it. */
  Footer: ComponentType<PayableSummaryProps>;
  hasMessages: boolean;
  onPickCustomer: () => void;
  onReadPrescription?: () => void;
}

const keyOf = (lineKey: string) => lineKey;
const renderLine = ({ item, index }: { item: string; index: number }) => (
  <BillRow lineKey={item} index={index} />
);

/** The bill on screen. However long it is, only the lines around those in sight are drawn. */
export function BillList({
  header,
  top,
  Footer,
  hasMessages,
  onPickCustomer,
  onReadPrescription,
}: BillListProps) {
  const t = useT();
  const canSell = useAuth().can('sales.create');
  const reduced = useReducedMotion();
  const { bills } = useCounter();
  const lineKeys = useStore(bills, ({ shown }) => shown.lines.map(({ key }) => key));
  const list = useRef<FlatList<string>>(null);
  const onScrollToIndexFailed = useShowNewLine(list, lineKeys);

  return (
    <ScreenContainer
      maxWidth="list"
      contentGap={0}
      header={header}
      scrollRef={list}
      list={{
        data: lineKeys,
        keyExtractor: keyOf,
        renderItem: renderLine,
        onScrollToIndexFailed,
        ListHeaderComponent: (
          <>
            {top}
            <BillHeader onPickCustomer={onPickCustomer} onReadPrescription={onReadPrescription} />
          </>
        ),
        ListEmptyComponent: (
          <EmptyState
            compact
            illustration="logo"
            title={t('billing.counter.emptyTitle')}
            body={t(canSell ? 'billing.counter.emptyBody' : 'billing.counter.emptyBodyReadOnly')}
          />
        ),
        ListFooterComponent: <BillFooter hasMessages={hasMessages} onReadPrescription={onReadPrescription} />,
      }}
      footer={
        lineKeys.length > 0 && (
          <Footer onShowDetails={() => list.current?.scrollToEnd({ animated: !reduced })} />
        )
      }
    />
  );
}
