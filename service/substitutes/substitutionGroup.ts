import {
  MAX_MEMBERS,
  MAX_NAME_LENGTH,
  MAX_NOTES_LENGTH,
  MIN_MEMBERS,
  type GroupWarning,
  type SubstitutionGroup as GroupAnswer,
} from '@/features/substitutes/groups/substitutionGroup';
import { toIstText } from '@/format/dates';
import { optional } from '@/format/typed';

import type { Product } from '../catalog/product';
import { ownRecord } from '../records/ownRecords';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { fieldMessage, refuse } from '../server/refuse';

/** Products that may replace one another, once a pharmacist has approved it. */
export interface SubstitutionGroup extends Omit<GroupAnswer, 'warnings' | 'members'> {
  organizationId: string;
  productIds: string[];
}

export type GivenGroup = Pick<SubstitutionGroup, 'name' | 'notes' | 'productIds' | 'isActive'>;

export const NOT_APPROVED = { status: 'Pending', approvedAt: null, approvedByName: null } as const;

/** The groups in use that hold a product, approved or not. */
export function groupsWith({ substitutionGroups }: State, product: Product): SubstitutionGroup[] {
  const { organizationId, id } = product;
  return substitutionGroups
    .where({ organizationId, isActive: true })
    .filter(({ productIds }) => productIds.includes(id));
}

export function checkGroup(state: State, owner: Pick<Product, 'organizationId'>, given: GivenGroup) {
  const { productIds = [] } = given;
  const name = checkName(given.name, 'substitution_group', MAX_NAME_LENGTH);
  const notes = optional(given.notes);
  const invalid = (field: keyof GivenGroup, sentence: string) =>
    refuse('validation_failed', { errors: { [field]: [sentence] } });
  if (notes && notes.length > MAX_NOTES_LENGTH) {
    invalid('notes', fieldMessage('maximumLength', { propertyName: 'Notes', maxLength: MAX_NOTES_LENGTH }));
  }
  const count = productIds.length;
  if (count < MIN_MEMBERS || count > MAX_MEMBERS || new Set(productIds).size < count) {
    invalid('productIds', fieldMessage('choose2To50DifferentProducts'));
  }
  for (const id of productIds) if (!ownRecord(state.products, owner, id)) refuse('product.not_found');
  return { name, notes, productIds };
}

export function approve(group: SubstitutionGroup, approvedByName: string, now: number): SubstitutionGroup {
  if (!group.isActive) refuse('substitution_group.inactive');
  if (group.status === 'Approved') refuse('substitution_group.already_approved');
  return { ...group, status: 'Approved', approvedAt: toIstText(now), approvedByName };
}

/** What a pharmacist has to think about before approving. */
export function warningsOf({ compositions }: State, products: Product[]): GroupWarning[] {
  const differ = (values: unknown[]) => new Set(values).size > 1;
  const confirmed = products.flatMap((product) => {
    const composition = compositions.get(product.id);
    return composition ? [`${product.dosageForm}\n${composition.contents}`] : [];
  });
  const found: Record<GroupWarning, boolean> = {
    ScheduleH1OrX: products.some(({ schedule }) => schedule === 'ScheduleH1' || schedule === 'ScheduleX'),
    SchedulesDiffer: differ(
      products.map(({ schedule, requiresPrescription }) => `${schedule} ${requiresPrescription}`),
    ),
    DosageFormsDiffer: differ(products.map(({ dosageForm }) => dosageForm)),
    CompositionsDiffer: differ(confirmed),
    CompositionMissing: confirmed.length < products.length,
    InactiveMember: products.some(({ isActive }) => !isActive),
  };
  return (Object.keys(found) as GroupWarning[]).filter((warning) => found[warning]);
}
