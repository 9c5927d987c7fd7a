import type { ChoiceOption } from '@/components/fields/choiceOption';
import { sectionsOf, type ListSection } from '@/components/lists/listSections';
import type { ProductPack } from '@/features/catalog/products/pack';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { todayIst } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { labelTable } from '@/i18n/labelTable';
import { t } from '@/i18n/translate';

import { REASON_META, type AdjustmentReason, type AdjustmentSummary } from './adjustment';
import { dayTitle } from '../stockTexts';

const REASONS = Object.keys(REASON_META) as AdjustmentReason[];

const ADJUSTMENT_REASONS = labelTable(REASONS, (reason) => REASON_META[reason].label);

export function reasonOptions(): ChoiceOption<AdjustmentReason>[] {
  return REASONS.map((value) => ({ value, label: ADJUSTMENT_REASONS[value] }));
}

/** The name of a reason; one that this app doesn't know yet is shown as it came. */
export function reasonLabel(reason: string): string {
  return ADJUSTMENT_REASONS[reason as AdjustmentReason] ?? reason;
}

/** The day in India of a moment; the empty text when it is none. */
function istDay(moment: string): string {
  return todayIst(moment);
}

/** The corrections by the day on which they were asked for. */
export function daySections<Row extends Pick<AdjustmentSummary, 'requestedAt'>>(
  rows: readonly Row[],
): ListSection<Row>[] {
  const today = todayIst();
  const dayOf = ({ requestedAt }: Row) => istDay(requestedAt);
  return sectionsOf(
    rows,
    (row) => dayOf(row) || 'none',
    (first) => dayTitle(dayOf(first), today),
    Infinity,
  );
}

/** A quantity in packs: "= 12 × Strip of 15 and 4 tablets"; undefined for less than a pack. */
export function inPacks(
  units: number,
  { name, unitsPerPack }: Pick<ProductPack, 'name' | 'unitsPerPack'>,
  baseUnit: string | undefined,
): string | undefined {
  const count = Math.floor(units / unitsPerPack);
  if (unitsPerPack === 1 || count === 0) return undefined;
  const left = units - count * unitsPerPack;
  const values = { count: formatQuantity(count), pack: name };
  if (left === 0) return t('stock.adjust.inPacks', values);
  return t('stock.adjust.inPacksAndUnits', {
    ...values,
    left: formatQuantity(left),
    unit: unitWord(baseUnit, left !== 1),
  });
}
