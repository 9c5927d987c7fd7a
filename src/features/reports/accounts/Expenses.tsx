import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { formatBusinessDate } from '@/format/dates';
import { metaLine } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { categoryLabel, type Expense } from './expense';
import { ReportRows } from '../onDemand/ReportRows';

interface ExpensesProps {
  expenses: readonly Expense[];
  onCancel: (expense: Expense) => void;
}

/** What was spent; an expense that was typed by mistake can be struck out. */
export function Expenses({ expenses, onCancel }: ExpensesProps) {
  const t = useT();
  if (expenses.length === 0) return <Text variant="bodyMedium">{t('reports.accounts.noExpenseList')}</Text>;
  return (
    <ReportRows rows={expenses}>
      {(expense) => {
        const { id, date, category, description, paymentMethod, amount, cancelled, cancelReason } = expense;
        const struckOut = cancelled ? `${t('reports.accounts.cancelled')}: ${cancelReason}` : null;
        return (
          <ListRow
            key={id}
            title={categoryLabel(t, category)}
            description={metaLine(
              formatBusinessDate(date),
              description,
              paymentMethod && localizeWord('method', paymentMethod),
              struckOut,
            )}
            trailing={
              <>
                <MoneyText amount={amount} strike={cancelled} />
                {!cancelled && (
                  <AppButton
                    size="sm"
                    variant="text"
                    title={t('reports.accounts.cancelExpense')}
                    onPress={() => onCancel(expense)}
                    style={styles.cancel}
                    testID={`expense-cancel-${id}`}
                  />
                )}
              </>
            }
            testID={`expense-${id}`}
          />
        );
      }}
    </ReportRows>
  );
}

const styles = StyleSheet.create({
  /** Its text ends where the amount above it does. */
  cancel: { marginEnd: -spacing.md },
});
