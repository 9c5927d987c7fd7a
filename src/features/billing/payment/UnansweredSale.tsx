import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';

import { toSale } from '../bill/toSale';
import { useCounter } from '../counter/useCounter';

/**
 * Stands on a bill that was sent while the connection broke. Sent once more as it was, it is saved if it isn't
 * yet, and the cashier knows.
 */
export function UnansweredSale() {
  const t = useT();
  const { bills, sell } = useCounter();
  const { show } = useSnackbar();
  const { run, busy } = useAction();
  const sale = useStore(bills, ({ shown }) => shown.unanswered);
  const isAsSent = useStore(bills, ({ shown }) => {
    if (!shown.unanswered) return false;
    const { payments: _payments, expectedPayable: _payable, ...sent } = shown.unanswered;
    return saysTheSame(sent, toSale(sent.branchId, shown));
  });
  if (!sale) return null;

  const sendAgain = () =>
    run(async () => {
      const outcome = await sell(sale);
      if (outcome.end !== 'saved') show(outcome.message, { tone: 'error' });
    });

  return (
    <InfoNote
      tone="warning"
      action={
        isAsSent && !busy ? { label: t('billing.payment.save'), onPress: () => void sendAgain() } : undefined
      }
      testID="billing-unanswered"
    >
      {t('billing.payment.maybeSaved')}
    </InfoNote>
  );
}
