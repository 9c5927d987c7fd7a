import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import { PAYMENT_KINDS, type PaymentKind } from './paymentKinds';
import type { PaymentMethod } from './paymentMethod';

/** What kind of method it is, unless its name says so already, in English or in the user's language. */
export function describeMethod({ name, kind }: Pick<PaymentMethod, 'name' | 'kind'>): string | null {
  const label = PAYMENT_KINDS[kind as PaymentKind] as string | undefined;
  if (!label || name === label) return null;
  const english = translate('en', `setup.paymentKind.${uncapitalized(kind as PaymentKind)}`);
  return name === english ? null : label;
}
