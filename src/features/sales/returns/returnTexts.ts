/*
 * Puts the quantities, the refund and the way it is paid back into translated sentences for a
 * sales return. The main text is composed from smaller ones: the units and lines that come back,
 * then a sentence about the money, with the part returned as points added only when there is one.
 */
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatInr, formatQuantity } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { t } from '@/i18n/translate';

import type { ReturnLineRequest, ReturnQuote } from './salesReturn';

/** A number of units: "1 unit", "2.5 units". */
export function countOfUnits(units: number): string {
  return t('invoices.returns.units', { count: units, quantity: formatQuantity(units) });
}

/** Says what a return will do: "5 units from 1 line come back; 5 go back on the shelf. Refund by Cash." */
export function confirmationText(
  lines: readonly ReturnLineRequest[],
  { asPoints = 0, refund }: ReturnQuote,
  method: PaymentMethod | undefined,
  customerName: string | null,
): string {
  // Units are summed twice, once over all lines and once over those to be restocked. With 3 units
  // restocked and 2 written off, the text gets 5 units, 2 lines and 3 shelved.
  const back = t('invoices.returns.confirmBack', {
    units: countOfUnits(unitsOf(lines)),
    lines: t('invoices.returns.lines', { count: lines.length }),
    shelved: formatQuantity(unitsOf(lines.filter(({ restock }) => restock))),
  });
  const money = moneyText(refund, method, customerName);
  return asPoints > 0
    ? t('invoices.returns.confirmPoints', { back, points: formatInr(asPoints), money })
    : t('invoices.returns.confirm', { back, money });
}

/**
 * The order of the checks matters: with nothing due, no method is named even if one is chosen.
 */
function moneyText(refund: number, method: PaymentMethod | undefined, name: string | null): string {
  if (refund <= 0) return t('invoices.returns.noMoney');
  if (method?.kind === 'Credit') {
    return name ? t('invoices.returns.toBalance', { name }) : t('invoices.returns.toBalanceNoName');
  }
  return method
    ? t('invoices.returns.refundBy', { method: localizeWord('method', method.name) })
    : t('invoices.returns.refundByChosen');
}

export function unitsOf(lines: readonly ReturnLineRequest[]): number {
  return lines.reduce((sum, { units }) => sum + units, 0);
}
