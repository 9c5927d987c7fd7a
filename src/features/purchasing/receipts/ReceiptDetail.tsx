/*
 * Loads one receipt, shows its head, lines and warnings, and offers the steps its status and the
 * user's rights allow. `useScreenData` holds the receipt that the whole page draws from, and
 * posting and discarding both write their answer back into it. Each of the two goes through
 * `useRecordAction`: a button calls `ask`, a dialog shows the receipt asked about, and `onDone`
 * updates the page and tells the list beside it. Pressing a warning's line button sets
 * `shownLine`, which `ReceiptLines` turns into an unfolded line in view.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { formatInr } from '@/format/money';
import { metaLine, plural } from '@/format/words';
import { localizeError } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import { hasScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  discardReceipt,
  fetchReceipt,
  mayChange,
  mayReturn,
  postReceipt,
  type GoodsReceipt,
} from './goodsReceipt';
import { ReceiptHead } from './ReceiptHead';
import { ReceiptLines, type ShownLine } from './ReceiptLines';

/**
 * Passes no `onChange`, so as a page of its own it tells no list about changes. Closing leaves the
 * route, which happens here after a discard.
 */
export function ReceiptDetailScreen({ navigation, route }: ScreenProps<'ReceiptDetail'>) {
  return (
    <ReceiptDetail
      id={route.params.id}
      navigation={navigation}
      onClose={() => leaveForm({ navigation, route })}
    />
  );
}

interface ReceiptDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
  /** The draft is gone, and its page with it. */
  onClose: () => void;
}

/** One supplier's bill: its totals, its goods, and what can be done with it now. */
export function ReceiptDetail({ id, navigation, onChange, onClose }: ReceiptDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  const receipt = useScreenData(() => fetchReceipt(api, id), [id]);
  // Set only by a post made on this page, so a receipt that was already posted when it was opened
  // shows no success mark.
  const [wasPostedHere, setWasPostedHere] = useState(false);
  const [shownLine, setShownLine] = useState<ShownLine | null>(null);

  // Fetches the receipt again for both actions and puts it on the page too, so that the page and
  // the action go on from the same state. When the fetch fails, the page keeps what it had and the
  // error goes to the caller.
  const latest = async () => {
    const current = await fetchReceipt(api, id);
    receipt.setData(current);
    return current;
  };
  const post = useRecordAction({
    // Whether warnings are accepted follows from the receipt handed in, not from what the page
    // holds by then: two warnings send true, none sends false. The idempotency key comes from the
    // action and must be passed on, since it lets the server recognise a repeated request.
    send: ({ warnings }: GoodsReceipt, { idempotencyKey }) =>
      postReceipt(api, id, { acceptWarnings: warnings.length > 0, idempotencyKey }),
    latest,
    // The server's answer replaces the receipt on the page, so the status chip and the buttons
    // follow without another fetch.
    onDone: (posted) => {
      receipt.setData(posted);
      setWasPostedHere(true);
      show(t('purchasing.receipts.posted'), { tone: 'success' });
      onChange?.();
    },
    // Gives the receipt on the page if it is posted already, and false otherwise. It reads
    // `receipt.data`, which `latest` refreshes.
    outcome: () => receipt.data?.status === 'Posted' && receipt.data,
  });
  const discard = useRecordAction({
    send: (_draft: GoodsReceipt, { idempotencyKey }) => discardReceipt(api, id, idempotencyKey),
    latest,
    // Closing comes last: the page is given up only after its data, the message and the list have
    // been dealt with. Posting has no such step, because a posted receipt stays open.
    onDone: (discarded) => {
      receipt.setData(discarded);
      show(t('purchasing.receipts.discarded'), { tone: 'success' });
      onChange?.();
      onClose();
    },
    // The same test as for posting, with the status a discard leads to.
    outcome: () => receipt.data?.status === 'Discarded' && receipt.data,
  });

  const { data } = receipt;
  // While the receipt is loading, `data` is undefined and all three permissions below are false,
  // so the footer stays empty.
  const isDraft = data !== undefined && mayChange(data);
  // Editing and discarding need the right to create purchases, posting and returning the right to
  // approve them. Someone with both sees Edit as the secondary button beside Post; with only the
  // first, Edit is the primary one.
  const canEdit = isDraft && can('purchases.create');
  const canPost = isDraft && can('purchases.approve');
  // Also needs the return form to be among the app's screens, or the button would lead nowhere.
  const canReturn =
    data !== undefined && mayReturn(data) && can('purchases.approve') && hasScreen('PurchaseReturnForm');

  return (
    <DataScreen
      testID="receipt-detail-screen"
      query={receipt}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        (canEdit || canPost || canReturn) && (
          <StickyActionBar>
            {canEdit && (
              <AppButton
                variant={canPost ? 'secondary' : 'primary'}
                icon="pencil-outline"
                title={t('purchasing.receipts.edit')}
                onPress={() => navigation.navigate('ReceiptForm', { id })}
                testID="receipt-edit"
              />
            )}
            {canPost && (
              <AppButton
                icon="check-decagram-outline"
                title={t('purchasing.receipts.post')}
                onPress={() => post.ask(data)}
                testID="receipt-post"
              />
            )}
            {canReturn && (
              <AppButton
                icon="keyboard-return"
                title={t('purchasing.receipts.returnGoods')}
                onPress={() => navigation.navigate('PurchaseReturnForm', { receiptId: id })}
                testID="receipt-return"
              />
            )}
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          {loaded.warnings.length > 0 && (
            <InlineBanner
              tone="warning"
              title={t('purchasing.receipts.checkBeforePosting')}
              rows={loaded.warnings.map(({ code, message, lineNumber }, index) => ({
                key: `${code}-${index}`,
                text: localizeError(code, message),
                action: lineNumber
                  ? {
                      label: t('purchasing.receipts.line', { line: lineNumber }),
                      onPress: () =>
                        setShownLine((last) => ({ number: lineNumber, times: (last?.times ?? 0) + 1 })),
                      testID: `receipt-warning-line-${index}`,
                    }
                  : undefined,
              }))}
              testID="receipt-warnings"
            />
          )}
          <ReceiptHead
            receipt={loaded}
            wasPostedHere={wasPostedHere}
            onOpenOrder={
              hasScreen('OrderDetail')
                ? (orderId) => navigation.navigate('OrderDetail', { id: orderId })
                : undefined
            }
          />
          <ReceiptLines receipt={loaded} shown={shownLine} />
          {canPost && <InfoNote compact>{t('purchasing.receipts.postingNote')}</InfoNote>}
          {canEdit && (
            <DangerZone>
              <AppButton
                variant="destructive"
                icon="delete-outline"
                title={t('purchasing.receipts.discardDraft')}
                onPress={() => discard.ask(loaded)}
                testID="receipt-discard"
              />
            </DangerZone>
          )}
          <PostDialog post={post} />
          <ConfirmDialog
            {...discard.dialog}
            destructive
            title={t('purchasing.receipts.discardTitle')}
            message={t('purchasing.receipts.discardMessage')}
            confirmLabel={t('purchasing.receipts.discard')}
            confirmTestID="receipt-discard-confirm"
          >
            {discard.asked && <Text variant="bodyMedium">{briefly(discard.asked)}</Text>}
          </ConfirmDialog>
        </>
      )}
    </DataScreen>
  );
}

/** What would be gone with a draft. */
function briefly({ supplierName, supplierInvoiceNumber, lines, total }: GoodsReceipt): string {
  const items = plural(lines.length, 'purchasing.receiptForm.items');
  return metaLine(supplierName, supplierInvoiceNumber, items, formatInr(total));
}

/** Asks about the receipt as it was when the question opened. */
function PostDialog({
  post: { asked, dialog },
}: {
  /**
   * Takes the whole action, typed for a receipt going in and a receipt coming out, because both
   * the question and the dialog's own props come from it.
   */
  post: ReturnType<typeof useRecordAction<GoodsReceipt, GoodsReceipt>>;
}) {
  const t = useT();
  // Nothing has been asked yet, so there is no receipt to word the question with. The hook above
  // has to run before this return to keep React's order of hooks.
  if (!asked) return null;
  const { warnings, lines, total, supplierName } = asked;
  // The number of lines, the total and the supplier. It is the dialog's message when there are no
  // warnings, and otherwise moves below the list of them, so it is read in both cases.
  const amount = t('purchasing.receipts.postMessage', {
    count: lines.length,
    total: formatInr(total),
    supplier: supplierName,
  });
  // With warnings, the title, message and button all change, so that confirming plainly means
  // posting in spite of them.
  const texts =
    warnings.length > 0
      ? {
          title: t('purchasing.receipts.warningsTitle'),
          message: t('purchasing.receipts.warningsMessage', { count: warnings.length }),
          confirmLabel: t('purchasing.receipts.postAnyway'),
        }
      : {
          title: t('purchasing.receipts.postTitle'),
          message: amount,
          confirmLabel: t('purchasing.receipts.post'),
        };
  return (
    <ConfirmDialog {...dialog} {...texts} confirmTestID="receipt-post-confirm">
      {warnings.map(({ code, message }, index) => (
        <Text key={`${code}-${index}`} variant="bodyMedium">{`• ${localizeError(code, message)}`}</Text>
      ))}
      {warnings.length > 0 && <Text variant="bodyMedium">{amount}</Text>}
    </ConfirmDialog>
  );
}
