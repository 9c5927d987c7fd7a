/*
 * Arranges the counter in one column: the actions, the open bills and the bill's list, with PayBar
 * as the footer. Screen size and keyboard decide where the actions and the invoices button stand;
 * the buttons look after their own behaviour.
 */
import { StyleSheet, View } from 'react-native';

import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { spacing } from '@/theme/tokens';

import { BillList } from './BillList';
import { InvoicesButton } from './InvoicesButton';
import { OpenBillsRow } from './OpenBillsRow';
import { SearchButton } from './SearchButton';
import { VoiceButton } from './VoiceButton';
import { PayBar } from '../payment/PayBar';

/** The counter in one column. */
export function PhoneCounter() {
  const isCompact = useResponsive().sizeClass === 'compact';
  const hasKeyboard = useKeyboardVisible().visible;
  // Above a phone's keyboard the room belongs to what is typed.
  const isCramped = isCompact && hasKeyboard;
  // Goes into the framed header, or into the top part while a compact screen shows its keyboard.
  // The invoices button joins this row on wider screens and otherwise stands beside the open
  // bills, so it is placed once.
  const actions = (
    <View style={styles.row}>
      <SearchButton />
      <VoiceButton />
      {!isCompact && <InvoicesButton />}
    </View>
  );

  return (
    <BillList
      header={!isCramped && <ListHeaderFrame>{actions}</ListHeaderFrame>}
      top={
        <>
          {isCramped && actions}
          <View style={styles.row}>
            <View style={styles.bills}>
              <OpenBillsRow />
            </View>
            {isCompact && <InvoicesButton />}
          </View>
        </>
      }
      hasMessages
      Footer={PayBar}
    />
  );
}

/**
 * The open bills stretch over the free width, which keeps the invoices button at the end even when
 * OpenBillsRow draws nothing.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  bills: { flex: 1 },
});
