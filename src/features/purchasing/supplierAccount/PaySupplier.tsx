/*
 * Fills the ledger's shared payment dialog with one supplier's data and wording. The loaded
 * account supplies the supplier's name, closing balance, overdue sum and payment methods, while
 * the session supplies the API client and the branch. The dialog gathers the payment and calls
 * back through `send`, which adds branch and supplier and posts it with the key that the dialog
 * chose. No state is kept here: the parent decides on visibility and reloads the account through
 * `onChange`.
 */
import { AccountPaymentDialog } from '@/features/ledger/AccountPaymentDialog';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { recordSupplierPayment, type SupplierAccountData } from './supplierAccount';

interface PaySupplierProps {
  account: SupplierAccountData;
  visible: boolean;
  onClose: () => void;
  /** Called when the account may have changed. */
  onChange: () => void;
}

/** Records money that was paid to a supplier. */
export function PaySupplier({ account, visible, onClose, onChange }: PaySupplierProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { supplierId, statement, methods } = account;
  const { supplierName: name, closingBalance: balance, dues } = statement;

  // With 1000 owed of which 400 is overdue, the two buttons fill in 1000 or 400. Both come from
  // the statement as last loaded, so they follow a reload.
  const quickAmounts = [
    { amount: balance, label: t('purchasing.account.fullBalance', { amount: formatInr(balance) }) },
    { amount: dues.overdue, label: t('purchasing.account.overdueFill', { amount: formatInr(dues.overdue) }) },
  ];

  // The idempotency key is passed on as received, because the dialog decides whether a retry is
  // the same payment or a new one. A negative balance is an advance, so the more-than-owed text
  // clamps it: at -50 it names 0 as the amount owed.
  return (
    <AccountPaymentDialog
      visible={visible}
      onClose={onClose}
      onChange={onChange}
      message={t('purchasing.account.to', { name })}
      accountId={supplierId}
      balance={balance}
      methods={methods}
      quickAmounts={quickAmounts}
      send={(payment, idempotencyKey) =>
        recordSupplierPayment(api, { branchId: branch?.branchId ?? '', supplierId }, payment, idempotencyKey)
      }
      texts={{
        title: t('purchasing.account.recordPayment'),
        confirm: t('purchasing.account.record'),
        quickAmounts: t('purchasing.account.fillAmount'),
        amount: t('purchasing.account.amountRupees'),
        paidBy: t('purchasing.account.paidBy'),
        reference: t('purchasing.account.reference'),
        referenceOptional: t('purchasing.account.referenceOptional'),
        date: t('purchasing.account.paidOn'),
        advance: t('purchasing.account.payInAdvance'),
        advanceBody: t('purchasing.account.advanceHelp'),
        aboveBalance: t('purchasing.account.tooMuch'),
        missing: {
          amount: t('purchasing.account.needAmountPaid'),
          methodId: t('purchasing.account.needMethod'),
          reference: t('purchasing.account.needReference'),
          date: t('purchasing.account.needDate'),
          isAdvance: t('purchasing.account.moreThanOwed', { amount: formatInr(Math.max(0, balance)) }),
        },
        recorded: (number) => t('purchasing.account.paymentRecorded', { number }),
        maybeSaved: t('purchasing.account.maybeSaved'),
      }}
    />
  );
}
