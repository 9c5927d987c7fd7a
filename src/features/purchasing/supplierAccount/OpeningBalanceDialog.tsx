/*
 * Lets somebody enter a supplier's opening balance and saves it. The outer component only gives
 * each opening its own key; the inner one holds the typed values, checks them and sends them.
 * Confirming runs the checks first, then the save, and only a completed save shows the message and
 * calls `onSaved`.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { doneAfterAll } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { isIsoDate, todayIst } from '@/format/dates';
import { parseDecimal } from '@/format/typed';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchSupplierAccount, setOpeningBalance, type OpeningBalance } from './supplierAccount';

/**
 * What `DialogControl` brings is passed on to `AppDialog`; the two fields here are used by the
 * saving code.
 */
interface OpeningBalanceDialogProps extends DialogControl {
  supplierId: string;
  onSaved: () => void;
}

/**
 * Asks what was owed to a supplier before the accounts were kept here; this can be entered once. Every
 * opening begins anew.
 */
export function OpeningBalanceDialog(dialog: OpeningBalanceDialogProps) {
  // A new key mounts a fresh `OneOpening`, which drops the amount, date, switch and error marks of
  // the last opening.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ supplierId, onSaved, ...dialog }: OpeningBalanceDialogProps) {
  const t = useT();
  const today = todayIst(useNow());
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [typed, setTyped] = useState('');
  const [asOf, setAsOf] = useState(today);
  const [isAdvance, setIsAdvance] = useState(false);
  const [hasTried, setHasTried] = useState(false);

  // Empty or unreadable text counts as 0 and so fails the check below. A typed minus fails too:
  // the sign comes from the switch alone.
  const amount = parseDecimal(typed) ?? 0;
  const isAmountWrong = !(amount > 0);
  // ISO dates sort correctly as text, so `>` finds days after today: '2025-10-01' > '2025-09-30'.
  // That needs the format check first.
  const isDateWrong = !isIsoDate(asOf) || asOf > today;
  const save = async (opening: OpeningBalance) => {
    await doneAfterAll(
      () => setOpeningBalance(api, supplierId, opening),
      async () => {
        // Looks in the account itself for an opening balance of the same signed amount, so -500
        // doesn't match 500. `Number` also copes with an amount that arrives as text.
        const { statement } = await fetchSupplierAccount(api, supplierId);
        return statement.lines.some(
          ({ type, amount: set }) => type === 'OpeningBalance' && Number(set) === opening.amount,
        );
      },
    );
    // Reached only if the saving above didn't throw; otherwise the dialog stays with its values
    // and the error.
    show(t('purchasing.account.openingSet'), { tone: 'success' });
    onSaved();
  };
  const confirm = () => {
    // Field errors appear from the first attempt on, not while the form is still untouched.
    setHasTried(true);
    if (isAmountWrong || isDateWrong) return;
    // With the switch on, 250 is sent as -250, the sign for money the supplier holds in advance.
    void run(() => save({ amount: isAdvance ? -amount : amount, asOf, dueDate: null }));
  };

  return (
    <AppDialog
      {...dialog}
      scroll
      title={t('purchasing.account.openingTitle')}
      message={t('purchasing.account.openingMessage')}
      confirmLabel={t('purchasing.account.set')}
      loading={busy}
      onConfirm={confirm}
      testID="opening-dialog"
    >
      <AppTextInput
        label={t('purchasing.account.amountRupees')}
        value={typed}
        onChangeText={setTyped}
        keyboardType="decimal-pad"
        error={hasTried && isAmountWrong ? t('purchasing.account.needAmount') : undefined}
        testID="opening-amount"
      />
      <DateField
        label={t('purchasing.account.asOn')}
        value={asOf}
        onChangeText={setAsOf}
        max={today}
        error={hasTried && isDateWrong ? t('purchasing.account.needDate') : undefined}
        testID="opening-date"
      />
      <SwitchRow
        label={t('purchasing.account.advancePaid')}
        value={isAdvance}
        onValueChange={setIsAdvance}
        testID="opening-advance"
      />
      <FormError message={formMessage(error)} />
    </AppDialog>
  );
}
