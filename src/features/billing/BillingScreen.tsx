/*
 * Puts the selling counter together, or offers a choice of branch when there is no user or branch.
 * OwnCounter makes one counter and one set of dialogs and shares them through contexts with
 * everything drawn below it. It also has the bills saved, the quote kept fresh and a past sale
 * repeated when the route asks for it. InvoiceHandover watches the counter's handover store: an
 * invoice put there opens the dialog for printing or sending, and dismissing that empties the
 * store.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { DrawnNext } from '@/components/layout/DrawnNext';
import { BillingPath } from '@/components/motion/BillingPath';
import { BranchPicker } from '@/components/session/BranchPicker';
import { EmptyState } from '@/components/states/EmptyState';
import { useEachFocus } from '@/data/useEachFocus';
import { useStore } from '@/data/useStore';
import { printInvoice, type PrintChoice } from '@/devices/printing/printDocument';
import { PrintSizeDialog } from '@/devices/printing/PrintSizeDialog';
import { whatsAppInvoice } from '@/devices/sharing/whatsApp';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { autosaveBills } from './bill/billDrafts';
import { isPrescriptionReady } from './bill/prescriptionNeeds';
import { Counter } from './counter/Counter';
import { CounterDialogs } from './counter/CounterDialogs';
import { createCounter } from './counter/createCounter';
import { Substitutes } from './counter/Substitutes';
import { CounterContext, useCounter } from './counter/useCounter';
import { createDialogs, DialogsContext } from './counter/useDialogs';
import { PaymentDialog } from './payment/PaymentDialog';
import { useFreshQuote } from './quote/useQuote';

interface BillingScreenProps {
  navigation: { setParams: (params: { repeatInvoiceId: undefined }) => void };
  route: { params?: { repeatInvoiceId?: string } };
}

/** The counter where a cashier sells. Each user at each branch has a counter with bills of their own. */
export function BillingScreen({ navigation, route }: BillingScreenProps) {
  const { user, branch } = useAuth();
  if (!user || !branch) return <NoBranch />;
  const { branchId } = branch;
  // The key mounts OwnCounter anew when the user or the branch changes. Without it the counter
  // made for the first branch would stay in use, as its state is created once per mount.
  return (
    <BillingPath>
      <OwnCounter
        key={`${user.id}:${branchId}`}
        userId={user.id}
        branchId={branchId}
        repeatInvoiceId={route.params?.repeatInvoiceId}
        onRepeated={() => navigation.setParams({ repeatInvoiceId: undefined })}
      />
    </BillingPath>
  );
}

interface OwnCounterProps {
  userId: string;
  branchId: string;
  /** A past sale to bill again. */
  repeatInvoiceId?: string;
  /** The repetition has begun, and must not begin again. */
  onRepeated: () => void;
}

/** The bills of one cashier at one branch, and everything that is done to them. */
function OwnCounter({ userId, branchId, repeatInvoiceId, onRepeated }: OwnCounterProps) {
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Made on the first render and kept, so the bills survive later renders. A later api or show
  // isn't picked up, since the initialiser doesn't run again.
  const [counter] = useState(() => createCounter({ api, branchId, toast: show }));
  const [dialogs] = useState(createDialogs);

  // What autosaveBills returns becomes the effect's cleanup, run on unmount and before the effect
  // starts again.
  useEffect(() => autosaveBills(counter.bills, userId, branchId), [counter, userId, branchId]);
  useFreshQuote(counter.quote);
  // Without its prescription a bill isn't priced, and nothing tells that its medicine needs none any more.
  useEachFocus(() => {
    if (!isPrescriptionReady(counter.bills.get().shown)) counter.refreshProducts();
  });

  // An effect event sees the latest onRepeated, which is a new function on each render of the
  // screen, without making the effect below run again.
  const repeat = useEffectEvent((invoiceId: string) => {
    // Clears the route parameter before the repetition starts, so a remount meanwhile finds
    // nothing to repeat. As the id goes back to undefined, the same sale can be asked for again
    // later.
    onRepeated();
    void counter.repeatInvoice(invoiceId);
  });
  useEffect(() => {
    if (repeatInvoiceId) repeat(repeatInvoiceId);
  }, [repeatInvoiceId]);

  return (
    <CounterContext value={counter}>
      <DialogsContext value={dialogs}>
        <Counter />
        <DrawnNext>
          <CounterDialogs />
          <Substitutes />
          <PaymentDialog />
          <InvoiceHandover />
        </DrawnNext>
      </DialogsContext>
    </CounterContext>
  );
}

function NoBranch() {
  const t = useT();
  const [isChoosing, setIsChoosing] = useState(false);
  return (
    <>
      <EmptyState
        icon="storefront-outline"
        title={t('billing.counter.noBranchTitle')}
        body={t('billing.counter.noBranchBody')}
        actionLabel={t('billing.counter.noBranchAction')}
        onAction={() => setIsChoosing(true)}
        actionTestID="billing-empty-action"
      />
      <BranchPicker visible={isChoosing} onDismiss={() => setIsChoosing(false)} />
    </>
  );
}

/** Gives the customer their invoice, on paper or by chat. */
function InvoiceHandover() {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { handover } = useCounter();
  const invoice = useStore(handover, (state) => state);

  /** The sale is saved whatever happens here. */
  const orSay = (failed: TextKey) => (error: Error) =>
    show(formMessage(error) || t(failed), { tone: 'error' });

  const print = async ({ id, number }: SalesInvoice, choice: PrintChoice) => {
    const outcome = await printInvoice(api, id, choice, number);
    // Other outcomes pass without a message here; an error is left to the catch where print is
    // called.
    if (outcome === 'printed') show(t('printing.printed'), { tone: 'success' });
  };

  // In this component only onDismiss empties the store. Printing and sending leave the invoice in
  // place, so closing after a choice is up to the dialog.
  return (
    <PrintSizeDialog
      visible={invoice !== null}
      onDismiss={() => handover.set(null)}
      onChoose={(choice) => invoice && print(invoice, choice).catch(orSay('billing.counter.shareFailed'))}
      onWhatsApp={() => invoice && whatsAppInvoice(api, invoice).catch(orSay('printing.whatsAppFailed'))}
      testID="billing-print-size"
    />
  );
}
