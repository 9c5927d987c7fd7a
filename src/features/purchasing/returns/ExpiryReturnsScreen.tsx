import { MoneyText } from '@/components/display/MoneyText';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListRow } from '@/components/lists/ListRow';
import { sectionedList } from '@/components/lists/sectionedList';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate, formatExpiry } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { fetchExpiryCandidates, type ExpiringLine, type ExpiringReceipt } from './purchaseReturn';

/** What has expired or soon will and can still go back, by the invoice with which it came. */
export function ExpiryReturnsScreen({ navigation }: ScreenProps<'ExpiryReturns'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const candidates = useScreenData(() => fetchExpiryCandidates(api, branch?.branchId ?? ''));

  const startReturn = ({ receiptId, lines }: ExpiringReceipt) =>
    navigation.navigate('PurchaseReturnForm', {
      receiptId,
      prefill: Object.fromEntries(
        lines.map(({ receiptLineNumber, returnable }) => [receiptLineNumber, String(returnable)]),
      ),
    });

  return (
    <DataScreen
      testID="expiry-returns-screen"
      query={candidates}
      refreshable
      maxWidth="list"
      list={(loaded) =>
        sectionedList({
          sections: loaded.map(({ supplierId, supplierName, value, receipts }) => ({
            key: supplierId,
            title: supplierName,
            subtitle: t('purchasing.expiryReturns.supplierValue', { amount: formatInr(value) }),
            testID: `expiry-supplier-${supplierId}`,
            items: receipts,
          })),
          keyOf: ({ receiptId }) => receiptId,
          renderRow: (receipt) => (
            <ListRow
              leading={{ icon: 'calendar-remove-outline', tone: 'rose' }}
              title={t('purchasing.expiryReturns.invoice', {
                number: receipt.supplierInvoiceNumber,
                date: formatBusinessDate(receipt.supplierInvoiceDate),
              })}
              description={receipt.lines.map(lineText).join('\n')}
              descriptionLines={0}
              trailing={<MoneyText size="title" amount={receipt.value} />}
              chevron
              onPress={() => startReturn(receipt)}
              testID={`expiry-receipt-${receipt.receiptId}`}
            />
          ),
          header: loaded.length > 0 && <InfoNote>{t('purchasing.expiryReturns.help')}</InfoNote>,
          empty: (
            <EmptyState
              tone="success"
              icon="calendar-check-outline"
              title={t('purchasing.expiryReturns.emptyTitle')}
              body={t('purchasing.expiryReturns.emptyBody')}
            />
          ),
        })
      }
    />
  );
}

function lineText({ productName, batchNumber, expiryDate, returnable }: ExpiringLine): string {
  return [productName, batchNumber, formatExpiry(expiryDate), formatQuantity(returnable)].join(' · ');
}
