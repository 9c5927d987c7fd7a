/*
 * Collects the payment for the bill on screen, in one or more parts, and sends the sale. The outer
 * component mounts the dialog only while the counter is paying and a quote with its request is
 * there, so what is typed is gone once it closes. A hook keeps the parts and compares the price
 * they were made for with the current one. Confirming checks the parts first, and only a valid set
 * goes to sell. A refused sale leaves the dialog open with its message, and one with an unknown
 * end also locks the parts.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { AppDialog } from '@/components/overlays/AppDialog';
import { SkeletonBlock } from '@/components/states/Skeleton';
import { sameInputs } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { fetchPaymentMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr, type Rupees } from '@/format/money';
import type { Message } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import type { SaleOutcome } from './createTill';
import { PaidSoFar, PriceChange } from './PaidSoFar';
import {
  checkPayment,
  getLastPaymentMethod,
  newPart,
  offeredMethods,
  paidIn,
  remainingOf,
  setLastPaymentMethod,
  usualMethod,
  withAnother,
  withMore,
  type Buyer,
  type PaymentPart,
} from './payment';
import { PaymentRow } from './PaymentRow';
import type { SalePayment, SaleRequest } from '../bill/saleRequest';
import { useCounter } from '../counter/useCounter';
import { useDialogs } from '../counter/useDialogs';
import type { SaleQuote } from '../quote/saleQuote';

/** Takes the money for the bill on screen and saves it. */
export function PaymentDialog() {
  const { quote, paying } = useCounter();
  const isPaying = useStore(paying, (state) => state);
  // Selects null while nothing is being paid, so that new prices don't redraw this component when
  // the dialog is closed.
  const price = useStore(quote, (state) => (isPaying ? state : null));
  // Drawn only while it is open, so that each payment starts afresh.
  if (!price?.quote || !price.request) return null;
  return (
    <OpenDialog
      quote={price.quote}
      sale={price.request}
      isPricing={price.isPricing}
      stockProblem={price.stockMessage}
    />
  );
}

interface OpenDialogProps {
  quote: SaleQuote;
  /**
   * The request that is stored together with the quote. Saving sends it with the payments and the
   * expected amount added.
   */
  sale: SaleRequest;
  isPricing: boolean;
  /** What somebody else has sold in the meantime. */
  stockProblem: string | null;
}

function OpenDialog({ quote, sale, isPricing, stockProblem }: OpenDialogProps) {
  const t = useT();
  const isOffline = useIsOffline();
  const { bills, paying, sell } = useCounter();
  const { openers } = useDialogs();
  const customer = useStore(bills, ({ shown }) => shown.customer);
  const { run, busy } = useAction();
  // The customer's points may be missing. Their value then counts as 0, as does one that can't be
  // read as a number.
  const { payable, customer: points } = quote;
  const { methods, failure, rows, remaining, priceChange, ...parts } = usePaymentParts({
    payable,
    hasCustomer: customer !== null,
    loyaltyValue: Number(points?.loyaltyValue) || 0,
  });
  // What the check on this device found wrong. It is kept apart from the refusal, which comes from
  // sending the sale, and is shown before it.
  const [problem, setProblem] = useState<Message>(null);
  const [refusal, setRefusal] = useState<Exclude<SaleOutcome, { end: 'saved' }> | null>(null);
  // The part that lacks its reference, and the method that asks for one. The message appears at
  // that row instead of at the foot of the dialog.
  const [missing, setMissing] = useState<{ rowKey: string; method: string } | null>(null);
  // The reference fields by the key of their row, so that confirming can put the cursor into the
  // one that is missing. A ref is enough because nothing drawn depends on it.
  const referenceFields = useRef(new Map<string, TextInput | null>());
  /** The sale may be saved as it was sent, so nothing about it can be changed any more. */
  const isSent = refusal?.end === 'unknown';
  const isPaid = remaining === 0;
  // Guards the confirm button as well as the return key in a reference field. An unknown outcome
  // isn't among the conditions, so the same sale can be sent again. While a new price is on its
  // way the amount may still change, so saving waits for it.
  const canSave = !isOffline && methods !== null && isPaid && !isPricing && !stockProblem;

  const change = (key: string, patch: Partial<PaymentPart>) => {
    // The dimmed rows take no touches, but a field that still has the focus could go on sending
    // text. Such changes are dropped here.
    if (isSent) return;
    parts.change(key, patch);
    // Typing in one row leaves the message at another row standing.
    if (missing?.rowKey === key) setMissing(null);
  };

  const save = (payments: SalePayment[]) =>
    run(async () => {
      // The amount in the dialog's title goes along as the expected one, so the request says which
      // price the cashier saw.
      const outcome = await sell({ ...sale, payments, expectedPayable: payable });
      setRefusal(outcome.end === 'saved' ? null : outcome);
      if (outcome.end !== 'saved') return;
      const first = methods?.find(({ id }) => id === payments[0]?.paymentMethodId);
      // The method of the first part is remembered for the start of the next payment, except for
      // credit. Nothing waits for it to be stored, as the sale is saved by then.
      if (first && first.kind !== 'Credit') void setLastPaymentMethod(first.id);
    });

  const confirm = () => {
    // The result holds a problem, a row without its reference, or the payments. Both messages are
    // set each time, to null where they don't apply, so one from an earlier try doesn't stay. Only
    // the payments lead to a save.
    const checked = checkPayment(payable, rows, methods ?? []);
    setProblem('problem' in checked ? checked.problem : null);
    setMissing('rowKey' in checked ? checked : null);
    if ('payments' in checked) void save(checked.payments);
    if ('rowKey' in checked) referenceFields.current.get(checked.rowKey)?.focus();
  };

  function refused(): string | null {
    // The note about the price says the same.
    if (!refusal || (refusal.end === 'totalChanged' && priceChange)) return null;
    // After an unknown end the message also explains what that means for the sale, because the
    // parts are locked from then on.
    return isSent ? `${refusal.message} ${t('billing.payment.unanswered')}` : refusal.message;
  }

  return (
    <AppDialog
      visible
      scroll
      title={t('billing.payment.title', { amount: formatInr(payable) })}
      confirmLabel={t('billing.payment.save')}
      confirmDisabled={!canSave}
      onConfirm={confirm}
      loading={busy}
      onDismiss={() => paying.set(false)}
      returnFocusRef={openers.payment}
      testID="pay-dialog"
    >
      <PaidSoFar payable={payable} paid={paidIn(rows)} remaining={remaining} isBegun={rows.length > 0} />
      {!methods && !failure && (
        <>
          <SkeletonBlock height={48} />
          <SkeletonBlock height={56} />
        </>
      )}
      {methods && (
        <View style={[styles.parts, isSent && styles.sent]} aria-disabled={isSent}>
          {rows.map((row, index) => (
            <ComesIntoSight key={row.key} times={index > 0 ? 1 : 0}>
              <PaymentRow
                row={row}
                index={index}
                methods={methods}
                customer={customer}
                points={points}
                remaining={remaining}
                onChange={(patch) => change(row.key, patch)}
                onRemove={() => parts.remove(row)}
                referenceError={
                  missing?.rowKey === row.key
                    ? t('billing.payment.enterReference', { method: localizeWord('method', missing.method) })
                    : null
                }
                onDone={() => canSave && confirm()}
                referenceRef={(field) => void referenceFields.current.set(row.key, field)}
              />
            </ComesIntoSight>
          ))}
          {methods.length > 1 && (
            <AppButton
              variant="text"
              ownLine
              icon="call-split"
              title={t('billing.payment.split')}
              onPress={parts.split}
              testID="pay-split"
            />
          )}
        </View>
      )}
      {isOffline && (
        <InfoNote compact tone="warning" testID="pay-offline-reason">
          {t('billing.payment.offline')}
        </InfoNote>
      )}
      {priceChange && <PriceChange {...priceChange} onTake={parts.takeNewPrice} />}
      <FormError
        message={problem ?? stockProblem ?? (busy ? null : refused()) ?? failure?.message}
        testID="pay-error"
      />
    </AppDialog>
  );
}

interface PaymentPartsOptions extends Buyer {
  payable: Rupees;
}

/** What a bill can be paid with, and the parts in which it is paid, as they are typed. */
function usePaymentParts({ payable, hasCustomer, loyaltyValue }: PaymentPartsOptions) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // The methods and the last one used are waited for together. If the methods came first, the
  // first part would begin without knowing which of them was used last.
  const { data: known, error: failure } = useScreenData(async () => {
    const [all, lastId] = await Promise.all([fetchPaymentMethods(api), getLastPaymentMethod()]);
    return { all, lastId };
  });
  // Worked out again at each render, as the choice depends on the customer and the value of the
  // points, and both can change while the dialog is open.
  const methods = known ? offeredMethods(known.all, { hasCustomer, loyaltyValue }) : null;
  const [rows, setRows] = useState<PaymentPart[]>([]);
  /** What the bill cost when its payment was last whole. */
  const [agreed, setAgreed] = useState(payable);
  const remaining = remainingOf(payable, rows);

  // Everything that decides which methods are offered. The parts are looked at again only when one
  // of these changes, so a new price alone leaves them as typed.
  const basis = [known, hasCustomer, loyaltyValue];
  const [begunWith, setBegunWith] = useState<readonly unknown[]>([]);
  // State is set during the render here, which makes React render again before it draws the
  // children. Storing the basis first is what ends this: in the next pass the inputs are the same
  // and the block is skipped.
  if (known && methods && !sameInputs(begunWith, basis)) {
    setBegunWith(basis);
    // What is typed already stays, as long as it can be paid so.
    const possible = rows.filter(({ methodId }) => methods.some(({ id }) => id === methodId));
    // True at the start, or when a part uses a method that is no longer offered. If all the parts
    // can stay, the agreed price stays too, and a price note with it.
    if (rows.length === 0 || possible.length < rows.length) {
      const usual = usualMethod(methods, known.lastId);
      // At first one part pays the whole bill. In place of one that fell away, nobody has taken any money yet.
      const next = usual ? [newPart(usual.id, rows.length === 0 ? payable : 0)] : [];
      // The parts that can stay are kept with their amounts. If 200 in cash and 300 in points pay
      // a bill of 500 and the points fall away, the cash part stays and 300 is open again. If no
      // part is left, one with the usual method takes over, or none where there is no such method.
      setRows(possible.length > 0 ? possible : next);
      setAgreed(payable);
    }
  }

  // Once the parts add up to the new price, that price becomes the agreed one and the note goes.
  // Agreed at 500 and now costing 540, the bill has a note until the parts come to 540.
  if (remaining === 0 && agreed !== payable) setAgreed(payable);
  // The difference is 40 in that case and negative when the bill became cheaper. Without a result
  // there is no button to take the new price.
  const adjusted = withMore(payable - agreed, rows, methods ?? []);

  return {
    /** Null until they are known. */
    methods,
    failure,
    rows,
    remaining,
    /** The bill costs something else since it was to be paid so. */
    priceChange: agreed === payable ? null : { was: agreed, now: payable },
    /** Has the difference paid, too; undefined where that is for the cashier to sort out. */
    takeNewPrice:
      adjusted &&
      (() => {
        setRows(adjusted);
        // Removes the note even if the parts didn't add up before and still don't.
        setAgreed(payable);
      }),

    // Patches the latest rows and not those of this render, so two changes in quick succession
    // both count. A key that is gone changes nothing.
    change: (key: string, patch: Partial<PaymentPart>) =>
      setRows((shown) => shown.map((row) => (row.key === key ? { ...row, ...patch } : row))),

    split: () => setRows(withAnother(remaining, rows, methods ?? [])),

    remove(row: PaymentPart): void {
      // Remembered for the undo, and counted from 0, while the message counts from 1.
      const position = rows.indexOf(row);
      // The other parts keep their amounts, so what this one paid is open again.
      setRows(rows.filter((other) => other !== row));
      const putBack = (left: PaymentPart[]) =>
        left.some(({ key }) => key === row.key)
          ? left
          : [...left.slice(0, position), row, ...left.slice(position)];
      show(t('billing.payment.removed', { n: position + 1 }), {
        actionLabel: t('billing.counter.undo'),
        // Undo may come after further changes, so it works on the rows of that moment and not on
        // those from before the removal. The part returns to its old place, or to the end if fewer
        // are left: with cash, card and UPI, removing card and then UPI and undoing the first
        // gives cash and card. A part that is already back isn't added twice.
        onAction: () => setRows(putBack),
      });
    },
  };
}

const styles = StyleSheet.create({
  parts: { gap: spacing.md },
  sent: { opacity: 0.5, pointerEvents: 'none' },
});
