/*
 * Connects the general payment dialog with a customer's account: it supplies the balance, the
 * payment methods, the texts and the function that sends the payment. The dialog collects the
 * input and calls `send`, which adds the branch and the customer and passes the rest to
 * `recordCollection`. This component keeps no state; the page owns `visible` and reloads the
 * account on `onChange`.
 */
import { AccountPaymentDialog } from '@/features/ledger/AccountPaymentDialog';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { recordCollection, type CustomerAccount } from './customerAccount';

/**
 * The account has to be loaded already, which is why the page doesn't render this before its data
 * is there.
 */
interface ReceivePaymentProps {
  account: CustomerAccount;
  visible: boolean;
  onClose: () => void;
  /** Called when the account may have changed. */
  onChange: () => void;
}

/** Takes a customer's money towards what is owed. */
export function ReceivePayment({ account, visible, onClose, onChange }: ReceivePaymentProps) {
  const t = useT();
  // `branch` can be null by its type, so `send` falls back to an empty id; the page offers the
  // payment button only when there is a branch.
  const { api, branch } = useAuth();
  const { customer, statement, methods } = account;
  const { closingBalance: balance, dues } = statement;
  // For the notes on paying too much. A customer with 250 in advance owes nothing, so these say 0
  // and not -250.
  const owed = { amount: formatInr(Math.max(0, balance)) };

  // Label and amount come from the same number, so a chip fills in what it says: a balance of 450
  // with 120 overdue gives 450 and 120.
  const quickAmounts = [
    { amount: balance, label: t('customers.detail.full', { amount: formatInr(balance) }) },
    { amount: dues.overdue, label: t('customers.detail.overdueChip', { amount: formatInr(dues.overdue) }) },
  ];

  // The idempotency key comes from the dialog and is passed on unchanged. A key made anew in
  // `send` would make a repeated request look like another payment.
  return (
    <AccountPaymentDialog
      visible={visible}
      onClose={onClose}
      onChange={onChange}
      message={t('customers.detail.from', { name: customer.name })}
      accountId={customer.id}
      balance={balance}
      methods={methods}
      quickAmounts={quickAmounts}
      send={(payment, idempotencyKey) =>
        recordCollection(
          api,
          { branchId: branch?.branchId ?? '', customerId: customer.id },
          payment,
          idempotencyKey,
        )
      }
      texts={{
        title: t('customers.detail.collectTitle'),
        confirm: t('customers.detail.collectConfirm'),
        quickAmounts: t('customers.detail.quickAmounts'),
        amount: t('customers.detail.amount'),
        paidBy: t('customers.detail.paidBy'),
        reference: t('customers.detail.reference'),
        referenceOptional: t('customers.detail.referenceOptional'),
        date: t('customers.detail.receivedOn'),
        advance: t('customers.detail.keepAdvance'),
        advanceBody: t('customers.detail.keepAdvanceBody'),
        aboveBalance: t('customers.detail.overNote', owed),
        missing: {
          amount: t('customers.detail.amountRequired'),
          methodId: t('customers.detail.methodRequired'),
          reference: t('customers.detail.referenceRequired'),
          date: t('customers.detail.dateInvalid'),
          isAdvance: t('customers.detail.moreThanOwed', owed),
        },
        // The number is the new receipt's, known only after the server has answered; hence a
        // function among plain texts.
        recorded: (number) => t('customers.detail.receiptRecorded', { number }),
        maybeSaved: t('customers.detail.maybeSaved'),
      }}
    />
  );
}
