/*
 * Draws the bill on screen as one scrolling list, with the customer above its lines, the details
 * below them and the payment bar fixed at the bottom. The list is given line keys alone, and each
 * row gets its own key and position. The payment bar can ask for a place on the bill to be shown,
 * which goes to the scrolling hook or to the prescription card. The same hook follows the bill and
 * scrolls to lines that are added or raised.
 */
import { useEffect, useEffectEvent, useRef, type ReactNode, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { DrawnNext } from '@/components/layout/DrawnNext';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useScrollToRow } from '@/components/lists/useScrollToRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { BillCustomer } from './BillCustomer';
import { BillDetails } from './BillDetails';
import { ReadPrescriptionButton, useLinesFirst } from './CounterButtons';
import { PrescriptionCard, type PrescriptionCardHandle } from './PrescriptionCard';
import { useCounter } from './useCounter';
import { useSellingRights } from './useSellingRights';
import { showsPrescription } from '../bill/prescriptionNeeds';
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
  /**
   * Decides whether the server's messages stand below the lines, and is passed on to the payment
   * bar.
   */
  isOnTablet?: boolean;
}

/** A line is high and full of controls. */
const FEW_AROUND_SIGHT = { initialNumToRender: 4, windowSize: 5 };

/**
 * Both functions stand outside the component so that they stay the same at each drawing; a new
 * renderItem would make the list draw its rows again.
 */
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
  // Empty while no prescription card is drawn; a request to fill one in then does nothing.
  const prescription = useRef<PrescriptionCardHandle>(null);

  // A number is the index of a line, counted from 0 as in lineKeys. Any place that is neither a
  // line nor the prescription is looked for at the end, where the details stand.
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
  const { canSell } = useSellingRights();
  const { bills, clearWithUndo } = useCounter();
  const count = useStore(bills, ({ shown }) => shown.lines.length);
  const isClose = useLinesFirst();
  // Used as the action of the heading, which is drawn only while the bill has lines.
  const clear = {
    label: t('billing.counter.clear'),
    // Called without arguments on purpose: handed over directly, it would get the press event in
    // place of its options.
    onPress: () => clearWithUndo(),
    testID: 'billing-clear',
  };

  return (
    <View style={[styles.above, isClose && styles.closeAbove]}>
      <UnansweredSale />
      {canSell && <BillCustomer />}
      <ReadPrescriptionButton />
      {count > 0 && (
        <SectionHeader
          title={t('billing.counter.itemsHeader', { count })}
          right={<ReadPrescriptionButton inHeading />}
          style={isClose && styles.closeHeader}
          action={clear}
        />
      )}
      <ClearQuestion />
    </View>
  );
}

/** Asks before a bill is emptied that may be saved already: on that bill stands the way to find out. */
function ClearQuestion() {
  const t = useT();
  const { bills, emptying, clearWithUndo } = useCounter();
  const billKey = useStore(bills, ({ shown }) => shown.key);
  // Holds the key of the bill in question, not just a yes or no. If another bill comes on screen
  // meanwhile, the keys differ and the question isn't asked about the wrong bill.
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
        // Takes the question away before the bill is emptied; isMeant then tells clearWithUndo
        // that the user has already agreed.
        close();
        clearWithUndo({ isMeant: true });
      }}
      onDismiss={close}
    />
  );
}

interface BelowLinesProps {
  isOnTablet: boolean;
  /**
   * Created in BillPane and only passed through here, so that the payment bar can reach the card.
   */
  prescription: Ref<PrescriptionCardHandle>;
}

function BelowLines({ isOnTablet, prescription }: BelowLinesProps) {
  const { bills } = useCounter();
  const hasLines = useStore(bills, ({ shown }) => shown.lines.length > 0);
  const hasPrescriptionCard = useStore(bills, ({ shown }) => showsPrescription(shown));
  // A tablet has the server's messages beside the payment, unless the keyboard takes that away.
  const isCramped = useKeyboardCramped();
  // On a phone the messages stand here whenever there are lines; on a tablet only while the
  // keyboard leaves too little room.
  return (
    <View style={styles.below}>
      {hasPrescriptionCard && <PrescriptionCard ref={prescription} />}
      {hasLines && <BillDetails />}
      {hasLines && (!isOnTablet || isCramped) && <QuoteMessages />}
    </View>
  );
}

/** Scrolls a bill to the line that has just been added or raised, and to its details at the end. */
function useBillScroll(billNumber: number, lineKeys: readonly string[]) {
  // Holds a value for each line key that changes when the line is raised. A raise leaves the keys
  // as they are, so without it the effect below would miss it.
  const raises = useStore(useCounter().raises, (times) => times);
  const { list, onScrollToIndexFailed, scrollToRow, scrollToEnd } = useScrollToRow<string>();
  // What the last run of the effect saw. It starts with the current values, so the first run finds
  // no change and doesn't scroll.
  const known = useRef({ billNumber, lineKeys, raises });
  // Keeps scrollToRow out of the effect's dependencies. As one of them, a new function at a redraw
  // would run the effect again, and its cleanup would cancel a scroll still waiting.
  const showChange = useEffectEvent((index: number) => scrollToRow(index));

  useEffect(() => {
    const before = known.current;
    // Stored before any return, so that a bill just switched to becomes the one to compare with
    // next.
    known.current = { billNumber, lineKeys, raises };
    // A bill that comes back is seen from its beginning.
    const isBack = before.lineKeys.length === 0 && lineKeys.length > 1;
    // Going from no lines to three counts as a bill coming back and stays at its top; going from
    // none to one is an ordinary addition and is scrolled to.
    if (before.billNumber !== billNumber || isBack) return;
    // With several new lines the last one counts: from a, b to a, b, c, d the index is 3.
    const added = lineKeys.findLastIndex((key) => !before.lineKeys.includes(key));
    const raised = lineKeys.findIndex((key) => raises[key] !== before.raises[key]);
    // Both are -1 when a line was removed, and then the list stays where it is.
    if (added < 0 && raised < 0) return;
    // A new line goes before a raised one if both came in the same change.
    const place = added < 0 ? raised : added;
    const soon = setTimeout(() => showChange(place));
    // The keyboard that closes after a search still moves everything.
    const atRest = setTimeout(() => showChange(place), REVEAL_DELAY_MS);
    // Runs before the next change is handled and when the pane goes away, so that no timer scrolls
    // to an index of an earlier list.
    return () => {
      clearTimeout(soon);
      clearTimeout(atRest);
    };
  }, [billNumber, lineKeys, raises]);

  return {
    list,
    showLine: scrollToRow,
    // Reached through the payment bar, which is drawn only while there are lines, so the index
    // isn't below 0 there.
    showEnd: () => scrollToRow(lineKeys.length - 1, scrollToEnd),
    onScrollToIndexFailed,
  };
}

/**
 * The close styles come second in their arrays and so override the wider spacing.
 */
const styles = StyleSheet.create({
  top: { gap: spacing.sm },
  above: { gap: spacing.md, paddingBottom: spacing.sm },
  closeAbove: { gap: spacing.xs, paddingBottom: spacing.xs },
  closeHeader: { marginTop: 0 },
  below: { gap: spacing.lg, paddingTop: spacing.lg },
});
