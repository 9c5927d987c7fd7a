/*
 * Lists stock that can go back to suppliers because of its expiry, and starts a return from it.
 * The data comes nested and is shown that way: a section for each supplier, a row for each
 * invoice, a line for each medicine. Pressing a row opens the return form for that whole invoice,
 * already filled in. The sums of suppliers and invoices are shown as they arrive; nothing is added
 * up here.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { rowInset } from '@/components/lists/RowDivider';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate } from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { NBSP, withGoodBreaks } from '@/format/lineBreaks';
import { formatInr, formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchExpiryCandidates, prefillOf, type ExpiringLine, type ExpiringReceipt } from './purchaseReturn';

/** Stock that has expired or soon will and can still go back, by the invoice with which it came. */
export function ExpiryReturnsScreen({ navigation }: ScreenProps<'ExpiryReturns'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const isRoomy = useRoomyRows();
  const candidates = useScreenData(() => fetchExpiryCandidates(api, branch?.branchId ?? ''));
  // Empty until the first answer, which also keeps the help text in the header away until there is
  // something to explain.
  const suppliers = candidates.data ?? [];

  // Passes the invoice's id along with the prefill, as a return is made against a single receipt.
  // The row hands over the whole receipt because `prefillOf` needs it.
  const startReturn = (receipt: ExpiringReceipt) =>
    navigation.navigate('PurchaseReturnForm', {
      receiptId: receipt.receiptId,
      prefill: prefillOf(receipt),
    });

  // Rows are keyed by receipt and sections by supplier, so two invoices from one supplier stay
  // separate rows under one heading.
  return (
    <RecordList
      testID="expiry-returns-screen"
      query={candidates}
      sections={suppliers.map(({ supplierId, supplierName, value, receipts }) => ({
        key: supplierId,
        title: supplierName,
        subtitle: t('purchasing.expiryReturns.supplierValue', { amount: formatInr(value) }),
        testID: `expiry-supplier-${supplierId}`,
        items: receipts,
      }))}
      keyOf={({ receiptId }) => receiptId}
      inset={rowInset(isRoomy)}
      renderRow={(receipt) => <InvoiceRow receipt={receipt} onReturn={startReturn} />}
      header={suppliers.length > 0 && <InfoNote>{t('purchasing.expiryReturns.help')}</InfoNote>}
      empty={
        <EmptyState
          tone="success"
          icon="calendar-check-outline"
          title={t('purchasing.expiryReturns.emptyTitle')}
          body={t('purchasing.expiryReturns.emptyBody')}
        />
      }
    />
  );
}

interface InvoiceRowProps {
  receipt: ExpiringReceipt;
  onReturn: (receipt: ExpiringReceipt) => void;
}

const InvoiceRow = memo(function InvoiceRow({ receipt, onReturn }: InvoiceRowProps) {
  const t = useT();
  // Narrow rows give up the icon and the chevron to make room for text, and get a gap between the
  // medicines instead.
  const isRoomy = useRoomyRows();
  const { receiptId, supplierInvoiceNumber, supplierInvoiceDate, value, lines } = receipt;
  // Lines are keyed by their number on the receipt, since one medicine can appear twice on an
  // invoice in different batches.
  return (
    <ListRow
      // On a phone the names of the medicines need the room.
      leading={isRoomy ? { icon: 'calendar-remove-outline', tone: 'rose' } : undefined}
      title={t('purchasing.expiryReturns.invoice', {
        number: supplierInvoiceNumber,
        date: formatBusinessDate(supplierInvoiceDate),
      })}
      titleLines={3}
      below={
        <View style={[styles.lines, !isRoomy && styles.apart]}>
          {lines.map((line) => (
            <MedicineLine key={line.receiptLineNumber} line={line} />
          ))}
        </View>
      }
      wordy
      trailing={<MoneyText size="title" amount={value} />}
      chevron={isRoomy}
      onPress={() => onReturn(receipt)}
      testID={`expiry-receipt-${receiptId}`}
    />
  );
});

function MedicineLine({ line }: { line: ExpiringLine }) {
  const { colors } = useAppTheme();
  const { productName, batchNumber, expiryDate, returnable } = line;
  // Batch, expiry and quantity that can still go back, in this order; joined below they read like
  // "PC9001 · expiry · 12".
  const facts = [batchNumber, formatExpiry(expiryDate), formatQuantity(returnable)];
  // The space before each dot doesn't break, so no line starts with a dot. After the first dot an
  // ordinary space follows: there the facts may move to the next line, while the spaces around the
  // later dots hold them together. Nesting the second `Text` keeps it in the same flow, in its own
  // colour.
  return (
    <Text variant="bodyMedium">
      {`${withGoodBreaks(productName)}${NBSP}`}
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {`· ${facts.join(`${NBSP}·${NBSP}`)}`}
      </Text>
    </Text>
  );
}

const styles = StyleSheet.create({
  lines: { width: '100%' },
  // Where one medicine takes two lines, the next one has to show.
  apart: { gap: spacing.xs },
});
