export type BaseUnit =
  'Tablet' | 'Capsule' | 'Piece' | 'Bottle' | 'Tube' | 'Vial' | 'Ampoule' | 'Sachet' | 'Millilitre' | 'Gram';

export type DosageForm =
  | 'Tablet'
  | 'Capsule'
  | 'Syrup'
  | 'Suspension'
  | 'Solution'
  | 'Injection'
  | 'Ointment'
  | 'Cream'
  | 'Gel'
  | 'Drops'
  | 'Inhaler'
  | 'Powder'
  | 'Spray'
  | 'Device'
  | 'Other';

export type Schedule = 'NotScheduled' | 'ScheduleG' | 'ScheduleH' | 'ScheduleH1' | 'ScheduleX';

export interface ProductPack {
  id: string;
  name: string;
  /** Base units in one pack. */
  unitsPerPack: number;
  isDefault: boolean;
  isActive: boolean;
}

export interface ProductBarcode {
  id: string;
  code: string;
  kind: 'Gtin' | 'Internal';
  packName: string;
  isActive: boolean;
}

export interface Product {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  genericName: string | null;
  /** As printed on the pack: products of one composition can stand in for each other. */
  composition: string | null;
  dosageForm: DosageForm | null;
  manufacturerId: string | null;
  manufacturerName: string | null;
  /** Without it the product can't be billed. */
  hsnCode: string | null;
  schedule: Schedule;
  requiresPrescription: boolean;
  isNarcotic: boolean;
  pharmacistConfirmationRequired: boolean;
  allowLooseSale: boolean;
  storage: 'Ambient' | 'Refrigerated' | 'Frozen' | null;
  notes: string | null;
  shelfCode: string | null;
  defaultDiscountPercent: number | null;
  baseUnit: BaseUnit;
  isActive: boolean;
  source: 'Import' | 'Manual';
  packs: ProductPack[];
  barcodes: ProductBarcode[];
}

const SCHEDULE_NAMES: Record<Schedule, string> = {
  NotScheduled: 'Not scheduled',
  ScheduleG: 'Schedule G',
  ScheduleH: 'Schedule H',
  ScheduleH1: 'Schedule H1',
  ScheduleX: 'Schedule X',
};

const PHARMACIST_SCHEDULES: Schedule[] = ['ScheduleH', 'ScheduleH1', 'ScheduleX'];

const REGISTERED_SCHEDULES: Schedule[] = ['ScheduleH1', 'ScheduleX'];

export function scheduleName({ schedule }: Product): string {
  return SCHEDULE_NAMES[schedule];
}

/** When the name was read or heard by a machine, a pharmacist has to look at the medicine. */
export function needsPharmacist({ schedule, pharmacistConfirmationRequired }: Product): boolean {
  return pharmacistConfirmationRequired || PHARMACIST_SCHEDULES.includes(schedule);
}

/** The sale goes into a register that names the prescriber by registration number. */
export function needsRegistration({ schedule, isNarcotic }: Product): boolean {
  return isNarcotic || REGISTERED_SCHEDULES.includes(schedule);
}

export function defaultPackOf({ packs }: Product): ProductPack | undefined {
  const active = packs.filter(({ isActive }) => isActive);
  return active.find(({ isDefault }) => isDefault) ?? active[0];
}

const UNIT_WORDS: Record<BaseUnit, [one: string, many: string]> = {
  Tablet: ['tablet', 'tablets'],
  Capsule: ['capsule', 'capsules'],
  Piece: ['piece', 'pieces'],
  Bottle: ['bottle', 'bottles'],
  Tube: ['tube', 'tubes'],
  Vial: ['vial', 'vials'],
  Ampoule: ['ampoule', 'ampoules'],
  Sachet: ['sachet', 'sachets'],
  Millilitre: ['ml', 'ml'],
  Gram: ['g', 'g'],
};

export function unitWord({ baseUnit }: Product, count = 1): string {
  const [one, many] = UNIT_WORDS[baseUnit];
  return count === 1 ? one : many;
}
