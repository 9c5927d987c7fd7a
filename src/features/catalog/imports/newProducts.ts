import { buildCsv, type BuiltCsv } from '@/devices/imports/buildCsv';

import type { ImportColumn } from './importColumns';
import { PRESCRIPTION_SCHEDULES, SCHEDULE_META } from '../products/schedules';

/** A product of a supplier's bill that isn't in the catalogue yet, as the user has completed it. */
export interface NewProductProposal {
  key: string;
  name: string;
  hsn: string;
  /** Empty until it is chosen. */
  schedule: string;
  prescription: boolean;
  baseUnit: string;
  packs: { name: string; /** Digits. */ units: string; /** In the bill's file. */ line: number }[];
}

interface NewProductsCsv extends Pick<BuiltCsv, 'csv' | 'lines'> {
  /** The proposals by the lines of the file. */
  keys: Record<number, string>;
}

const COLUMNS: ImportColumn[] = [
  'product_name',
  'hsn_code',
  'schedule',
  'requires_prescription',
  'base_unit',
  'pack_name',
  'units_per_pack',
];

/** Each pack's cells stand in the order of the columns. */
const MAPPING = Object.fromEntries(COLUMNS.map((column, from) => [column, { from }]));

/** The proposals as a list to import; a product without a schedule is never guessed to be harmless. */
export function buildNewProductsCsv(proposals: readonly NewProductProposal[]): NewProductsCsv {
  const packs = proposals.flatMap((proposal) => {
    const { key, name, hsn, schedule, baseUnit } = proposal;
    if (!Object.hasOwn(SCHEDULE_META, schedule)) throw new Error(`No schedule chosen for ${name}.`);
    const needsPrescription = proposal.prescription || PRESCRIPTION_SCHEDULES.includes(schedule);
    const product = [name, hsn, schedule, needsPrescription ? 'yes' : 'no', baseUnit];
    return proposal.packs.map((pack) => ({
      key,
      line: pack.line,
      fields: [...product, pack.name, pack.units],
    }));
  });
  const { csv, lines } = buildCsv(packs, COLUMNS, MAPPING);
  return { csv, lines, keys: Object.fromEntries(packs.map(({ key }, index) => [index + 2, key])) };
}
