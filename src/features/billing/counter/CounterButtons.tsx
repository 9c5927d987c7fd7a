/*
 * Holds the counter's buttons, each of which reads its own rights, screen size and action, so a
 * layout can place them without passing callbacks. Voice, prescription, search and scan get their
 * press handling from useOpener, the next bill comes from useCounter, and the invoices are reached
 * by navigation. A button that isn't allowed draws nothing, except that the search gives way to a
 * text with the reason. useLinesFirst settles which of two places shows the prescription button.
 */
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { HeaderAction } from '@/components/buttons/HeaderAction';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { useStore } from '@/data/useStore';
import { SearchTrigger } from '@/devices/search/SearchTrigger';
import { useT } from '@/i18n/useLanguage';
import { hasScreen, openScreen } from '@/navigation/openScreen';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCounter } from './useCounter';
import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import { mayOpenNext } from '../bill/openBills';
import { showsPrescription } from '../bill/prescriptionNeeds';

/** Takes a whole order by voice, where the device can hear. */
export function VoiceButton() {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { canSpeak } = useSellingRights();
  // Shared by both shapes below. The label is given here because the icon button has no title to
  // be read out.
  const button = {
    ...useOpener('voice'),
    icon: 'microphone',
    accessibilityLabel: t('billing.counter.voiceA11y'),
    testID: 'billing-voice',
  };
  if (!canSpeak) return null;
  return sizeClass === 'compact' ? (
    <AppIconButton variant="tonal" size="lg" {...button} />
  ) : (
    <AppButton variant="tonal" title={t('billing.counter.voice')} {...button} />
  );
}

/** Whether the lines of the bill get the room of the buttons: on a phone, as soon as there are some lines. */
export function useLinesFirst(): boolean {
  // Reduced to a yes or no, so the answer changes with the first line added and the last one
  // removed, not with the lines between.
  const hasLines = useStore(useCounter().bills, ({ shown }) => shown.lines.length > 0);
  return useResponsive().sizeClass === 'compact' && hasLines;
}

interface ReadPrescriptionButtonProps {
  /** In the heading of the lines stands only its icon, and only while the room above them is theirs. */
  inHeading?: boolean;
}

/**
 * Fills the bill from a photographed prescription. Hidden while the prescription's own card offers the same.
 */
export function ReadPrescriptionButton({ inHeading = false }: ReadPrescriptionButtonProps) {
  const t = useT();
  const isSmall = useLinesFirst();
  const { canReadPrescriptions } = useSellingRights();
  const hasPrescriptionCard = useStore(useCounter().bills, ({ shown }) => showsPrescription(shown));
  // Carries a hint but no label: the wide button has its title, and the icon button gets its label
  // where it is drawn.
  const button = {
    ...useOpener('prescription'),
    icon: 'file-document-outline',
    accessibilityHint: t('billing.counter.readRxHint'),
    testID: 'billing-read-rx',
  };
  // The button can stand in two places, and this lets one of them draw it. On a compact screen
  // with lines isSmall is true, so the one with inHeading shows; with an empty bill or a wider
  // screen isSmall is false, and the other one shows.
  if (!canReadPrescriptions || hasPrescriptionCard || isSmall !== inHeading) return null;
  return isSmall ? (
    <AppIconButton {...button} accessibilityLabel={t('billing.counter.readRx')} />
  ) : (
    <AppButton {...button} variant="secondary" title={t('billing.counter.readRx')} />
  );
}

/** Opens a bill for the next customer. */
export function NextBillButton() {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { bills, newBill } = useCounter();
  // When no further bill may be opened the button stays in place but disabled, so the row doesn't
  // shift.
  const canOpenNext = useStore(bills, mayOpenNext);
  const button = {
    icon: 'plus',
    accessibilityLabel: t('billing.bills.newA11y'),
    disabled: !canOpenNext,
    onPress: newBill,
    testID: 'billing-bill-new',
  };
  return sizeClass === 'compact' ? (
    <AppIconButton variant="tonal" {...button} />
  ) : (
    <AppButton variant="tonal" title={t('billing.bills.new')} {...button} />
  );
}

/**
 * Has three shapes: an icon alone when isSmall is set, a label alone on a compact screen, and both
 * on wider ones.
 */
export function InvoicesButton({ isSmall = false }: { isSmall?: boolean }) {
  const t = useT();
  const { sizeClass } = useResponsive();
  if (!hasScreen('Invoices')) return null;
  const icon = 'receipt-text-clock-outline';
  const button = {
    accessibilityLabel: t('billing.counter.invoicesA11y'),
    // Wrapped in a function so that the press event isn't handed on to openScreen as a further
    // argument.
    onPress: () => openScreen('Invoices'),
    testID: 'billing-invoices',
  };
  if (isSmall) return <AppIconButton icon={icon} {...button} />;
  return (
    <HeaderAction
      icon={sizeClass === 'compact' ? undefined : icon}
      label={t('billing.counter.invoices')}
      {...button}
    />
  );
}

/** The way to the products; for users who can't add any it says why. */
export function SearchButton() {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  // Both openers are fetched before the rights are tested, because hooks have to run in the same
  // order on each draw.
  const searching = useOpener('search');
  const scanning = useOpener('scan');
  const { canSell, canAdd } = useSellingRights();

  // canSell tells the two reasons apart: a user who may sell reads that there is no search, anyone
  // else that the counter is read-only. Just the second text carries a test id.
  if (!canAdd) {
    return (
      <Text
        variant="bodyMedium"
        style={[styles.wide, { color: colors.onSurfaceVariant }]}
        testID={canSell ? undefined : 'billing-readonly'}
      >
        {t(canSell ? 'billing.counter.noSearch' : 'billing.counter.readOnly')}
      </Text>
    );
  }
  return (
    <SearchTrigger
      {...searching}
      placeholder={t(sizeClass === 'compact' ? 'billing.counter.searchShort' : 'billing.counter.search')}
      accessibilityHint={t('billing.counter.searchHint')}
      onScanPress={scanning.onPress}
      style={styles.wide}
      testID="billing-add"
    />
  );
}

const styles = StyleSheet.create({
  wide: { flex: 1 },
});
