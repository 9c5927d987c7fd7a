/*
 * Shows one supplier's account as a list that switches between statement entries and payments,
 * with dialogs to pay, to set the opening balance and to cancel a payment. One query loads the
 * statement, payments and methods together, and the head, the rows and the payment dialog all read
 * from it. Changes go through the dialogs and end in `reload`, which refreshes that query and
 * tells the parent. The right to pay governs the pay button, the opening balance hint and the
 * cancel buttons alike.
 */
import { useState, type ReactElement } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import { rowInset } from '@/components/lists/RowDivider';
import { sectionedList } from '@/components/lists/sectionedList';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { entryKey } from '@/features/ledger/statement';
import { useLatestEntries } from '@/features/ledger/useLatestEntries';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { AccountHead } from './AccountHead';
import { EntryRow, PaymentRow } from './accountRows';
import { OpeningBalanceDialog } from './OpeningBalanceDialog';
import { PaySupplier } from './PaySupplier';
import {
  cancelSupplierPayment,
  fetchSupplierAccount,
  hasOpeningBalance,
  USUAL_VIEW,
  type AccountView,
  type SupplierAccountData,
  type SupplierPayment,
} from './supplierAccount';
import { monthHeading } from '../dateTexts';

interface SupplierAccountProps {
  supplierId: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Each new number other than 0 opens the payment once. */
  payRequest?: number;
  /** Called after a change, for the list beside the page. */
  onChanged?: () => void;
}

/**
 * The route carries a yes or no, whereas the account expects a request number. A wanted payment
 * becomes 1 and so opens once; 0 opens nothing.
 */
export function SupplierAccountScreen({ navigation, route }: ScreenProps<'SupplierAccount'>) {
  const { supplierId, pay } = route.params;
  return <SupplierAccount supplierId={supplierId} navigation={navigation} payRequest={pay ? 1 : 0} />;
}

/** A supplier's account: what is owed and why, and what was paid. */
export function SupplierAccount({
  supplierId,
  navigation,
  embedded = false,
  payRequest = 0,
  onChanged,
}: SupplierAccountProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  const isRoomy = useRoomyRows();
  const [view, setView] = useState(USUAL_VIEW);
  const [dialog, setDialog] = useState<'payment' | 'opening' | null>(null);
  // The last `payRequest` whose dialog was closed. It starts at 0, the number that stands for no
  // request.
  const [answeredRequest, setAnsweredRequest] = useState(0);
  // Set by the first `reload` and not cleared again while this component stays mounted; the
  // account's head receives it.
  const [hasChanged, setHasChanged] = useState(false);
  const account = useScreenData(() => fetchSupplierAccount(api, supplierId), [supplierId]);
  const latest = useLatestEntries(account.data?.statement.lines ?? []);
  useHeaderTitle(navigation, account.data?.statement.supplierName, !embedded);

  // A payment is posted for a branch, so the right alone is not enough: without a current branch
  // nothing can be paid, set or cancelled from here.
  const canPay = branch !== null && can('purchases.payments');
  // Derived on each render instead of opened by an effect. With `payRequest` 1 and nothing
  // answered the dialog is open; closing it sets the answered number to 1. If the parent later
  // passes 2, the numbers differ again and the dialog reopens.
  const isAskedToPay = canPay && payRequest !== 0 && payRequest !== answeredRequest;

  // Every path that may have changed the account ends here, including refusals and dismissed
  // dialogs, because a failed request may still have been saved. The promise is returned so that
  // callers can wait for the fresh data.
  const reload = () => {
    setHasChanged(true);
    onChanged?.();
    return account.reload();
  };
  // `ask` is handed to the payment rows, while `dialog` and `reason` feed the confirmation at the
  // end of the page. `question` carries the typed reason and the idempotency key for the request.
  const cancel = useRecordAction({
    send: (payment: SupplierPayment, question) => cancelSupplierPayment(api, payment.id, question),
    onDone(_, { number }) {
      show(t('purchasing.account.paymentCancelled', { number }), { tone: 'success' });
      void reload();
    },
    onRefused: reload,
    // Tells from the loaded payments whether the cancellation took effect, whoever made it. It is
    // undefined without data and false when the payment is not among those loaded, which are
    // limited to one page of 20.
    outcome: ({ id }) =>
      account.data?.payments.some((payment) => payment.id === id && payment.status === 'Cancelled'),
  });

  // Entries with the same month heading share a section, so `monthHeading` must give distinct
  // texts for distinct months. Only the entries that `latest` currently exposes are grouped; older
  // ones join after `showOlder`.
  const statementSections = (): ListSection<ReactElement>[] =>
    sectionsOf(
      latest.entries,
      ({ date }) => monthHeading(date),
      (_, month) => month,
    ).map((section) => ({
      ...section,
      items: section.items.map((entry) => <EntryRow key={entryKey(entry)} entry={entry} />),
    }));
  // The loaded methods are limited to those for money, so a payment's method may be missing. Its
  // kind is then undefined and the row falls back to its default. Leaving out `onCancel` is what
  // hides the cancel button from viewers.
  const paymentSections = ({ payments, methods }: SupplierAccountData): ListSection<ReactElement>[] => [
    {
      key: 'payments',
      title: t('purchasing.account.latestPayments'),
      items: payments.map((payment) => (
        <PaymentRow
          key={payment.id}
          payment={payment}
          kind={methods.find(({ id }) => id === payment.paymentMethodId)?.kind}
          onCancel={canPay ? cancel.ask : undefined}
        />
      )),
    },
  ];

  // The payment dialog is mounted only once data exists, since it reads the statement directly.
  // From then on it stays mounted and is merely shown or hidden, also while the account reloads.
  return (
    <>
      <DataScreen
        testID="supplier-account-screen"
        query={account}
        skeleton="detail"
        refreshable
        maxWidth="list"
        footer={
          canPay && (
            <StickyActionBar>
              <AppButton
                icon="cash-fast"
                title={t('purchasing.account.recordPayment')}
                onPress={() => setDialog('payment')}
                testID="account-pay"
              />
            </StickyActionBar>
          )
        }
        listKey={view}
        list={(loaded) =>
          sectionedList({
            sections: view === 'statement' ? statementSections() : paymentSections(loaded),
            // Rows are finished React elements, so the list takes its keys from them. Each row
            // built above therefore needs a unique `key`; without one it would become the text
            // "null" and clash with others.
            keyOf: ({ key }) => String(key),
            renderRow: (row) => row,
            inset: rowInset(isRoomy || view === 'payments'),
            header: (
              <>
                <AccountHead statement={loaded.statement} isNamed={embedded} hasChanged={hasChanged} />
                {canPay && !hasOpeningBalance(loaded.statement) && (
                  <InfoNote
                    icon="flag-outline"
                    action={{
                      label: t('purchasing.account.setOpening'),
                      onPress: () => setDialog('opening'),
                    }}
                    testID="account-opening"
                  >
                    {t('purchasing.account.openingHint')}
                  </InfoNote>
                )}
                <SegmentedField<AccountView>
                  label={t('purchasing.account.show')}
                  value={view}
                  options={[
                    { value: 'statement', label: t('purchasing.account.statement') },
                    { value: 'payments', label: t('purchasing.account.payments') },
                  ]}
                  onChange={setView}
                  testID="account-view"
                />
              </>
            ),
            empty:
              view === 'statement' ? (
                <EmptyState
                  compact
                  icon="book-open-variant"
                  title={t('purchasing.account.noEntries')}
                  body={t('purchasing.account.noEntriesBody')}
                />
              ) : (
                <EmptyState
                  compact
                  icon="cash-check"
                  title={t('purchasing.account.noPayments')}
                  body={t(
                    canPay ? 'purchasing.account.noPaymentsBody' : 'purchasing.account.noPaymentsViewer',
                  )}
                />
              ),
            footer:
              view === 'statement' && latest.olderCount > 0 ? (
                <AppButton
                  variant="text"
                  icon="chevron-down"
                  title={t('purchasing.account.olderEntries', { count: latest.olderCount })}
                  onPress={latest.showOlder}
                  testID="account-statement-more"
                />
              ) : undefined,
          })
        }
      />
      {account.data && (
        <PaySupplier
          account={account.data}
          visible={dialog === 'payment' || isAskedToPay}
          onClose={() => {
            // Both ways of opening have to be ended here. Clearing just `dialog` would leave a
            // dialog open that came from `payRequest`.
            setDialog(null);
            setAnsweredRequest(payRequest);
          }}
          onChange={reload}
        />
      )}
      <OpeningBalanceDialog
        visible={dialog === 'opening'}
        onDismiss={() => {
          // Reloads even on dismissal, since an attempt whose answer got lost may have set the
          // balance. The hint disappears once the statement contains the opening entry.
          setDialog(null);
          reload();
        }}
        supplierId={supplierId}
        onSaved={() => {
          setDialog(null);
          reload();
        }}
      />
      <ConfirmDialog
        {...cancel.dialog}
        destructive
        title={t('purchasing.account.cancelTitle', { number: cancel.asked?.number })}
        message={t('purchasing.account.cancelMessage')}
        confirmLabel={t('purchasing.account.cancelConfirm')}
        cancelLabel={t('purchasing.account.keep')}
        reason={{
          label: t('purchasing.account.reason'),
          missing: message('purchasing.account.needReason'),
          testID: 'cancel-reason',
          ...cancel.reason,
        }}
      />
    </>
  );
}
