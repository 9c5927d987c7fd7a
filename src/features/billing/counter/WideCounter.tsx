/*
 * Lays out the product search and the bill side by side from one measured width. Products picked
 * or scanned on the left go through `addProduct` and `addScanned` to the bill shown on the right.
 * When the keyboard leaves little room, the left title goes, the search turns compact and the bill
 * list is told through `hasMessages`.
 */
import { StyleSheet, View } from 'react-native';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useKeyboardCramped } from '@/components/layout/useKeyboard';
import { useLayoutWidth } from '@/components/layout/useLayoutWidth';
import { PaneContext } from '@/components/layout/usePane';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useStore } from '@/data/useStore';
import { ProductSearchPane } from '@/features/catalog/picker/ProductSearchPane';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { BillList } from './BillList';
import { InvoicesButton } from './InvoicesButton';
import { OpenBillsRow } from './OpenBillsRow';
import { SearchButton } from './SearchButton';
import { useCounter } from './useCounter';
import { useSellingRights } from './useSellingRights';
import { VoiceButton } from './VoiceButton';
import { PayPanel } from '../payment/PayPanel';

const SEARCH_SHARE = 0.4;
const SEARCH_MIN_WIDTH = 320;

/** The counter on a tablet: the products on the left, the bill on the right. */
export function WideCounter() {
  const t = useT();
  const isCramped = useKeyboardCramped();
  const { canAdd } = useSellingRights();
  const { bills, addProduct, addScanned } = useCounter();
  // Picks and scans name this bill, so a product that arrives late can't land on another one.
  const billKey = useStore(bills, ({ shown }) => shown.key);
  const [width, measure] = useLayoutWidth();
  // The share applies from a width of 800. At 1000 the search gets 400; at 700 the share would be
  // 280, so the minimum of 320 holds.
  const searchWidth = Math.max(SEARCH_MIN_WIDTH, width * SEARCH_SHARE);
  // What is left after the search and the gap, told to the bill's contents through `PaneContext`.
  // The gap subtracted here has to match the one in `styles.panes`.
  const billWidth = width - searchWidth - spacing.xl;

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
              compact={isCramped}
              onPick={(product) => addProduct(billKey, product)}
              onScanAdd={(items, skipped) => addScanned(billKey, items, skipped)}
            />
          ) : (
            <SearchButton />
          )}
        </View>
        <PaneContext value={{ name: 'detail', width: billWidth, gutter: 0 }}>
          <BillList header={<OpenBillsRow />} hasMessages={isCramped} Footer={PayPanel} />
        </PaneContext>
      </View>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  panes: { flex: 1, flexDirection: 'row', gap: spacing.xl },
  title: { marginTop: 0, marginBottom: spacing.sm },
});
