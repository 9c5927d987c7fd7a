/*
 * Shows one customer's account as a screen of its own or beside a list, and lets the user take
 * payments, cancel receipts, repeat the last bill or edit the customer. One loaded account feeds
 * everything: the head, the chart, the rows of the chosen section and the payment dialog. Actions
 * don't patch that data; they reload the account, and the page follows. Rights are checked here
 * and passed down as callbacks that are either there or not. The heavier part below the head is
 * drawn in a deferred render.
 */
import { useDeferredValue, useState, type ReactElement } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { sectionedList } from '@/components/lists/sectionedList';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { BalanceChart } from '@/features/ledger/BalanceChart';
import { entryKey } from '@/features/ledger/statement';
import { useLatestEntries } from '@/features/ledger/useLatestEntries';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { AccountHead } from './AccountHead';
import { EntryRow, MedicineRow, NothingThere, ReceiptRow } from './accountRows';
import {
  ACCOUNT_SECTIONS,
  cancelReceipt,
  fetchCustomerAccount,
  type AccountSection,
  type CustomerCollection,
} from './customerAccount';
import { ReceivePayment } from './ReceivePayment';

/**
 * Beside a list, `embedded` also sends the edit form a `fromSplit` flag and tells `useHeaderTitle`
 * not to apply.
 */
interface CustomerDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
}

/**
 * Takes the id from the route; as `embedded` is left out, this is the variant that sets the
 * header's title.
 */
export function CustomerDetailScreen({ navigation, route }: ScreenProps<'CustomerDetail'>) {
  return <CustomerDetail id={route.params.id} navigation={navigation} />;
}

/** A customer's account: what is owed and why, what was paid, and what the customer buys. */
export function CustomerDetail({ id, navigation, embedded = false }: CustomerDetailProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  // What the user picked, which isn't always what is shown: `section` below is worked out from it
  // on each render.
  const [chosen, setChosen] = useState<AccountSection>(ACCOUNT_SECTIONS[0]);
  const [isCollecting, setIsCollecting] = useState(false);
  const account = useScreenData(() => fetchCustomerAccount(api, id), [id]);
  // There is no data until the first load is done, so each of these may be undefined; `medicines`
  // may stay so even afterwards.
  const { customer, statement, medicines } = account.data ?? {};
  const lastInvoiceId = medicines?.lastInvoiceId;
  // Hooks have to run on every render, so before the statement is there this one gets an empty
  // list instead of being skipped.
  const latest = useLatestEntries(statement?.lines ?? []);
  useHeaderTitle(navigation, customer?.name, !embedded);

  // Who it is and what is owed is in sight first; the account takes longer to draw.
  const showsAccount = useDeferredValue(account.data !== undefined);

  // A payment is booked to a branch, and `ReceivePayment` sends the branch's id, so the permission
  // alone isn't enough.
  const canCollect = can('sales.create') && branch !== null;
  // Medicines that couldn't be loaded take their section away; medicines that were loaded but are
  // empty keep it and show `NothingThere`.
  const sections = ACCOUNT_SECTIONS.filter((section) => section !== 'medicines' || medicines);
  // If "medicines" was chosen and a reload comes back without them, the first section is shown.
  // `chosen` stays as it was, so the medicines return with the next load that has them.
  const section = sections.includes(chosen) ? chosen : ACCOUNT_SECTIONS[0];

  // Billing gets only the invoice's id, not its lines.
  const repeatBill = (repeatInvoiceId: string) =>
    openScreen('Sections', { screen: 'Billing', params: { repeatInvoiceId } }, { pop: true });

  // Pressing a receipt's button calls `ask`, which opens the `ConfirmDialog` at the end of the
  // page; only its confirmation leads to `send`. Both success and refusal reload the account: a
  // refusal can mean that a colleague has cancelled the receipt already, and the reload makes the
  // row say so.
  const cancel = useRecordAction({
    send: (receipt: CustomerCollection, question) => cancelReceipt(api, receipt.id, question),
    onDone(_, { number }) {
      show(t('customers.detail.receiptCancelled', { number }), { tone: 'success' });
      void account.reload();
    },
    onRefused: account.reload,
    // Answers from the loaded account whether the receipt is cancelled by now, and gives undefined
    // while there is no data. The `id` here is the receipt's and hides the customer's `id` of the
    // component.
    outcome: ({ id }) =>
      account.data?.collections.some((receipt) => receipt.id === id && receipt.status === 'Cancelled'),
  });

  // Functions instead of lists, so that only the rows of the section on show are built. The
  // `Record` type makes the compiler ask for an entry when a section is added.
  const rowsOf: Record<AccountSection, () => ReactElement[]> = {
    // Only the latest entries, while the chart in the header gets all lines. The footer's button
    // calls `showOlder`, and the rows grow with the next render.
    statement: () =>
      latest.entries.map((entry) => (
        <EntryRow
          key={entryKey(entry)}
          entry={entry}
          onOpenNotes={
            can('sales.view') && branch !== null ? () => navigation.navigate('SalesReturns') : undefined
          }
        />
      )),
    // The permission is checked here for all receipts; `ReceiptRow` then decides for its own
    // receipt whether it can still be cancelled.
    payments: () =>
      (account.data?.collections ?? []).map((receipt) => (
        <ReceiptRow
          key={receipt.id}
          receipt={receipt}
          onCancel={can('sales.cancel') ? cancel.ask : undefined}
        />
      )),
    // The section isn't offered without medicines, but the type still allows undefined, hence the
    // empty list.
    medicines: () =>
      (medicines?.medicines ?? []).map((medicine) => (
        <MedicineRow key={medicine.productId} medicine={medicine} />
      )),
  };

  return (
    <>
      <DataScreen
        testID="customer-detail"
        query={account}
        skeleton="detail"
        refreshable
        maxWidth="list"
        list={(loaded) =>
          sectionedList({
            sections: [{ key: section, items: showsAccount ? rowsOf[section]() : [] }],
            // The items are finished elements, so the list reuses the React key that `rowsOf` gave
            // each of them. A row without a key would give "null", the same as every other such
            // row.
            keyOf: ({ key }) => String(key),
            renderRow: (row) => row,
            header: (
              <>
                <AccountHead
                  account={loaded}
                  onCollect={canCollect ? () => setIsCollecting(true) : undefined}
                  onRepeat={
                    can('sales.create') && lastInvoiceId ? () => repeatBill(lastInvoiceId) : undefined
                  }
                  onEdit={
                    can('customers.manage')
                      ? () =>
                          navigation.navigate('CustomerForm', { id, ...(embedded && { fromSplit: true }) })
                      : undefined
                  }
                />
                {showsAccount && (
                  <>
                    <BalanceChart
                      lines={loaded.statement.lines}
                      title={t('customers.detail.balanceChart')}
                      summaryOf={(first, last) =>
                        t('customers.detail.balanceSummary', {
                          from: first.balance,
                          fromDate: first.date,
                          to: last.balance,
                          toDate: last.date,
                        })
                      }
                    />
                    <SegmentedField
                      label={t('customers.detail.show')}
                      value={section}
                      options={sections.map((value) => ({ value, label: t(`customers.detail.${value}`) }))}
                      onChange={setChosen}
                      testID="customer-section"
                    />
                  </>
                )}
              </>
            ),
            empty: showsAccount ? <NothingThere section={section} canCollect={canCollect} /> : undefined,
            footer:
              showsAccount && section === 'statement' && latest.olderCount > 0 ? (
                <AppButton
                  variant="text"
                  icon="history"
                  title={t('customers.detail.showOlder', { count: latest.olderCount })}
                  onPress={latest.showOlder}
                  testID="customer-older"
                />
              ) : undefined,
          })
        }
      />
      {account.data && (
        <ReceivePayment
          account={account.data}
          visible={isCollecting}
          onClose={() => setIsCollecting(false)}
          onChange={() => void account.reload()}
        />
      )}
      <ConfirmDialog
        {...cancel.dialog}
        destructive
        title={t('customers.detail.cancelTitle', { number: cancel.asked?.number })}
        message={t('customers.detail.cancelMessage')}
        confirmLabel={t('customers.detail.cancelReceipt')}
        cancelLabel={t('customers.detail.keep')}
        reason={{
          label: t('customers.detail.reason'),
          missing: message('customers.detail.reasonRequired'),
          ...cancel.reason,
        }}
      />
    </>
  );
}
