import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { EmptyState } from '@/components/states/EmptyState';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { BillFooter } from './BillFooter';
import { BillHeader } from './BillHeader';
import { useBillScroll } from './useBillScroll';
import { useCounter } from './useCounter';
import { BillRow } from '../lines/BillRow';
import type { PayableSummaryProps } from '../payment/PayableSummary';

interface BillListProps {
  /** Stands above the bill and doesn't scroll with it. */
  header?: ReactNode;
  /** Scrolls with the bill. */
  top?: ReactNode;
  /** Stands below the bill while there is something on it. */
  Footer: ComponentType<PayableSummaryProps>;
  hasMessages: boolean;
}

/** A line is high and full of controls. */
const FEW_AROUND_SIGHT = { initialNumToRender: 4, windowSize: 5 };

const keyOf = (lineKey: string) => lineKey;
const renderLine = ({ item, index }: { item: string; index: number }) => (
  <BillRow lineKey={item} index={index} />
);

/** The bill on screen. However long it is, only the lines around those in sight are drawn. */
export function BillList({ header, top, Footer, hasMessages }: BillListProps) {
  const t = useT();
  const canSell = useAuth().can('sales.create');
  const { bills } = useCounter();
  const billNumber = useStore(bills, ({ shown }) => shown.number);
  const lineKeys = useStore(bills, ({ shown }) => shown.lines.map(({ key }) => key));
  const { list, showEnd, onScrollToIndexFailed } = useBillScroll(billNumber, lineKeys);

  return (
    <ScreenContainer
      maxWidth="list"
      contentStyle={{ paddingTop: spacing.xs }}
      header={header}
      scrollRef={list}
      listKey={String(billNumber)}
      list={{
        ...FEW_AROUND_SIGHT,
        data: lineKeys,
        keyExtractor: keyOf,
        renderItem: renderLine,
        onScrollToIndexFailed,
        ListHeaderComponent: (
          <View style={styles.top}>
            {top}
            <BillHeader />
          </View>
        ),
        ListEmptyComponent: (
          <EmptyState
            compact
            illustration="logo"
            title={t('billing.counter.emptyTitle')}
            body={t(canSell ? 'billing.counter.emptyBody' : 'billing.counter.emptyBodyReadOnly')}
          />
        ),
        ListFooterComponent: <BillFooter hasMessages={hasMessages} />,
      }}
      footer={
        // What one customer had to pay must not be seen on the next one's bill, not for a moment.
        lineKeys.length > 0 && <Footer key={billNumber} onShowDetails={showEnd} />
      }
    />
  );
}

const styles = StyleSheet.create({ top: { gap: spacing.sm } });
