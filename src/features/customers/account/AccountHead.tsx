/*
 * Draws the top of a customer's account from one loaded `CustomerAccount`: name and contact, the
 * balance with its credit bar and dues, and a row of buttons. Nothing is fetched or kept here; the
 * head only turns the account into views and calls back to the page. A callback that is left out
 * takes its button away, so the page decides what a user may do by what it passes. The width
 * decides between one card with two halves and two cards below each other, built from the same
 * `Profile`, `Balance` and `Actions`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { RecordName } from '@/components/display/Heading';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useResponsive } from '@/components/layout/useResponsive';
import { shareWithApps } from '@/devices/sharing/shareWithApps';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { formatMobile } from '@/format/phoneAndEmail';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { statementText, type CustomerAccount } from './customerAccount';
import { callNumber } from '../callNumber';
import { CreditBar } from '../CreditBar';
import type { Customer } from '../customer';

/**
 * Also the props of `Actions`, to which `AccountHead` hands all of them on unchanged. A callback
 * added here therefore reaches the buttons without another line in `AccountHead`.
 */
interface AccountHeadProps {
  account: CustomerAccount;
  /** Only for who may take money. */
  onCollect?: () => void;
  /** Makes the last bill once more; only for who may make bills. */
  onRepeat?: () => void;
  /**
   * Left out for who may not change customers; the button then goes away instead of being
   * disabled.
   */
  onEdit?: () => void;
}

/** From this width on, the customer and the balance stand side by side. */
const WIDE = 600;
/**
 * Larger text needs more room side by side, but the width asked for stops growing here: a font
 * scale of 2 asks for 600 × 1.5 = 900, not 1200.
 */
const LARGEST_FONT_SCALE = 1.5;

/** Who the customer is, what is owed, and what can be done about it. */
export function AccountHead({ account, ...ways }: AccountHeadProps) {
  const { colors } = useAppTheme();
  const { contentWidth, fontScale } = useResponsive();
  // At a font scale of 1.2 the halves need 600 × 1.2 = 720, so a width of 700 still gets the two
  // cards; at a scale of 1 exactly 600 is wide enough.
  const isWide = contentWidth >= WIDE * Math.min(fontScale, LARGEST_FONT_SCALE);
  // Made once, since both layouts show the same buttons in different places: under the name when
  // narrow, under both halves when wide.
  const actions = <Actions account={account} {...ways} />;

  if (!isWide) {
    return (
      <>
        <AppCard>
          <Profile customer={account.customer} />
          {actions}
        </AppCard>
        <AppCard>
          <Balance account={account} />
        </AppCard>
      </>
    );
  }
  return (
    <AppCard>
      <View style={styles.halves}>
        <Half>
          <Profile customer={account.customer} />
        </Half>
        <View style={[styles.rule, { backgroundColor: colors.hairline }]} />
        <Half>
          <Balance account={account} />
        </Half>
      </View>
      {actions}
    </AppCard>
  );
}

/**
 * Both halves grow with `flex: 1`, so they share what the rule and the gaps leave equally,
 * whatever they contain.
 */
function Half({ children }: { children: ReactNode }) {
  return <View style={styles.half}>{children}</View>;
}

function Profile({ customer }: { customer: Customer }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, gstin } = customer;
  // An empty result means that there is no number to show, and the link is left out below. The
  // link also calls this formatted number, while the button in `Actions` passes the number as
  // stored, so `callNumber` is handed both forms.
  const mobile = formatMobile(customer.mobile);
  return (
    <View style={styles.profile}>
      <Avatar name={name} size={56} />
      <View style={styles.names}>
        <RecordName>{name}</RecordName>
        {mobile !== '' && (
          <Text
            role="link"
            variant="bodyLarge"
            aria-label={t('customers.detail.callA11y', { mobile })}
            onPress={() => callNumber(mobile)}
            style={[styles.link, { color: colors.primary }]}
          >
            {mobile}
          </Text>
        )}
        {gstin && (
          <View style={styles.business}>
            <StatusChip size="sm" tone="info" label="GST" />
            <Text variant="bodyMedium">{gstin}</Text>
          </View>
        )}
      </View>
    </View>
  );
}

function Balance({ account: { customer, statement } }: { account: CustomerAccount }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { closingBalance: balance } = statement;
  // A limit that is null, missing or not a number becomes 0, and 0 hides the credit bar.
  // `CreditBar` divides by the limit, so the check for more than 0 below has to stay.
  const limit = Number(customer.effectiveCreditLimit) || 0;
  const limitText = { limit: formatInr(limit) };
  // The state is both the end of a translation key and the key into `tones`, so a new one needs an
  // entry in both. A balance of 450 gives `owesYou` in the error tone; -250 gives `advanceWithYou`
  // and is shown as 250, because the words already tell the direction.
  const state = balance > 0 ? 'owesYou' : balance < 0 ? 'advanceWithYou' : 'nothingOwed';
  const tones = { owesYou: 'error', advanceWithYou: 'success', nothingOwed: undefined } as const;

  return (
    <View style={styles.balance}>
      <Text variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
        {t(`customers.detail.${state}`)}
      </Text>
      <MoneyText
        fit
        symbolScale
        size="headline"
        amount={Math.abs(balance)}
        tone={tones[state]}
        testID="customer-balance"
      />
      {limit > 0 && (
        <CreditBar
          balance={balance}
          limit={limit}
          label={t('customers.detail.creditLimit', limitText)}
          accessibilityLabel={t('customers.detail.creditUsedA11y', limitText)}
        />
      )}
      <Dues dues={statement.dues} />
    </View>
  );
}

/**
 * At most one banner is shown, and what is overdue goes first: with 120 overdue and 300 due within
 * 7 days only the 120 is mentioned. The date is added only if the oldest unpaid due date is known.
 */
function Dues({ dues }: { dues: CustomerAccount['statement']['dues'] }) {
  const t = useT();
  const { overdue, oldestUnpaidDueDate, dueWithin7Days } = dues;
  if (overdue > 0) {
    const amount = formatInr(overdue);
    return (
      <InlineBanner
        tone="error"
        icon="calendar-alert"
        message={
          oldestUnpaidDueDate
            ? t('customers.detail.overdueSince', { amount, date: formatBusinessDate(oldestUnpaidDueDate) })
            : t('customers.detail.overdue', { amount })
        }
      />
    );
  }
  // The comparison gives `false` when nothing is due, which React leaves out; the bare number 0
  // would be drawn as text.
  return (
    dueWithin7Days > 0 && (
      <InlineBanner
        tone="warning"
        icon="calendar-clock"
        message={t('customers.detail.dueThisWeek', { amount: formatInr(dueWithin7Days) })}
      />
    )
  );
}

/**
 * Sharing is there for everyone, since it needs nothing but the loaded account; calling needs a
 * stored number, and the other buttons need their callback.
 */
function Actions({ account, onCollect, onRepeat, onEdit }: AccountHeadProps) {
  const t = useT();
  const { mobile } = account.customer;

  return (
    <ButtonsRow>
      {onCollect && (
        <AppButton
          icon="cash-plus"
          title={t('customers.detail.recordPayment')}
          onPress={onCollect}
          testID="customer-collect"
        />
      )}
      {onRepeat && (
        <AppButton
          variant="secondary"
          icon="receipt-text-plus-outline"
          title={t('customers.detail.repeatBill')}
          onPress={onRepeat}
          testID="customer-repeat"
        />
      )}
      {mobile && (
        <AppButton
          variant="secondary"
          icon="phone-outline"
          title={t('customers.detail.call')}
          onPress={() => callNumber(mobile)}
        />
      )}
      <AppButton
        variant="secondary"
        icon="share-variant-outline"
        title={t('customers.detail.shareStatement')}
        onPress={() => shareWithApps(statementText(account))}
        testID="customer-share"
      />
      {onEdit && (
        <AppButton
          variant="text"
          icon="pencil-outline"
          title={t('customers.detail.edit')}
          onPress={onEdit}
          style={styles.edit}
          testID="customer-edit"
        />
      )}
    </ButtonsRow>
  );
}

/**
 * `names` takes the width that the avatar leaves, so a long name wraps within the card. `link`
 * keeps to the width of its text, so that a press on the empty space beside the number doesn't
 * start a call.
 */
const styles = StyleSheet.create({
  halves: { flexDirection: 'row', gap: spacing.lg },
  half: { flex: 1, justifyContent: 'center' },
  rule: { width: StyleSheet.hairlineWidth },
  profile: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  names: { flex: 1, gap: spacing.xs },
  link: { alignSelf: 'flex-start' },
  business: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  balance: { gap: spacing.sm },
  // Without an edge its own room is enough, and all buttons fit on a tablet's line.
  edit: { marginHorizontal: -spacing.sm },
});
