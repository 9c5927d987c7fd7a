import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { DateField } from '@/components/fields/DateField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FilterChips } from '@/components/lists/FilterChips';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useSavedOnce } from '@/data/useSavedOnce';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { localizeWord } from '@/i18n/serverWords';
import { REPLACED_BY_TYPING } from '@/platform/controls';

import {
  blankPayment,
  isAboveBalance,
  paymentFaults,
  toAccountPayment,
  type AccountPayment,
  type PaymentTerms,
  type TypedPayment,
} from './accountPayment';
import { paymentIcon } from '../setup/paymentMethods/paymentMethod';

/** How the side that pays speaks of its payments. */
interface PaymentTexts {
  title: string;
  confirm: string;
  quickAmounts: string;
  amount: string;
  paidBy: string;
  reference: string;
  referenceOptional: string;
  date: string;
  advance: string;
  advanceBody: string;
  /** Warns while more is typed than is owed. */
  aboveBalance: string;
  missing: Record<keyof TypedPayment, string>;
  /** Said once it is recorded, under this number. */
  recorded: (number: string) => string;
  /** Said when a payment whose answer got lost was changed before it was sent again. */
  maybeSaved: string;
}

interface AccountPaymentDialogProps extends Omit<PaymentTerms, 'today'> {
  visible: boolean;
  /** Whom the money comes from or goes to. */
  message: string;
  /** Amounts that are paid often, with their names; one is offered while so much is owed. */
  quickAmounts: readonly { amount: number; label: string }[];
  texts: PaymentTexts;
  /** Whose account it is, for `useSavedOnce`. */
  accountId: string;
  send: (payment: AccountPayment, idempotencyKey: string) => Promise<{ number: string }>;
  onClose: () => void;
  /** Called when the account may have changed. */
  onChange: () => void;
}

/** Records money from a customer or for a supplier, once. Every opening begins anew. */
export function AccountPaymentDialog(dialog: AccountPaymentDialogProps) {
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({
  balance: latestBalance,
  methods,
  quickAmounts,
  texts,
  accountId,
  send,
  onClose,
  onChange,
  ...dialog
}: AccountPaymentDialogProps) {
  const { show } = useSnackbar();
  const { run, busy, error } = useSavedOnce(texts.maybeSaved, `payment ${accountId}`);
  const today = todayIst(useNow());
  // A payment whose answer got lost may count as paid by now, and must still be sent again as it was.
  const [balance] = useState(latestBalance);
  const [payment, setPayment] = useState(() => blankPayment(today));
  const [hasTried, setHasTried] = useState(false);
  const change = (changes: Partial<TypedPayment>) => setPayment((now) => ({ ...now, ...changes }));

  const faults = paymentFaults(toAccountPayment(payment), { balance, methods, today });
  const errorOf = (field: keyof TypedPayment) =>
    hasTried && faults[field] ? texts.missing[field] : undefined;
  /** A payment that failed here may have arrived all the same, so the account is loaded again in any case. */
  const close = () => {
    onClose();
    onChange();
  };
  const confirm = async () => {
    setHasTried(true);
    if (Object.values(faults).some(Boolean)) return;
    const recorded = await run((key) => send(toAccountPayment(payment), key));
    if (!recorded) return;
    show(texts.recorded(recorded.number), { tone: 'success' });
    close();
  };

  const method = methods.find(({ id }) => id === payment.methodId);
  const offered = quickAmounts.filter(({ amount }) => amount > 0 && amount <= balance);
  const chosen = offered.find(({ amount }) => String(amount) === payment.amount);
  const isTooMuch = isAboveBalance(faults);

  return (
    <AppDialog
      {...dialog}
      scroll
      title={texts.title}
      confirmLabel={texts.confirm}
      loading={busy}
      onConfirm={() => void confirm()}
      onDismiss={close}
      testID="payment-dialog"
    >
      {offered.length > 0 && (
        <FilterChips
          accessibilityLabel={texts.quickAmounts}
          options={offered.map(({ label }) => ({ value: label, label }))}
          value={chosen?.label}
          onChange={(label) =>
            change({ amount: String(offered.find((quick) => quick.label === label)?.amount) })
          }
          testID="pay-fill"
        />
      )}
      <AppTextInput
        label={texts.amount}
        {...REPLACED_BY_TYPING}
        value={payment.amount}
        onChangeText={(amount) => change({ amount })}
        keyboardType="decimal-pad"
        error={errorOf('amount')}
        testID="pay-amount"
      />
      <ChoiceChips
        label={texts.paidBy}
        value={payment.methodId}
        options={methods.map(({ id, name, kind }) => ({
          value: id,
          label: localizeWord('method', name),
          icon: paymentIcon(kind),
        }))}
        onChange={(methodId) => change({ methodId })}
        error={errorOf('methodId')}
        testID="pay-method"
      />
      <AppTextInput
        label={method?.requiresReference ? texts.reference : texts.referenceOptional}
        value={payment.reference}
        onChangeText={(reference) => change({ reference })}
        autoCapitalize="characters"
        error={errorOf('reference')}
        testID="pay-reference"
      />
      <DateField
        label={texts.date}
        value={payment.date}
        onChangeText={(date) => change({ date })}
        max={today}
        error={errorOf('date')}
        testID="pay-date"
      />
      <SwitchRow
        label={texts.advance}
        description={texts.advanceBody}
        value={payment.isAdvance}
        onValueChange={(isAdvance) => change({ isAdvance })}
        testID="pay-advance"
      />
      {isTooMuch && !hasTried && <InfoNote tone="warning">{texts.aboveBalance}</InfoNote>}
      <FormError message={(isTooMuch && errorOf('isAdvance')) || formMessage(error)} />
    </AppDialog>
  );
}
