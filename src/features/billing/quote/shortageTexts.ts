import { t } from '@/i18n/translate';

import type { BillLine } from '../bill/billLine';

/** The server says one shortage a line, in English whatever the interface language. */
const SHORTAGES = /^Line (\d+): only (\S+) (\S+) of /gm;

/** Tells a cashier what somebody else has sold in the meantime; `lines` are those that the server refused. */
export function stockChangedMessage(detail: string, lines: readonly BillLine[]): string {
  const parts = [...detail.matchAll(SHORTAGES)].map(([, number, count, unit]) => {
    const name = lines[Number(number) - 1]?.product.name;
    if (Number(count) === 0) {
      return name ? t('billing.stockChanged.none', { name }) : t('billing.stockChanged.noneUnknown');
    }
    const amount = `${count} ${unit}`;
    return t('billing.stockChanged.only', { amount, name: name ?? t('billing.stockChanged.anItem') });
  });
  return t('billing.stockChanged.message', { parts: parts.join(t('billing.stockChanged.joiner')) });
}
