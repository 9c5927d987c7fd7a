/*
 * Draws one chip for each open bill, with a button for the next customer at the end. The bills
 * come from the store in useCounter; pressing a chip calls switchBill with its number, and the
 * button calls newBill. The row holds no selection of its own, so the marked chip follows the
 * shown bill in the store.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { useStore } from '@/data/useStore';
import { metaLine, shortName } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { useCounter } from './useCounter';
import { useSellingRights } from './useSellingRights';
import { byNumber, mayOpenNext } from '../bill/openBills';

/** The customers who are being served, and the way to the next one. */
export function OpenBillsRow() {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { canSell } = useSellingRights();
  const { bills, switchBill, newBill } = useCounter();
  const shownNumber = useStore(bills, ({ shown }) => shown.number);
  const canOpenNext = useStore(bills, mayOpenNext);
  // The chips need the shown bill as well as the held ones. With bill 2 shown and bills 1 and 3
  // held, all three go through byNumber, so switching doesn't drop a chip. Just number, name and
  // count are taken from each bill.
  const tabs = useStore(bills, ({ shown, held }) =>
    byNumber([shown, ...held]).map(({ number, customer, lines }) => ({
      number,
      name: customer?.name,
      count: lines.length || undefined,
    })),
  );
  // A lone bill still gets the row while a next one may be opened, since the button is then of
  // use.
  if (!canSell || (!canOpenNext && tabs.length === 1)) return null;

  const isCompact = sizeClass === 'compact';
  // A missing or empty name falls back to the label with the number alone. Both the visible and
  // the spoken label are made here, the visible one with a shortened name on a compact screen, the
  // spoken one with the full name.
  const labelOf = (number: number, name?: string) =>
    name ? t('billing.bills.tabNamed', { number, name }) : t('billing.bills.tab', { number });

  // Shared by the icon button and the titled one, so that label, disabled state and action stay
  // the same at each size.
  const next = {
    accessibilityLabel: t('billing.bills.newA11y'),
    disabled: !canOpenNext,
    onPress: newBill,
    testID: 'billing-bill-new',
  };
  return (
    <View style={styles.row} testID="billing-bills">
      <View style={styles.chips}>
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
      {isCompact ? (
        <AppIconButton icon="plus" variant="tonal" {...next} />
      ) : (
        <AppButton variant="tonal" icon="plus" title={t('billing.bills.new')} {...next} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  chips: { flex: 1 },
});
