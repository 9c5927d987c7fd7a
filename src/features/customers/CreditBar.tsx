import type { ComponentProps } from 'react';

import { ProgressBar } from '@/charts/ProgressBar';
import type { Rupees } from '@/format/money';

interface CreditBarProps extends Omit<ComponentProps<typeof ProgressBar>, 'value' | 'tone'> {
  /** What the customer owes; negative when they have paid in advance. */
  balance: Rupees;
  /** Above 0. */
  limit: Rupees;
}

/** From here on the credit that is left is worth a second look. */
const MOSTLY_USED = 0.8;

/** How much of a customer's credit is used. */
export function CreditBar({ balance, limit, ...bar }: CreditBarProps) {
  const used = Math.max(0, balance) / limit;
  return <ProgressBar {...bar} value={used} tone={used >= MOSTLY_USED ? 'warning' : 'primary'} />;
}
