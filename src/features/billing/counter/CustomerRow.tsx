/*
 * Draws the card that says who the bill is for: a walk-in with a button to pick a customer, or a
 * known customer with the state of their credit and a button to remove them. CustomerRow chooses
 * between the two by whether customer is null and hands each its one callback. It keeps no state,
 * so the card changes when the caller passes another customer.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton, AppCard, AppIconButton, Avatar, ProgressBar } from '@/components';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import type { Customer } from '@/features/customers/customer';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface CustomerRowProps {
  /** Null for a walk-in sale. */
  customer: Customer | null;
  onPick: () => void;
  onRemove: () => void;
}

/** Who the bill is for, and how their account stands. */
export function CustomerRow({ customer, onPick, onRemove }: CustomerRowProps) {
  return (
    <AppCard padding="none">
      <View style={styles.row}>
        {customer ? <Known customer={customer} onRemove={onRemove} /> : <WalkIn onPick={onPick} />}
      </View>
    </AppCard>
  );
}

/**
 * On a compact screen the hint is dropped, which leaves the width to the title and the button.
 */
function WalkIn({ onPick }: Pick<CustomerRowProps, 'onPick'>) {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass } = useResponsive();
  return (
    <>
      <Avatar icon="account-outline" />
      <View style={styles.texts}>
        <Text variant="titleMedium">{t('billing.customer.walkIn')}</Text>
        {sizeClass !== 'compact' && (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('billing.customer.walkInHint')}
          </Text>
        )}
      </View>
      <AppButton
        variant="text"
        icon="account-plus-outline"
        title={t('billing.customer.add')}
        onPress={onPick}
        testID="billing-customer-pick"
      />
    </>
  );
}

/** From here on the credit that is left is worth a second look. */
const MOSTLY_USED = 0.8;

function Known({ customer, onRemove }: { customer: Customer; onRemove: () => void }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, gstin } = customer;
  // A missing or unreadable amount counts as 0, so the comparisons below work on a real number.
  // Above zero the customer owes; below zero they have paid in advance.
  const balance = Number(customer.balance) || 0;
  const creditLimit = Number(customer.effectiveCreditLimit) || 0;
  // An advance counts as nothing used. Owing 8500 of 10000 gives 0.85, which turns the bar to the
  // warning tone; a balance of -500 gives 0. With a limit of 0 the division has no usable result,
  // which is why the bar is drawn just for limits above 0.
  const used = Math.max(0, balance) / creditLimit;
  const limit = formatInr(creditLimit);

  // An advance is negated before formatting, so a balance of -500 reads as an advance of 500
  // without a minus sign.
  function account(): string {
    if (balance > 0) return t('billing.customer.owes', { balance: formatInr(balance), limit });
    if (balance < 0) return t('billing.customer.advance', { advance: formatInr(-balance), limit });
    return t('billing.customer.creditLimit', { limit });
  }

  return (
    <>
      <Avatar name={name} />
      <View style={styles.texts}>
        <Text variant="titleMedium" testID="billing-customer">
          {gstin ? `${name} · ${gstin}` : name}
        </Text>
        {creditLimit > 0 && (
          <ProgressBar
            value={used}
            tone={used >= MOSTLY_USED ? 'warning' : 'primary'}
            height={6}
            animate={false}
            accessibilityLabel={t('billing.customer.creditUsed')}
          />
        )}
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {account()}
        </Text>
      </View>
      <AppIconButton icon="close" accessibilityLabel={t('billing.customer.remove')} onPress={onRemove} />
    </>
  );
}

/**
 * The height is a minimum, so the row can still grow when the credit bar and the account text are
 * both there.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingLeft: spacing.lg,
    paddingRight: spacing.xs,
    paddingVertical: spacing.sm,
    minHeight: 64,
  },
  texts: { flex: 1, gap: spacing.xs },
});
