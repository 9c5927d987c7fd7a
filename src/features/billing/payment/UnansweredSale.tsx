/*
 * Warns on the bill on screen while the fate of an earlier attempt to save it is open. The bills
 * store yields one of three states or null; null draws nothing, and the others pick the text from
 * NOTES. Only the doubtful state offers the way to the invoices, and only where that screen
 * exists.
 */
import { InfoNote } from '@/components/feedback/InfoNote';
import { saysTheSame } from '@/data/keepUnchanged';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { hasScreen, openScreen } from '@/navigation/openScreen';

import { toSale } from '../bill/saleRequest';
import { useCounter } from '../counter/useCounter';

/** Says on a bill that it may be saved already, until the cashier knows. */
export function UnansweredSale() {
  const t = useT();
  const { bills } = useCounter();
  const state = useStore(bills, ({ shown }) => {
    if (!shown.unanswered) return shown.isDoubtful ? 'doubtful' : null;
    const {
      payments: _payments,
      expectedPayable: _payable,
      madeOf: _lines,
      sentAt: _time,
      ...sent
    } = shown.unanswered;
    // The request is built anew from the present bill, with the branch of the sent sale, and
    // compared without payments, expected total, lines and time. So only a changed bill counts as
    // changed, not another way of paying.
    return saysTheSame(sent, toSale(sent.branchId, shown)) ? 'sent' : 'changed';
  });
  if (!state) return null;

  const canLookUp = state === 'doubtful' && hasScreen('Invoices');
  return (
    <InfoNote
      tone="warning"
      action={
        canLookUp
          ? { label: t('billing.counter.invoices'), onPress: () => openScreen('Invoices') }
          : undefined
      }
      testID="billing-unanswered"
    >
      {t(NOTES[state])}
    </InfoNote>
  );
}

const NOTES = {
  sent: 'billing.payment.unanswered',
  changed: 'billing.payment.unansweredChanged',
  doubtful: 'billing.payment.maybeSaved',
} as const;
