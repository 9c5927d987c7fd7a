/*
 * Lists the expenses of a period, each with a button to cancel it, and holds the dialog that
 * records a new one. The list changes nothing itself: it passes the chosen expense to onCancel and
 * strikes through those already cancelled. In the dialog the typed fields belong to ExpenseDialog,
 * while OneOpening owns the chosen method, the request and its error for one opening. Saving runs
 * from the amount check through the payment methods to recordExpense, and ends by clearing the
 * fields, showing a snackbar and calling onSaved.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { dialogMessage, fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useSavedOnce } from '@/data/useSavedOnce';
import { fetchPaymentMethods, moneyMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { metaLine } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  categoryLabel,
  BLANK_EXPENSE,
  EXPENSE_CATEGORIES,
  paidWith,
  recordExpense,
  type Expense,
  type ExpenseFields,
} from './expense';
import { ReportRows } from '../onDemand/ReportRows';

interface ExpensesProps {
  expenses: readonly Expense[];
  /**
   * Gets the whole expense, not just its id, because cancelExpense also sends the version.
   */
  onCancel: (expense: Expense) => void;
}

/** The expenses of a period. One that was entered by mistake can be cancelled. */
export function Expenses({ expenses, onCancel }: ExpensesProps) {
  const t = useT();
  if (expenses.length === 0) return <Text variant="bodyMedium">{t('reports.accounts.noExpenseList')}</Text>;
  return (
    <ReportRows rows={expenses}>
      {(expense) => {
        const { id, date, category, description, paymentMethod, amount, cancelled, cancelReason } = expense;
        // The reason is shown only for a cancelled expense; otherwise null takes its place in the
        // description. The same flag hides the button, so a cancelled expense can't be cancelled
        // again from this list.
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

interface ExpenseDialogProps extends DialogControl {
  branchId: string;
  onSaved: () => void;
}

/** Records an expense. What was typed is still there after the dialog was closed. */
export function ExpenseDialog(dialog: ExpenseDialogProps) {
  // Kept outside the keyed component, so that the text outlasts the opening in which it was typed.
  const [typed, setTyped] = useState(BLANK_EXPENSE);
  // Another value from useOpening makes React mount OneOpening anew. The error of an earlier try
  // and the chosen method are gone then, while the typed fields come back through the props.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} typed={typed} onType={setTyped} />;
}

interface OneOpeningProps extends ExpenseDialogProps {
  typed: ExpenseFields;
  onType: (typed: ExpenseFields) => void;
}

/**
 * What is left in control goes on to AppDialog. Its visible flag also decides when the payment
 * methods are loaded.
 */
function OneOpening({ branchId, onSaved, typed, onType, ...control }: OneOpeningProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // The second argument describes the expense by its category, amount and description as typed, so
  // an edit of any of them gives another text. The payment method isn't part of it.
  const save = useSavedOnce(
    t('reports.accounts.maybeSaved'),
    `expense ${typed.category} ${typed.amount} ${typed.description}`,
  );
  // Holds only an explicit choice, for this opening alone. Cash isn't stored here but worked out
  // by paidWith, so it still applies when the list arrives late.
  const [chosenId, setChosenId] = useState<string>();
  const [isAmountMissing, setIsAmountMissing] = useState(false);
  // Merges into the fields of this render and hands the whole set to the parent. Two calls in the
  // same handler would therefore keep only the later change.
  const change = (changes: Partial<ExpenseFields>) => onType({ ...typed, ...changes });

  // Asked again at each opening: an expense without its method would be missing in the cash book.
  const loaded = useOptionalQuery(() => fetchPaymentMethods(api), [], { enabled: control.visible });
  // Until the list is there, no methods are offered and the selected id is null. Saving is
  // disabled during that loading, so a slow answer isn't taken for a missing method.
  const methods = moneyMethods(loaded.data ?? []);
  const paymentMethodId = paidWith(methods, chosenId);
  // Errors are shown under the field they belong to. For the payment method, a failure to load the
  // list comes before an error about the chosen value.
  const errors = fieldErrors(save.error);

  const record = async () => {
    const { category, description } = typed;
    // Text that gives no number counts as 0, which the check below refuses along with negative
    // amounts. Unlike a cash count, an expense of zero makes no sense.
    const amount = parseDecimal(typed.amount) ?? 0;
    setIsAmountMissing(!(amount > 0));
    // Nothing is sent without a positive amount. The mark was set just before, so the field
    // already says why.
    if (!(amount > 0)) return;
    const expense = { branchId, date: null, category, amount, description: optional(description) };
    const saved = await save.run(async (key) => {
      // After a failed load the methods are asked for again here, inside the saving, so an error
      // reaches the form like any other. With a list at hand the second request is skipped.
      const offered = loaded.data ? methods : moneyMethods(await fetchPaymentMethods(api));
      // The method is looked up in the list just settled on, not taken from the rendered id, which
      // is null when the first load failed. If the chosen id isn't in it, the cash method is used.
      return recordExpense(api, { ...expense, paymentMethodId: paidWith(offered, chosenId) }, key);
    });
    // A save that gave no success leaves the fields and the dialog as they are.
    if (!saved) return;
    // Clears the parent's state, so the next opening begins with the blank expense instead of
    // offering the same one twice.
    onType(BLANK_EXPENSE);
    // The request sends no date and leaves the day to the server, so the message names today's
    // business date by todayIst. The amount is the parsed one, for example 250 for a typed 250.
    const entered = { amount: formatInr(amount), date: formatBusinessDate(todayIst()) };
    show(t('reports.accounts.expenseSaved', entered), { tone: 'success' });
    onSaved();
  };

  return (
    <AppDialog
      {...control}
      scroll
      title={t('reports.accounts.addExpense')}
      confirmLabel={t('reports.accounts.saveExpense')}
      loading={save.busy}
      confirmDisabled={loaded.status === 'loading'}
      onConfirm={() => void record()}
      confirmTestID="expense-save"
      testID="expense-dialog"
    >
      <SelectField
        label={t('reports.accounts.category')}
        value={typed.category}
        options={EXPENSE_CATEGORIES.map((value) => ({ value, label: categoryLabel(t, value) }))}
        onChange={(category) => change({ category })}
        testID="expense-category"
      />
      <AppTextInput
        label={t('reports.accounts.amount')}
        prefix="₹"
        keyboardType="decimal-pad"
        value={typed.amount}
        onChangeText={(amount) => {
          change({ amount });
          setIsAmountMissing(false);
        }}
        error={isAmountMissing ? t('reports.accounts.amountRequired') : errors.amount}
        testID="expense-amount"
      />
      <SelectField
        label={t('reports.accounts.paidBy')}
        value={paymentMethodId}
        options={methods.map(({ id, name }) => ({ value: id, label: localizeWord('method', name) }))}
        onChange={setChosenId}
        error={formMessage(loaded.error) ?? errors.paymentMethodId}
        testID="expense-method"
      />
      <AppTextInput
        label={t('reports.accounts.description')}
        value={typed.description}
        onChangeText={(description) => change({ description })}
        error={errors.description}
        testID="expense-description"
      />
      <FormError message={dialogMessage(save.error, ['amount', 'paymentMethodId', 'description'])} />
    </AppDialog>
  );
}

/**
 * The negative margin moves the button outwards by one medium spacing step.
 */
const styles = StyleSheet.create({
  /** The button's text ends where the amount above it does. */
  cancel: { marginEnd: -spacing.md },
});
