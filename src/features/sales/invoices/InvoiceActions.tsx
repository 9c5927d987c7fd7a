import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { mayReturn, type SalesInvoice } from './salesInvoice';
import { mayDeliver } from '../deliveries/homeDelivery';

interface InvoiceActionsProps {
  invoice: SalesInvoice;
  /** It is being printed or shared. */
  busy: boolean;
  onDeliver: () => void;
  onTakeBack: () => void;
  onPrint: () => void;
}

/** What can be done with a bill as it stands. */
export function InvoiceActions({ invoice, busy, onDeliver, onTakeBack, onPrint }: InvoiceActionsProps) {
  const t = useT();
  const { can } = useAuth();
  // Three actions stand side by side on a phone, too.
  const isTight = useResponsive().sizeClass === 'compact';
  const contentStyle = isTight && styles.tight;
  return (
    <StickyActionBar>
      {mayDeliver(invoice) && can('sales.create') && (
        <AppButton
          variant="secondary"
          title={t('invoices.deliveries.button')}
          contentStyle={contentStyle}
          onPress={onDeliver}
          testID="invoice-deliver"
        />
      )}
      {mayReturn(invoice) && can('returns.create') && (
        <AppButton
          variant="secondary"
          title={t('invoices.detail.returnItems')}
          contentStyle={contentStyle}
          onPress={onTakeBack}
          testID="invoice-return"
        />
      )}
      <AppButton
        icon={isTight ? undefined : 'printer-outline'}
        title={t('printing.print')}
        contentStyle={contentStyle}
        loading={busy}
        onPress={onPrint}
        testID="invoice-print"
      />
    </StickyActionBar>
  );
}

const styles = StyleSheet.create({
  tight: { paddingLeft: spacing.md, paddingRight: spacing.md },
});
