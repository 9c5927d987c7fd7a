import { StickyActionBar } from '@/components/layout/StickyActionBar';

import { PayableSummary, type PayableSummaryProps } from './PayableSummary';
import { TakePayment } from './PayButton';

/** Keeps the amount and the way to the payment at the foot of the screen. */
export function PayBar(summary: PayableSummaryProps) {
  return (
    <StickyActionBar hideOnKeyboard summary={<PayableSummary {...summary} />} testID="billing-bar">
      <TakePayment />
    </StickyActionBar>
  );
}
