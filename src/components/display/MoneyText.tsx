import type { TextVariant } from '@/theme/typeScale';

import { FittedMoney } from './FittedMoney';
import { Money, type MoneyProps } from './Money';

interface MoneyTextProps extends Omit<MoneyProps, 'variant'> {
  variant?: TextVariant;
  size?: keyof typeof SIZES;
}

const SIZES = {
  body: 'bodyLarge',
  title: 'titleMedium',
  headline: 'kpiLarge',
  display: 'kpiHero',
} as const satisfies Record<string, TextVariant>;

/** An amount in rupees. */
export function MoneyText({ size = 'body', variant = SIZES[size], symbolScale, ...money }: MoneyTextProps) {
  const isLarge = variant === 'kpiHero' || variant === 'kpiLarge';
  const Form = isLarge && money.fit ? FittedMoney : Money;
  return <Form {...money} variant={variant} symbolScale={isLarge && symbolScale} />;
}
