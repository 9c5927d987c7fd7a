/*
 * Shows the top of a supplier's account: a card with the balance and its urgency, then a chart of
 * how the balance developed. Both parts draw on one statement; the card reads its totals and dues,
 * the chart only its lines. Nothing is fetched or kept here, so a new statement from the parent is
 * what changes the figures.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { FadeInView } from '@/components/motion/FadeInView';
import { BalanceChart } from '@/features/ledger/BalanceChart';
import { isIsoDate, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { SupplierStatement } from './supplierAccount';
import { daysBetween } from '../dateTexts';

interface AccountHeadProps {
  statement: SupplierStatement;
  /** Nothing else on the screen says whose account it is. */
  isNamed: boolean;
  /** Somebody here has changed the balance: a new figure fades in. */
  hasChanged: boolean;
}

/** What is owed to a supplier, how urgent it is, and how it came to that. */
export function AccountHead(props: AccountHeadProps) {
  // The fragment adds no view of its own, so the parent lays out card and chart as siblings.
  return (
    <>
      <BalanceCard {...props} />
      <BalanceOverTime lines={props.statement.lines} />
    </>
  );
}

/**
 * The sign of the balance picks the wording, and the amount is shown without it: -500 reads as an
 * advance of 500 in the success tone, while 0 still counts as owed. The balance is also the key of
 * `FadeInView`, so a different figure mounts anew and can fade in, which `hasChanged` has to
 * allow.
 */
function BalanceCard({ statement, isNamed, hasChanged }: AccountHeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { supplierName, closingBalance: balance, paymentTermsDays, dues } = statement;
  const today = todayIst(useNow());
  const { overdue, dueWithin7Days, oldestUnpaidDueDate: since } = dues;
  // Stays 0 when there is no due date or it isn't an ISO date; the overdue chip then names just
  // the amount, without days.
  const count = since && isIsoDate(since) ? daysBetween(since, today) : 0;
  const amount = formatInr(overdue);

  return (
    <AppCard>
      {isNamed && <RecordName>{supplierName}</RecordName>}
      <View>
        <Text variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
          {t(balance < 0 ? 'purchasing.account.advanceWith' : 'purchasing.account.youOweShort')}
        </Text>
        <FadeInView key={balance} enabled={hasChanged}>
          <MoneyText
            fit
            symbolScale
            size="headline"
            amount={Math.abs(balance)}
            tone={balance < 0 ? 'success' : undefined}
            testID="account-balance"
          />
        </FadeInView>
      </View>
      <View style={styles.chips}>
        <StatusChip
          tone="neutral"
          icon="calendar-clock"
          label={t('purchasing.account.paysIn', { count: paymentTermsDays })}
        />
        {overdue > 0 && (
          <StatusChip
            tone="error"
            icon="alert-circle-outline"
            label={
              count > 0
                ? t('purchasing.account.overdueDays', { amount, count })
                : t('purchasing.account.overdueAmount', { amount })
            }
          />
        )}
        {dueWithin7Days > 0 && (
          <StatusChip
            tone="warning"
            icon="calendar-alert"
            label={t('purchasing.account.dueWeekAmount', { amount: formatInr(dueWithin7Days) })}
          />
        )}
      </View>
    </AppCard>
  );
}

/**
 * The visible summary and the spoken text get the same two ends of the chart and differ only in
 * their translation key.
 */
function BalanceOverTime({ lines }: Pick<SupplierStatement, 'lines'>) {
  const t = useT();
  return (
    <BalanceChart
      lines={lines}
      title={t('purchasing.account.balanceOverTime')}
      summaryOf={(...ends) => t('purchasing.account.chartSummary', chartTexts(...ends))}
      spokenOf={(...ends) => t('purchasing.account.chartSpoken', chartTexts(...ends))}
    />
  );
}

/**
 * One end of the chart, with balance and date as texts that go into the translations unchanged.
 */
interface BalanceOn {
  balance: string;
  date: string;
}

/**
 * Flattens both ends into the four names that the translations use, since `balance` and `date`
 * occur in each end and would collide.
 */
function chartTexts(first: BalanceOn, last: BalanceOn) {
  return { first: first.balance, firstDate: first.date, last: last.balance, lastDate: last.date };
}

/**
 * Up to three chips stand side by side; wrapping moves those that don't fit to the next row.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
