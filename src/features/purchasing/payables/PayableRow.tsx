/*
 * Draws one supplier's balance as a list row, with a line of text on what is due, an optional pay
 * button and a bar for the overdue part. The sign of the balance decides first: below zero it is
 * an advance, shown without its minus and never as late. Only then does the overdue amount choose
 * colour, text and bar.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { isIsoDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Payable } from './payable';
import { daysBetween, shortDate } from '../dateTexts';

interface PayableRowProps {
  payable: Payable;
  /** YYYY-MM-DD */
  today: string;
  /** Whether the supplier's account is open beside the list. */
  selected: boolean;
  /**
   * Takes the supplier's id, so a list can pass the same function to its rows. The memo skips a
   * render only while the props stay identical.
   */
  onOpen: (supplierId: string) => void;
  /** Only for who may pay. */
  onPay?: (supplierId: string) => void;
}

/** What is owed to one supplier, and how urgent it is. */
export const PayableRow = memo(function PayableRow({
  payable,
  today,
  selected,
  onOpen,
  onPay,
}: PayableRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isRoomy = useRoomyRows();
  const { supplierId, supplierName: name, balance, overdue } = payable;
  const isAdvance = balance < 0;
  const isLate = !isAdvance && overdue > 0;
  // Capped at 1 for when more is overdue than the balance. With a balance of 0 the division gives
  // Infinity or NaN, but the bar is drawn only when something is overdue, and then the cap makes
  // it 1.
  const share = Math.min(1, overdue / balance);
  const color = isAdvance ? colors.success : isLate ? colors.error : colors.onSurfaceVariant;

  // Built once and placed in one of two spots: at the end of a roomy row, else beside the dues
  // text, where it may wrap.
  const amount = (
    <View style={styles.amount}>
      <MoneyText size="title" amount={Math.abs(balance)} tone={isAdvance ? 'success' : undefined} />
      {isAdvance && (
        <Text variant="bodySmall" style={{ color }}>
          {t('purchasing.account.inAdvance')}
        </Text>
      )}
    </View>
  );

  // The pay button needs both a handler and a balance above 0, so an advance or a settled account
  // has none.
  return (
    <RowWithButtons
      selected={selected}
      buttons={
        onPay &&
        balance > 0 && (
          <AppIconButton
            icon="cash-fast"
            accessibilityLabel={t('purchasing.account.pay', { name })}
            onPress={() => onPay(supplierId)}
            testID={`payable-${supplierId}-pay`}
          />
        )
      }
    >
      <ListRow
        leading={{ avatar: name }}
        title={name}
        selected={selected}
        trailing={isRoomy && amount}
        below={
          <View style={styles.dues}>
            <View style={styles.line}>
              <Text variant="bodyMedium" style={[styles.due, { color }]}>
                {duesLine(t, payable, today)}
              </Text>
              {!isRoomy && amount}
            </View>
            {isLate && (
              <ProgressBar
                height={4}
                tone="error"
                animate={false}
                value={share}
                accessibilityLabel={t('purchasing.account.overdueShare', {
                  percent: Math.round(share * 100),
                })}
              />
            )}
          </View>
        }
        onPress={() => onOpen(supplierId)}
        testID={`payable-${supplierId}`}
      />
    </RowWithButtons>
  );
});

/**
 * The first match wins: advance, overdue, due within a week, then plainly owed.
 */
function duesLine(
  t: Translate,
  { balance, overdue, dueWithin7Days, oldestUnpaidDueDate }: Payable,
  today: string,
): string {
  const amount = formatInr(Math.abs(balance));
  if (balance < 0) return t('purchasing.account.advance', { amount });
  if (overdue > 0) {
    // Without a valid due date it names the overdue amount instead. The due date goes first in
    // daysBetween so that the count is positive: due on 2 March, seen on 5 March, gives 3.
    return oldestUnpaidDueDate && isIsoDate(oldestUnpaidDueDate)
      ? t('purchasing.account.overdueSince', {
          date: shortDate(oldestUnpaidDueDate),
          count: daysBetween(oldestUnpaidDueDate, today),
        })
      : t('purchasing.account.overdueAmount', { amount: formatInr(overdue) });
  }
  return dueWithin7Days > 0
    ? t('purchasing.account.owedWeek', { amount, week: formatInr(dueWithin7Days) })
    : t('purchasing.account.owed', { amount });
}

const styles = StyleSheet.create({
  amount: { alignItems: 'flex-end', marginLeft: 'auto' },
  dues: { width: '100%', gap: spacing.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
  due: { flexShrink: 1 },
});
