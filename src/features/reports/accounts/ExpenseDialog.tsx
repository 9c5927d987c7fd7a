/*
 * Holds an expense form that stays filled in while its dialog is closed, since the typed fields,
 * the chosen method and the request all live in the one component. Opening the dialog loads the
 * payment methods, and paidWith settles on one of them. Saving checks the amount, makes sure there
 * is a list of methods, and sends the expense with the key from save.run. Only after a successful
 * save are the fields emptied, the snackbar shown and onSaved called, in that order.
 */
import { useState } from 'react';

import { dialogMessage, fieldErrors, formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useSavedOnce } from '@/data/useSavedOnce';
import { fetchPaymentMethods, moneyMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  BLANK_EXPENSE,
  categoryLabel,
  EXPENSE_CATEGORIES,
  paidWith,
  recordExpense,
  type ExpenseFields,
} from './expense';

interface ExpenseDialogProps extends DialogControl {
  branchId: string;
  onSaved: () => void;
}

/** Records what was spent. What was typed outlives a closed dialog, and so does its key. */
export function ExpenseDialog({ branchId, onSaved, ...control }: ExpenseDialogProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const save = useSavedOnce(t('reports.accounts.maybeSaved'));
  const [typed, setTyped] = useState(BLANK_EXPENSE);
  // Stays undefined until the user picks a method, so that the default can follow from the list
  // once it has loaded.
  const [chosenId, setChosenId] = useState<string>();
  const [isAmountMissing, setIsAmountMissing] = useState(false);
  // Works from the latest state rather than that of the render, so changes made one after another
  // add up.
  const change = (changes: Partial<ExpenseFields>) => setTyped((now) => ({ ...now, ...changes }));

  // Asked again at each opening: an expense without its method would be missing in the cash book.
  const loaded = useOptionalQuery(() => fetchPaymentMethods(api), [], { enabled: control.visible });
  const methods = moneyMethods(loaded.data ?? []);
  // A chosen id that is no longer in the list falls back to the cash method. With neither of them
  // the result is null.
  const paymentMethodId = paidWith(methods, chosenId);
  const errors = fieldErrors(save.error);

  const record = async () => {
    const { category, description } = typed;
    // An unreadable amount becomes 0 and is refused together with zero and negative ones, so one
    // check covers them all: 0.5 passes, 0 and -5 don't.
    const amount = parseDecimal(typed.amount) ?? 0;
    setIsAmountMissing(!(amount > 0));
    if (!(amount > 0)) return;
    const expense = { branchId, date: null, category, amount, description: optional(description) };
    const saved = await save.run(async (key) => {
      // If the list didn't load, it is fetched once more as part of the saving, and the method is
      // chosen again from the fresh list. A failure here rejects within save.run, before any
      // expense is sent.
      const offered = loaded.data ? methods : moneyMethods(await fetchPaymentMethods(api));
      return recordExpense(api, { ...expense, paymentMethodId: paidWith(offered, chosenId) }, key);
    });
    // After a failed save the typed fields remain, so the user can try again without entering them
    // anew.
    if (!saved) return;
    setTyped(BLANK_EXPENSE);
    // Uses the parsed amount from above, since the typed one has just been cleared.
    show(t('reports.accounts.expenseSaved', { amount: formatInr(amount) }), { tone: 'success' });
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
          // Both updates belong together: the new text is stored, and the old complaint about the
          // amount goes with the text it was about.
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
