import { MoneyText } from '@/components/display/MoneyText';

import { Priced } from '../quote/DimWhenOutdated';
import type { QuoteLine } from '../quote/saleQuote';

interface LineAmountProps {
  batches: readonly QuoteLine[];
}

/** What one line costs, as far as the server has said. */
export function LineAmount({ batches }: LineAmountProps) {
  if (batches.length === 0) return null;
  const amount = batches.reduce((sum, { net }) => sum + (Number(net) || 0), 0);
  return (
    <Priced>
      <MoneyText size="title" align="right" amount={amount} />
    </Priced>
  );
}
