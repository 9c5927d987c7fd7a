/*
 * Draws one receipt as a pressable row of the list, with a coloured bar at its start edge while it
 * is a draft. The row keeps no state of its own: the list tells it the day and whether it is
 * selected, and a press hands the receipt's id back through `onOpen`. `memo` lets a row skip a
 * render of the list when its four props are unchanged.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoneyText } from '@/components/display/MoneyText';
import { TableChip } from '@/components/display/TableChip';
import { ListRow } from '@/components/lists/ListRow';
import { breakable, NBSP, unbroken } from '@/format/lineBreaks';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { RECEIPT_STATUS, type ReceiptSummary } from './goodsReceipt';
import { briefDate } from '../dateTexts';

interface ReceiptRowProps {
  receipt: ReceiptSummary;
  today: string;
  isOpen: boolean;
  /**
   * Takes the id, so that one function can serve every row instead of a new closure for each.
   */
  onOpen: (id: string) => void;
}

/** A receipt in the list: its supplier, its total, and whether it waits to be posted. */
export const ReceiptRow = memo(function ReceiptRow({ receipt, today, isOpen, onOpen }: ReceiptRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // `number` is null until the receipt is posted; the description then says so in words.
  const { id, number, status, supplierName, supplierInvoiceNumber, supplierInvoiceDate, total } = receipt;
  return (
    <View>
      <ListRow
        leading={{ avatar: supplierName }}
        title={`${supplierName}${NBSP}· ${unbroken(supplierInvoiceNumber)}`}
        titleLines={0}
        description={t('purchasing.receipts.rowDescription', {
          number: number ? breakable(number) : t('purchasing.receipts.notPosted'),
          date: unbroken(briefDate(supplierInvoiceDate, today)),
        })}
        wordy
        trailing={
          <>
            <MoneyText size="title" amount={total} />
            <TableChip table={RECEIPT_STATUS} value={status} />
          </>
        }
        selected={isOpen}
        onPress={() => onOpen(id)}
        testID={`receipt-${id}`}
      />
      {status === 'Draft' && <View style={[styles.bar, { backgroundColor: colors.warning }]} />}
    </View>
  );
});

/**
 * The bar lies over the row, so it must let presses through to the `ListRow` beneath.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    start: 0,
    top: spacing.md,
    bottom: spacing.md,
    width: 4,
    borderTopEndRadius: radius.xs / 2,
    borderBottomEndRadius: radius.xs / 2,
    pointerEvents: 'none',
  },
});
