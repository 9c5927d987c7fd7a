/*
 * Shows who the bill is for: a walk-in with a button to choose a customer, or the chosen customer
 * with what they owe and their credit limit. Which of the two is drawn depends on the customer of
 * the bill on screen, held in the store of bills. Removing the customer writes null there, which
 * brings the walk-in back. On compact screens both leave out the avatar to give the text more
 * room.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { useEachFocus } from '@/data/useEachFocus';
import { useStore } from '@/data/useStore';
import { CreditBar } from '@/features/customers/CreditBar';
import type { Customer } from '@/features/customers/customer';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCounter } from './useCounter';
import { useOpener } from './useDialogs';

/** The customer of the bill, and the way to choose one. */
export function BillCustomer() {
  const { bills } = useCounter();
  // Serves as the React key of the known customer: when another bill comes on screen that part is
  // mounted anew, even if both bills are for the same customer.
  const billKey = useStore(bills, ({ shown }) => shown.key);
  const customer = useStore(bills, ({ shown }) => shown.customer);
  return (
    <AppCard padding="none">
      <View style={styles.row}>{customer ? <Known key={billKey} customer={customer} /> : <WalkIn />}</View>
    </AppCard>
  );
}

/** What "customer" needs; where the user's letters are so large that it has less, the button goes below. */
const LONGEST_WORD = 76;

/**
 * The minimum width grows with the user's font size, so at a scale of 2 the texts claim 152. If
 * the button no longer fits beside that, the row wraps. Without a minimum the texts would be
 * squeezed instead, as flex: 1 lets them shrink to nothing.
 */
function WalkIn() {
  const t = useT();
  const { colors } = useAppTheme();
  const { sizeClass, fontScale } = useResponsive();
  const picking = useOpener('customer');
  const isCompact = sizeClass === 'compact';
  return (
    <>
      {!isCompact && <Avatar icon="account-outline" />}
      <View style={[styles.texts, { minWidth: LONGEST_WORD * fontScale }]}>
        <Text variant="titleMedium">{t('billing.customer.walkIn')}</Text>
        {!isCompact && (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('billing.customer.walkInHint')}
          </Text>
        )}
      </View>
      <AppButton
        {...picking}
        variant="text"
        icon={isCompact ? undefined : 'account-plus-outline'}
        title={t('billing.customer.add')}
        style={styles.end}
        testID="billing-customer-pick"
      />
    </>
  );
}

/** A customer with an account, and how it stands. */
function Known({ customer }: { customer: Customer }) {
  const t = useT();
  const { colors } = useAppTheme();
  const isCompact = useResponsive().sizeClass === 'compact';
  const { bills, refreshCustomer } = useCounter();
  // Another bill, or a payment on account, may have changed what they owe.
  useEachFocus(refreshCustomer);
  const { name, gstin } = customer;
  // A balance or limit that is missing or can't be read as a number counts as 0, so neither the
  // texts nor the credit bar have to deal with NaN.
  const balance = Number(customer.balance) || 0;
  const creditLimit = Number(customer.effectiveCreditLimit) || 0;

  // The sign of the balance decides the wording: 250 is money owed, -250 is an advance and is
  // shown as 250, and 0 leaves the limit alone to be told.
  function account(): string {
    const limit = formatInr(creditLimit);
    if (balance > 0) return t('billing.customer.owes', { balance: formatInr(balance), limit });
    if (balance < 0) return t('billing.customer.advance', { advance: formatInr(-balance), limit });
    return t('billing.customer.creditLimit', { limit });
  }

  // The bar needs a limit above 0 to measure the balance against; without one the text below still
  // says how the account stands. The close button takes the customer off the bill and leaves its
  // lines as they are.
  return (
    <>
      {!isCompact && <Avatar name={name} />}
      <View style={styles.texts}>
        <Text variant="titleMedium" testID="billing-customer">
          {gstin ? `${name} · ${gstin}` : name}
        </Text>
        {creditLimit > 0 && (
          <CreditBar
            balance={balance}
            limit={creditLimit}
            height={6}
            animate={false}
            accessibilityLabel={t('billing.customer.creditUsed')}
          />
        )}
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {account()}
        </Text>
      </View>
      <AppIconButton
        icon="close"
        accessibilityLabel={t('billing.customer.remove')}
        onPress={() => bills.changeShown(() => ({ customer: null }))}
      />
    </>
  );
}

/**
 * Wrapping lets the walk-in's button drop to a line of its own, where the automatic left margin
 * still holds it at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.md,
    minHeight: 64,
    paddingLeft: spacing.lg,
    paddingRight: spacing.xs,
    paddingVertical: spacing.sm,
  },
  texts: { flex: 1, gap: spacing.xs },
  end: { marginLeft: 'auto' },
});
