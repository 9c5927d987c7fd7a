/*
 * Draws one bill as a list row, with its time in front, the number and the customer in the middle,
 * and the amount and status at the end. InvoiceRow keeps no state: isOpen marks it as selected,
 * and a press passes the bill's id to onOpen. Clock sets the formatted time on two lines.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { formatTime } from '@/format/dates';
import { breakable } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { InvoiceStatusChip } from '../invoices/InvoiceStatusChip';
import type { InvoiceSummary } from '../invoices/salesInvoice';

interface InvoiceRowProps {
  invoice: InvoiceSummary;
  /** Its page stands beside the list. */
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * memo compares the props shallowly, so a row is spared a redraw only if invoice and onOpen are
 * the same objects as before.
 */
export const InvoiceRow = memo(function InvoiceRow({ invoice, isOpen, onOpen }: InvoiceRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { id, number, status, createdAt, customerName, payable, creditAmount } = invoice;
  // The status must match exactly, capital letter included, for the amount to be struck through.
  const isCancelled = status === 'Cancelled';
  return (
    <ListRow
      leading={<Clock moment={createdAt} />}
      title={breakable(number)}
      description={customerName ?? t('invoices.list.walkIn')}
      trailing={
        <>
          <MoneyText size="title" amount={payable} strike={isCancelled} />
          <InvoiceStatusChip size="sm" short={!isRoomy} status={status} creditAmount={creditAmount} />
        </>
      }
      selected={isOpen}
      onPress={() => onOpen(id)}
      testID={`invoice-${id}`}
    />
  );
});

function Clock({ moment }: { moment: string }) {
  const { colors } = useAppTheme();
  // Only the first two parts are used: the one before the first space goes on the upper line, the
  // next one below it.
  const [time, half] = formatTime(moment).split(' ');
  return (
    <View style={styles.clock}>
      <Text variant="labelLarge" style={styles.time}>
        {time}
      </Text>
      <Text variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {half}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  /** At least as wide as the badges that other rows begin with. */
  clock: { minWidth: 40, alignItems: 'center' },
  time: { fontVariant: ['tabular-nums'] },
});
