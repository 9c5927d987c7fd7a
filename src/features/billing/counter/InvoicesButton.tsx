/*
 * Draws a text button that opens the invoices screen, with an icon where the screen is wider than
 * compact.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/hasScreen';
import { openScreen } from '@/navigation/openScreen';

/** The way to the bills of today. */
export function InvoicesButton() {
  const t = useT();
  const { sizeClass } = useResponsive();
  // Without that screen the button would lead nowhere, so nothing is drawn. The test comes after
  // the hooks, which must run on each draw.
  if (!hasScreen('Invoices')) return null;
  return (
    <AppButton
      variant="text"
      icon={sizeClass === 'compact' ? undefined : 'receipt-text-clock-outline'}
      title={t('billing.counter.invoices')}
      accessibilityLabel={t('billing.counter.invoicesA11y')}
      onPress={() => openScreen('Invoices')}
      testID="billing-invoices"
    />
  );
}
