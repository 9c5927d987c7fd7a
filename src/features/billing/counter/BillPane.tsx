import { useRef, type ReactNode, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { DrawnNext } from '@/components/layout/DrawnNext';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { useResponsive } from '@/components/layout/useResponsive';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { AppDialog } from '@/components/overlays/AppDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { BillCustomer } from './BillCustomer';
import { BillDetails } from './BillDetails';
import { PrescriptionCard, type PrescriptionCardHandle } from './PrescriptionCard';
import { useBillScroll } from './useBillScroll';
import { useCounter } from './useCounter';
import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import { showsPrescription } from '../bill/bill';
import { BillRow } from '../lines/BillRow';
import { PayBar } from '../payment/PayBar';
import { UnansweredSale } from '../payment/UnansweredSale';
import type { BillPlace } from '../payment/whyPayIsDisabled';
import { QuoteMessages } from '../quote/QuoteMessages';

interface BillPaneProps {
  /** Stands above the bill and doesn't scroll with it. */
  header?: ReactNode;
  /** Scrolls with the bill. */
  top?: ReactNode;
  isOnTablet?: boolean;
}

/** A line is high and full of controls. */
const FEW_AROUND_SIGHT = { initialNumToRender: 4, windowSize: 5 };

const keyOf = (lineKey: string) => lineKey;
const renderLine = ({ item, index }: { item: string; index: number }) => (
  <BillRow lineKey={item} index={index} />
);

/** The bill on screen. However long it is, only the lines around those in sight are drawn. */
export function BillPane({ header, top, isOnTablet = false }: BillPaneProps) {
  const t = useT();
  const { canSell } = useSellingRights();
  const { bills } = useCounter();
  const billNumber = useStore(bills, ({ shown }) => shown.number);
  const lineKeys = useStore(bills, ({ shown }) => shown.lines.map(({ key }) => key));
  const { list, showLine, showEnd, onScrollToIndexFailed } = useBillScroll(billNumber, lineKeys);
  const prescription = useRef<PrescriptionCardHandle>(null);

  const show = (place: BillPlace) => {
    if (typeof place === 'number') showLine(place);
    else if (place === 'prescription') prescription.current?.fillIn();
    else showEnd();
  };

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
            <DrawnNext>
              <AboveLines />
            </DrawnNext>
          </View>
        ),
        ListEmptyComponent: (
          <DrawnNext>
            <EmptyState
              compact
              illustration="logo"
              title={t('billing.counter.emptyTitle')}
              body={t(canSell ? 'billing.counter.emptyBody' : 'billing.counter.emptyBodyReadOnly')}
            />
          </DrawnNext>
        ),
        ListFooterComponent: <BelowLines isOnTablet={isOnTablet} prescription={prescription} />,
      }}
      footer={
        // What one customer had to pay must not be seen on the next one's bill, not for a moment.
        lineKeys.length > 0 && <PayBar key={billNumber} isOnTablet={isOnTablet} onShow={show} />
      }
    />
  );
}

function AboveLines() {
  const t = useT();
  const reading = useOpener('prescription');
  const { canSell, canReadPrescriptions } = useSellingRights();
  const { bills, clearWithUndo } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));
  const isCompact = useResponsive().sizeClass === 'compact';
  const readsPrescription = canReadPrescriptions && !hasPrescriptionCard;
  // On a phone the room belongs to the lines as soon as there are some.
  const isSmall = isCompact && count > 0;
  const readButton = {
    ...reading,
    icon: 'file-document-outline',
    accessibilityHint: t('billing.counter.readRxHint'),
    testID: 'billing-read-rx',
  };
  // They stand still while the number of lines beside them grows.
  const smallReadButton = readsPrescription && isSmall && (
    <AppIconButton {...readButton} accessibilityLabel={t('billing.counter.readRx')} />
  );
  const clear = {
    label: t('billing.counter.clear'),
    onPress: () => clearWithUndo(),
    testID: 'billing-clear',
  };

  return (
    <View style={[styles.above, isSmall && styles.closeAbove]}>
      <UnansweredSale />
      {canSell && <BillCustomer />}
      {readsPrescription && !isSmall && (
        <AppButton {...readButton} variant="secondary" title={t('billing.counter.readRx')} />
      )}
      {count > 0 && (
        <SectionHeader
          title={t('billing.counter.itemsHeader', { count })}
          right={smallReadButton}
          style={isSmall && styles.closeHeader}
          action={clear}
        />
      )}
      <ClearQuestion />
    </View>
  );
}

/** Asked only about a bill that may be saved: on it stands the way to find out. */
function ClearQuestion() {
  const t = useT();
  const { bills, emptying, clearWithUndo } = useCounter();
  const billKey = useStore(bills, ({ shown }) => shown.key);
  const askedAbout = useStore(emptying, (key) => key);
  const close = () => emptying.set(null);
  return (
    <AppDialog
      destructive
      visible={askedAbout === billKey}
      title={t('billing.counter.clearTitle')}
      message={t('billing.counter.clearMaybeSaved')}
      confirmLabel={t('billing.counter.clear')}
      onConfirm={() => {
        close();
        clearWithUndo({ isMeant: true });
      }}
      onDismiss={close}
    />
  );
}

interface BelowLinesProps {
  isOnTablet: boolean;
  prescription: Ref<PrescriptionCardHandle>;
}

function BelowLines({ isOnTablet, prescription }: BelowLinesProps) {
  const { bills } = useCounter();
  const hasLines = useStore(bills, ({ shown }) => shown.lines.length > 0);
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));
  // A tablet has them beside the payment, unless the keyboard takes that away.
  const isCramped = useKeyboardCramped();
  return (
    <View style={styles.below}>
      {hasPrescriptionCard && <PrescriptionCard ref={prescription} />}
      {hasLines && <BillDetails />}
      {hasLines && (!isOnTablet || isCramped) && <QuoteMessages />}
    </View>
  );
}

const styles = StyleSheet.create({
  top: { gap: spacing.sm },
  above: { gap: spacing.md, paddingBottom: spacing.sm },
  closeAbove: { gap: spacing.xs, paddingBottom: spacing.xs },
  closeHeader: { marginTop: 0 },
  below: { gap: spacing.lg, paddingTop: spacing.lg },
});
