import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import type { Manufacturer as ManufacturerAnswer } from '@/features/catalog/products/manufacturer';
import type {
  Product as ProductAnswer,
  ProductBarcode as BarcodeAnswer,
  ProductPack,
} from '@/features/catalog/products/product';
import type { Schedule } from '@/features/catalog/products/schedules';

export interface Product extends Omit<ProductAnswer, 'hsnDescription' | 'incomplete' | 'barcodes'> {
  organizationId: string;
  barcodes: ProductBarcode[];
}

/** It keeps to its pack, whatever that is called later. */
export interface ProductBarcode extends Omit<BarcodeAnswer, 'packName'> {
  packId: string;
}

const SCHEDULE_NAMES: Record<Schedule, string> = {
  NotScheduled: 'Not scheduled',
  ScheduleG: 'Schedule G',
  ScheduleH: 'Schedule H',
  ScheduleH1: 'Schedule H1',
  ScheduleX: 'Schedule X',
};

export interface Manufacturer extends ManufacturerAnswer {
  organizationId: string;
}

export function scheduleName({ schedule }: Product): string {
  return SCHEDULE_NAMES[schedule];
}

export function defaultPackOf({ packs }: Product): ProductPack | undefined {
  const active = packs.filter(({ isActive }) => isActive);
  return active.find(({ isDefault }) => isDefault) ?? active[0];
}

/** How many base units one of its packs holds. */
export function unitsIn({ packs }: Pick<Product, 'packs'>, packId: string): number {
  return packs.find(({ id }) => id === packId)?.unitsPerPack ?? 1;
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
