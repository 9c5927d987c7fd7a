/*
 * Draws the selling screen in one column or, at the expanded size class, in two panes with product
 * search on the left and the bill on the right. Both layouts end in BillPane and share
 * OpenBillsRow, which reads the shown and held bills from the store that useCounter hands out. On
 * the tablet a picked or scanned product goes straight to the counter under the key of the shown
 * bill, while on the phone the buttons open the ways to add. When height is short, each layout
 * gives up or moves its heading so that the bill and the typed text keep the room.
 */
import { StyleSheet, View } from 'react-native';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useKeyboardCramped, useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { PaneContext, useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useStore } from '@/data/useStore';
import { ProductSearchPane } from '@/features/catalog/picker/ProductSearchPane';
import { shortName } from '@/format/names';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { BillPane } from './BillPane';
import { InvoicesButton, NextBillButton, SearchButton, VoiceButton } from './CounterButtons';
import { useCounter } from './useCounter';
import { useDialogs } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import { byNumber, mayOpenNext } from '../bill/openBills';

/** The ways to fill the bill, and the bill: one below the other on a phone, side by side on a tablet. */
export function Counter() {
  return useResponsive().sizeClass === 'expanded' ? <TabletCounter /> : <PhoneCounter />;
}

/**
 * The search and voice buttons are built once and placed either in the framed header or, when room
 * is short, plainly in the top part of BillPane. The two places test the same flag in opposite
 * ways, so the buttons appear exactly once.
 */
function PhoneCounter() {
  const { sizeClass, isLow } = useResponsive();
  const isCompact = sizeClass === 'compact';
  const hasKeyboard = useKeyboardVisible().visible;
  // The selector boils the held bills down to a yes or no, because the row below needs to know
  // just whether the chips have company.
  const hasMoreBills = useStore(useCounter().bills, ({ held }) => held.length > 0);
  // Above a phone's keyboard the room belongs to what is typed, and on its side to the bill.
  const isCramped = isLow || (isCompact && hasKeyboard);
  // Decides which of two rows carries the invoices button, so that it is asked for once. An
  // upright compact phone gives false and puts it beside the open bills; a compact phone with
  // isLow set gives true and puts it beside search and voice.
  const hasWideRow = !isCompact || isLow;
  const actions = (
    <View style={styles.row}>
      <SearchButton />
      <VoiceButton />
      {hasWideRow && <InvoicesButton />}
    </View>
  );

  return (
    <BillPane
      header={!isCramped && <ListHeaderFrame>{actions}</ListHeaderFrame>}
      top={
        <>
          {isCramped && actions}
          <View style={styles.row}>
            <View style={styles.filling}>
              <OpenBillsRow />
            </View>
            {!hasWideRow && <InvoicesButton isSmall={hasMoreBills} />}
          </View>
        </>
      }
    />
  );
}

/**
 * Share of the measured row that the search pane takes, before the minimum below applies.
 */
const SEARCH_SHARE = 0.4;

/**
 * Floor for the search pane. It takes over when the row is narrower than 800, since 800 * 0.4 =
 * 320.
 */
const SEARCH_MIN_WIDTH = 320;

function TabletCounter() {
  const t = useT();
  const isCramped = useKeyboardCramped();
  const { canAdd } = useSellingRights();
  const { bills, addProduct, addScanned } = useCounter();
  // The key is read while drawing and kept by the callbacks below, so a pick names the bill that
  // was on screen when the search pane was drawn.
  const billKey = useStore(bills, ({ shown }) => shown.key);
  const { search } = useDialogs().openers;
  const [width, measure] = useLayoutWidth();
  // A row of 1000 gives 400 to the search; a row of 700 would give 280, so it gets 320.
  const searchWidth = Math.max(SEARCH_MIN_WIDTH, width * SEARCH_SHARE);
  // What is left after the search pane and the gap between the panes. The gap taken off here has
  // to stay equal to the one in styles.panes, because PaneContext passes this width on to the
  // bill.
  const billWidth = width - searchWidth - spacing.xl;

  // Without the right to add, SearchButton takes the place of the search pane: it tests the same
  // right and then shows the reason as text.
  return (
    <ScreenContainer scroll={false}>
      <View style={styles.panes} onLayout={measure}>
        <View style={{ width: searchWidth }}>
          {!isCramped && (
            <SectionHeader
              title={t('billing.counter.addToBill')}
              right={
                <>
                  <VoiceButton />
                  <InvoicesButton />
                </>
              }
              style={styles.title}
            />
          )}
          {canAdd ? (
            <ProductSearchPane
              ref={search}
              compact={isCramped}
              onPick={(product, packId) => addProduct(billKey, product, packId)}
              onScanAdd={(items, skipped) => addScanned(billKey, items, skipped)}
            />
          ) : (
            <SearchButton />
          )}
        </View>
        <PaneContext value={{ name: 'detail', width: billWidth, gutter: 0 }}>
          <BillPane
            isOnTablet
            header={
              <View style={styles.aboveBill}>
                <OpenBillsRow />
              </View>
            }
          />
        </PaneContext>
      </View>
    </ScreenContainer>
  );
}

/** The customers who are being served, and the way to the next one. */
function OpenBillsRow() {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { canSell } = useSellingRights();
  const { bills, switchBill } = useCounter();
  const shownNumber = useStore(bills, ({ shown }) => shown.number);
  const canOpenNext = useStore(bills, mayOpenNext);
  // The shown bill is kept apart from the held ones, so it is put back among them here; otherwise
  // no chip would match shownNumber. A bill without lines gets undefined instead of 0, which
  // leaves out both the count and its spoken part.
  const tabs = useStore(bills, ({ shown, held }) =>
    byNumber([shown, ...held]).map(({ number, customer, lines }) => ({
      number,
      name: customer?.name,
      count: lines.length || undefined,
    })),
  );
  // The list holds at least the shown bill, so a length of 1 means nothing is held. With no next
  // bill allowed either, the row would offer no choice. This return stands after the hooks, which
  // must run on each draw.
  if (!canSell || (!canOpenNext && tabs.length === 1)) return null;

  const isCompact = sizeClass === 'compact';
  const labelOf = (number: number, name?: string) =>
    name ? t('billing.bills.tabNamed', { number, name }) : t('billing.bills.tab', { number });

  return (
    <View style={styles.row} testID="billing-bills">
      <View style={styles.filling}>
        <FilterChips
          scroll
          animate={false}
          value={shownNumber}
          options={tabs.map(({ number, name, count }) => ({
            value: number,
            label: labelOf(number, isCompact && name ? shortName(name) : name),
            // On a phone the bill's own heading counts them, and more bills are in sight.
            count: isCompact ? undefined : count,
            accessibilityLabel: metaLine(
              labelOf(number, name),
              count && t('billing.counter.itemsCount', { count }),
            ),
          }))}
          onChange={switchBill}
          accessibilityLabel={t('billing.bills.a11y')}
          testID="billing-bill"
        />
      </View>
      <NextBillButton />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  filling: { flex: 1 },
  panes: { flex: 1, flexDirection: 'row', gap: spacing.xl },
  aboveBill: { paddingBottom: spacing.sm },
  title: { marginTop: 0, marginBottom: spacing.sm },
});
