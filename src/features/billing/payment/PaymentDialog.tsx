import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppDialog } from '@/components/overlays/AppDialog';
import { SkeletonBlock } from '@/components/states/SkeletonBlock';
import { useAction } from '@/data/useAction';
import type { Customer } from '@/features/customers/customer';
import { formatInr } from '@/format/money';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useIsOffline } from '@/platform/useIsOffline';

import { setLastPaymentMethod } from './lastPaymentMethod';
import { PaymentRow } from './PaymentRow';
import { PaymentSummary } from './PaymentSummary';
import { checkTenders, paidIn, type TenderRow } from './tenders';
import { usePaymentMethods } from './usePaymentMethods';
import { useTenders } from './useTenders';
import type { SalePayment } from '../bill/saleRequest';
import type { SaleQuote } from '../quote/saleQuote';

interface PaymentDialogProps {
  quote: SaleQuote;
  customer: Customer | null;
  /** A new quote is on its way. */
  checking: boolean;
  /** What somebody else has sold in the meantime. */
  stockProblem: string | null;
  /** Saves the bill, and closes the dialog when it is saved. */
  onPay: (payments: SalePayment[]) => Promise<void>;
  /** The server wants another amount than the cashier saw. */
  onTotalChanged: () => void;
  onDismiss: () => void;
  /** What opened the dialog. */
  returnFocusRef?: FocusTarget;
}

/** Takes the money for a bill and saves it. Shown only while it is open, so that each payment starts afresh. */
export function PaymentDialog({
  quote,
  customer,
  checking,
  stockProblem,
  onPay,
  onTotalChanged,
  onDismiss,
  returnFocusRef,
}: PaymentDialogProps) {
  const t = useT();
  const isOffline = useIsOffline();
  const posting = useAction();
  const { payable, customer: points } = quote;
  const { rows, remaining, ...tenders } = useTenders(payable);
  const [problem, setProblem] = useState<Message>(null);
  const [missing, setMissing] = useState<{ rowKey: string; method: string } | null>(null);
  const referenceFields = useRef(new Map<string, TextInput | null>());
  const methods = usePaymentMethods({
    payable,
    hasCustomer: customer !== null,
    loyaltyValue: Number(points?.loyaltyValue) || 0,
    onLoaded: tenders.startWith,
    onFailed: (error) => setProblem(error.message),
  });
  const isPaid = remaining === 0;
  const canSave = !isOffline && methods !== null && isPaid && !checking && !stockProblem;

  const change = (key: string, patch: Partial<TenderRow>) => {
    tenders.change(key, patch);
    if (missing?.rowKey === key) setMissing(null);
  };

  const post = (payments: SalePayment[]) =>
    posting.run(async () => {
      await onPay(payments).catch((error: Error) => {
        if (error instanceof ApiError && error.code === 'sales.total_changed') onTotalChanged();
        throw error;
      });
      const first = methods?.find(({ id }) => id === payments[0]?.paymentMethodId);
      if (first && first.kind !== 'Credit') void setLastPaymentMethod(first.id);
    });

  const confirm = () => {
    const checked = checkTenders(payable, rows, methods ?? []);
    setProblem('problem' in checked ? checked.problem : null);
    setMissing('rowKey' in checked ? checked : null);
    if ('payments' in checked) void post(checked.payments);
    if ('rowKey' in checked) referenceFields.current.get(checked.rowKey)?.focus();
  };

  return (
    <AppDialog
      visible
      scroll
      title={t('billing.payment.title', { amount: formatInr(payable) })}
      confirmLabel={t('billing.payment.save')}
      confirmDisabled={!canSave}
      onConfirm={confirm}
      loading={posting.busy}
      onDismiss={onDismiss}
      returnFocusRef={returnFocusRef}
      testID="pay-dialog"
    >
      <PaymentSummary
        payable={payable}
        paid={paidIn(rows)}
        remaining={remaining}
        isFullyPaid={isPaid && rows.length > 0}
      />
      {!methods && !problem && (
        <>
          <SkeletonBlock height={48} />
          <SkeletonBlock height={56} />
        </>
      )}
      {methods &&
        rows.map((row, index) => (
          <PaymentRow
            key={row.key}
            row={row}
            index={index}
            methods={methods}
            customer={customer}
            points={points}
            remaining={remaining}
            onChange={(patch) => change(row.key, patch)}
            onRemove={() => tenders.remove(row)}
            referenceError={
              missing?.rowKey === row.key
                ? t('billing.payment.enterReference', { method: missing.method })
                : null
            }
            referenceRef={(field) => void referenceFields.current.set(row.key, field)}
          />
        ))}
      {methods && methods.length > 1 && (
        <AppButton
          variant="text"
          icon="call-split"
          title={t('billing.payment.split')}
          onPress={() => tenders.split(methods)}
          style={{ alignSelf: 'flex-start' }}
          testID="pay-split"
        />
      )}
      {isOffline && (
        <InfoNote compact tone="warning" testID="pay-offline-reason">
          {t('billing.payment.offline')}
        </InfoNote>
      )}
      <FormError message={problem ?? stockProblem ?? formMessage(posting.error)} testID="pay-error" />
    </AppDialog>
  );
}
