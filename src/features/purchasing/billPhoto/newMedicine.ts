import { unitsFromPack } from '@/features/catalog/imports/packSizes';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import type { Schedule } from '@/features/catalog/products/schedules';
import { plainName } from '@/format/words';
import { message, type Message } from '@/i18n/message';

import type { ReceiptFormLine } from '../receiptForm/receiptLine';

/** A medicine of a bill that isn't in the catalogue yet, as the user completes it. */
export interface NewMedicineItem {
  /** Of the form's line; of the first one when it came in several batches. */
  key: string;
  name: string;
  hsn: string;
  /** GST as printed. */
  ratePercent: string;
  baseUnit: BaseUnit;
  packName: string;
  /** Digits. */
  units: string;
}

const UNIT_WORDS: readonly [BaseUnit, RegExp][] = [
  ['Tablet', /\b(tabs?|tablets?)\b/],
  ['Capsule', /\b(caps?|capsules?)\b/],
  ['Bottle', /\b(syp|syrup|susp|suspension|drops?|lotion|solution|liquid)\b/],
  ['Tube', /\b(cream|gel|oint|ointment|tube)\b/],
  ['Ampoule', /\b(inj|injection|amp|ampoule)\b/],
  ['Vial', /\bvial\b/],
  ['Sachet', /\b(sachet|ors|powder)\b/],
];

/** What a medicine is likely to be counted in. */
export function baseUnitGuess(name: string, pack: string): BaseUnit {
  const text = `${name} ${pack}`.toLowerCase();
  return UNIT_WORDS.find(([, words]) => words.test(text))?.[0] ?? 'Piece';
}

/** The pack as the catalogue names it, and how many units it is likely to hold. */
export function packGuess(pack: string, baseUnit: BaseUnit): { name: string; units: string } {
  const units = unitsFromPack(pack);
  const isStrip = baseUnit === 'Tablet' || baseUnit === 'Capsule';
  return units && isStrip
    ? { name: `Strip of ${units}`, units }
    : { name: pack.trim() || 'Pack of 1', units: '1' };
}

/** What the form's lines name that the catalogue lacks: each medicine once, in however many batches it came. */
export function newMedicines(lines: readonly ReceiptFormLine[]): NewMedicineItem[] {
  const items = new Map<string, NewMedicineItem>();
  for (const line of lines) {
    const medicine = medicineOf(line);
    if (!medicine || !line.fromBill || items.has(medicine)) continue;
    const { name, hsn, pack } = line.fromBill;
    const baseUnit = baseUnitGuess(name, pack);
    const { name: packName, units } = packGuess(pack, baseUnit);
    const { key, ratePercent } = line;
    items.set(medicine, { key, name, hsn, ratePercent, baseUnit, packName, units });
  }
  return [...items.values()];
}

const WHOLE_NUMBER = /^[1-9]\d*$/;

/** What has to be said before the medicines can be added; their schedule goes for all of them. */
export function missingDetail(
  items: readonly Pick<NewMedicineItem, 'name' | 'units'>[],
  schedule: Schedule | null,
): Message {
  if (!schedule) return message('purchasing.billPhoto.needSchedule');
  const isIncomplete = items.some(({ name, units }) => !name.trim() || !WHOLE_NUMBER.test(units));
  return isIncomplete ? message('purchasing.billPhoto.needNameUnits') : null;
}

/** The lines with the same new medicine in the same pack as one of them. */
export function linesLike(lines: readonly ReceiptFormLine[], key: string): ReceiptFormLine[] {
  const medicine = medicineOf(lines.find((line) => line.key === key));
  return medicine ? lines.filter((line) => medicineOf(line) === medicine) : [];
}

function medicineOf(line: ReceiptFormLine | undefined): string | null {
  if (!line?.fromBill || line.product || line.fromBill.isUnclear) return null;
  const { name, pack } = line.fromBill;
  // Without a name nobody knows whether two are the same.
  return name ? `${plainName(name)} ${unitsFromPack(pack) ?? plainName(pack)}` : line.key;
}
