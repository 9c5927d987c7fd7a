import type { Status } from '@/components/display/statusTone';
import { formatBusinessDate, isIsoDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { t } from '@/i18n/translate';

import type { PurchaseOrder, PurchaseOrderLine } from './purchaseOrder';
import { daysBetween } from '../dateTexts';
import { packNoun, packs } from '../packTexts';

/** An order as a message to its supplier, in English whatever language the pharmacy works in. */
export function orderText({ number, supplierName, expectedOn, lines, notes }: PurchaseOrder): string {
  const parts = [
    `Purchase order ${number ?? ''}`.trim(),
    supplierName,
    expectedOn && `Please deliver by ${formatBusinessDate(expectedOn)}.`,
    '',
    ...lines.map(
      ({ productName, quantity, packName }, index) =>
        `${index + 1}. ${productName} — ${formatQuantity(quantity)} × ${packName}`,
    ),
    notes && `\n${notes}`,
  ];
  return parts.filter((part) => part !== null).join('\n');
}

type Counted = Pick<
  PurchaseOrderLine,
  'packName' | 'unitsPerPack' | 'orderedUnits' | 'receivedUnits' | 'outstandingUnits'
>;

/** How much of a line has come, "Received 20 of 30 strips", and how much is still to come. */
export function receivedTexts(line: Counted, hasEnded: boolean) {
  const inPacks = (units: number) => packs(units, line.unitsPerPack);
  const [ordered, outstanding] = [inPacks(line.orderedUnits), inPacks(line.outstandingUnits)];
  const noun = packNoun(line.packName, ordered);
  const counted = {
    received: formatQuantity(inPacks(line.receivedUnits)),
    ordered: formatQuantity(ordered),
    noun: noun && ` ${noun}`,
  };
  const rest =
    outstanding > 0 && !hasEnded
      ? t('purchasing.orders.toCome', { quantity: formatQuantity(outstanding) })
      : '';
  return {
    spoken: t('purchasing.orders.received', counted),
    shown: t('purchasing.orders.receivedRest', { ...counted, rest }),
  };
}

interface DueLook {
  label: string;
  tone: Status;
  icon: string;
}

/** The words and colour for a day on which something is due or expected; null without a date. */
export function dueInfo(date: string | null | undefined, today: string): DueLook | null {
  if (!date || !isIsoDate(date)) return null;
  const days = daysBetween(today, date);
  if (days < 0) {
    const label = t('purchasing.parts.lateBy', { count: -days });
    return { label, tone: 'error', icon: 'clock-alert-outline' };
  }
  if (days === 0) {
    return { label: t('purchasing.parts.dueToday'), tone: 'warning', icon: 'calendar-today' };
  }
  const label = days === 1 ? t('purchasing.parts.dueTomorrow') : t('purchasing.parts.dueIn', { count: days });
  return { label, tone: 'info', icon: 'calendar-clock' };
}
