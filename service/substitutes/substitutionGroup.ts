/*
 * Keeps groups of products that may replace one another, and their approval. A group starts
 * unapproved, is approved by `approveGroup`, and loses the approval in `saveGroup` when a change
 * calls for it. Creating, saving and approving all end in `keep`, which stores the group and turns
 * it into an answer. The record holds product ids only; names, compositions and warnings are
 * looked up for each answer, so they follow the products.
 */
import { randomUUID } from 'node:crypto';

import {
  changeNeedsApproval,
  inListOrder,
  isFoundBy,
  MAX_MEMBERS,
  MAX_NAME_LENGTH,
  MAX_NOTES_LENGTH,
  MIN_MEMBERS,
  warningsOf,
  type GroupSummary,
  type SubstitutionGroup as GroupAnswer,
} from '@/features/substitutes/groups/substitutionGroup';
import { toIstText } from '@/format/dates';
import { optional } from '@/format/typed';

import { compositionText } from './composition';
import { NOT_APPROVED } from './groupApproval';
import type { Product } from '../catalog/product';
import { ownRecord, ownRecords } from '../records/records';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { checkLength } from '../server/checkTexts';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Products that may replace one another, once a pharmacist has approved it. */
export interface SubstitutionGroup extends Omit<GroupAnswer, 'warnings' | 'members'> {
  organizationId: string;
  /**
   * The ids in the order given, without duplicates and within the limits that `checkGroup` sets.
   */
  productIds: string[];
}

export type GivenGroup = Pick<SubstitutionGroup, 'name' | 'notes' | 'productIds' | 'isActive'>;

/** The groups that a search and a filter find; those out of use only if they are asked for. */
export function listGroups(
  state: State,
  owner: Pick<Product, 'organizationId'>,
  { search = '', status, includeInactive }: { search?: string; status?: string; includeInactive?: string },
): SubstitutionGroup[] {
  return ownRecords(state.substitutionGroups, owner)
    .filter(({ isActive }) => isActive || includeInactive === 'true')
    .filter((group) => !status || group.status === status)
    .filter((group) => isFoundBy(group, search))
    .sort(inListOrder);
}

/**
 * Shared by creating and saving. The owner is a user in the first case and the stored group in the
 * second, as only the organization is needed.
 */
function checkGroup(state: State, owner: Pick<Product, 'organizationId'>, given: GivenGroup) {
  const { productIds = [] } = given;
  const name = checkName(given.name, 'substitution_group', MAX_NAME_LENGTH);
  const notes = optional(given.notes);
  checkLength('notes', notes, MAX_NOTES_LENGTH);
  const count = productIds.length;
  // A set drops repeated ids: two equal ids give a count of 2 but a size of 1, which is refused.
  if (count < MIN_MEMBERS || count > MAX_MEMBERS || new Set(productIds).size < count) {
    const sentence = fieldMessage('choose2To50DifferentProducts');
    refuse('validation_failed', { errors: { productIds: [sentence] } });
  }
  // An id from another organization is answered like one that doesn't exist.
  for (const id of productIds) if (!ownRecord(state.products, owner, id)) refuse('product.not_found');
  return { name, notes, productIds };
}

export function createGroup(
  state: State,
  owner: Pick<Product, 'organizationId'>,
  given: GivenGroup,
): GroupAnswer {
  return keep(state, {
    id: randomUUID(),
    organizationId: owner.organizationId,
    version: 1,
    ...checkGroup(state, owner, given),
    ...NOT_APPROVED,
    isActive: true,
  });
}

/** Keeps a group as a form wants it. An approved group may have to be approved again. */
export function saveGroup(state: State, group: SubstitutionGroup, given: GivenGroup): GroupAnswer {
  // The version is settled first, so an outdated form meets the conflict before any complaint
  // about its fields.
  const version = nextVersion(group, given);
  const checked = checkGroup(state, group, given);
  const { isActive } = given;
  // Brings the stored ids into the shape that `changeNeedsApproval` takes for the group before the
  // change.
  const members = group.productIds.map((productId) => ({ productId }));
  const isNew = changeNeedsApproval({ isActive: group.isActive, members }, { ...checked, isActive });
  // Spreading false adds nothing, so the old approval stays. Otherwise `NOT_APPROVED` has to come
  // after `group` to overwrite it.
  return keep(state, { ...group, ...checked, ...(isNew && NOT_APPROVED), isActive, version });
}

export function approveGroup(
  { state, now }: Pick<Service, 'state' | 'now'>,
  group: SubstitutionGroup,
  read: { version: number },
  approvedByName: string,
): GroupAnswer {
  // These checks come before the version, so approving twice says that the group is already
  // approved and not that it has changed.
  if (!group.isActive) refuse('substitution_group.inactive');
  if (group.status === 'Approved') refuse('substitution_group.already_approved');
  // `read` carries the version the pharmacist saw. If members were changed meanwhile, the approval
  // is refused and doesn't cover products nobody looked at.
  const version = nextVersion(group, read);
  const approvedAt = toIstText(now());
  return keep(state, { ...group, status: 'Approved', approvedAt, approvedByName, version });
}

function keep(state: State, group: SubstitutionGroup): GroupAnswer {
  return groupAnswer(state, state.substitutionGroups.put(group));
}

/** The group as the list shows it. */
export function groupSummary({
  id,
  name,
  status,
  isActive,
  approvedAt,
  productIds,
}: SubstitutionGroup): GroupSummary {
  // Counts the stored ids without looking up the products, which keeps a long list cheap.
  return { id, name, status, isActive, approvedAt, members: productIds.length };
}

export function groupAnswer(state: State, { productIds, ...group }: SubstitutionGroup): GroupAnswer {
  // An id without a product becomes an empty array and vanishes, so the answer can have fewer
  // members than the group has ids.
  const products = productIds.flatMap((id) => state.products.get(id) ?? []);
  return {
    ...group,
    warnings: warningsOf(
      products.map((product) => ({
        ...product,
        contents: state.compositions.get(product.id)?.contents ?? null,
      })),
    ),
    members: products.map((product) => {
      // `composition` is the text of the label; `structuredComposition` below is what was
      // confirmed, and null if nothing was.
      const { id, name, composition, dosageForm, schedule, requiresPrescription, isActive } = product;
      const confirmed = state.compositions.get(id);
      return {
        productId: id,
        name,
        composition,
        structuredComposition: confirmed ? compositionText(state, confirmed) : null,
        dosageForm,
        releaseType: confirmed?.releaseType ?? null,
        schedule,
        requiresPrescription,
        isActive,
      };
    }),
  };
}
