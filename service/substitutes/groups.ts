/*
 * Lists, shows, adds, changes and approves groups of products that may stand in for one another. A
 * group starts out pending, becomes approved through the approve handler, and falls back to
 * pending when a change touches what was approved. checkGroup vets the content before a group is
 * added or changed. Members are stored as ids; their details and the warnings are worked out anew
 * for each full answer, so they follow later changes to products and compositions.
 */
import { randomUUID } from 'node:crypto';

import {
  changeNeedsApproval,
  type GroupSummary,
  type GroupWarning,
  type SubstitutionGroup as GroupAnswer,
} from '@/features/substitutes/groups/substitutionGroup';
import { toIstText } from '@/format/dates';
import { optional } from '@/format/typed';

import { compositionText } from './composition';
import type { Product } from '../catalog/product';
import { ownRecord, ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Products that may replace one another, once a pharmacist has approved it. */
export interface SubstitutionGroup extends Omit<GroupAnswer, 'warnings' | 'members'> {
  organizationId: string;
  productIds: string[];
}

type Given = Pick<SubstitutionGroup, 'name' | 'notes' | 'productIds' | 'isActive'>;

const MAX_NAME_LENGTH = 120;
const MAX_NOTES_LENGTH = 500;
/**
 * The text key choose2To50DifferentProducts names both limits, so it has to change along with
 * them.
 */
const MIN_MEMBERS = 2;
const MAX_MEMBERS = 50;

/**
 * Spread over a group, it clears the approver and the time along with the status, so that a
 * pending group doesn't carry an old approval.
 */
const NOT_APPROVED = { status: 'Pending', approvedAt: null, approvedByName: null } as const;

export function substitutionGroupRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const groups = byId(state.substitutionGroups, 'substitution_group.not_found');

  get('/catalog/substitution-groups', 'catalog.view', ({ user, query }) => {
    // Without a search the term is empty, and every name includes the empty text, so nothing is
    // filtered out.
    const term = (query.search ?? '').trim().toLowerCase();
    const found = ownRecords(state.substitutionGroups, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .filter(({ status }) => !query.status || status === query.status)
      .filter(({ name }) => name.toLowerCase().includes(term))
      // Who asks for those out of use looks for them.
      .sort((a, b) => Number(a.isActive) - Number(b.isActive) || a.name.localeCompare(b.name));
    return pageOf(found, query, summary);
  });

  get('/catalog/substitution-groups/:id', 'catalog.view', groups, (group) => groupAnswer(state, group));

  post('/catalog/substitution-groups', 'catalog.substitutes.manage', ({ user, body }) => {
    // checkGroup hands back just the name, notes and product ids, so an id or status in the body
    // doesn't reach the record. It runs before put is called, so a refused group leaves nothing
    // behind.
    const added = state.substitutionGroups.put({
      id: randomUUID(),
      organizationId: user.organizationId,
      version: 1,
      ...checkGroup(state, user, body as Given),
      ...NOT_APPROVED,
      isActive: true,
    });
    return groupAnswer(state, added);
  });

  put('/catalog/substitution-groups/:id', 'catalog.substitutes.manage', groups, (group, { body }) => {
    const version = nextVersion(group, body);
    const given = checkGroup(state, group, body as Given);
    const { isActive } = body as Given;
    // Brings the stored group into the shape with member objects that the comparison takes for the
    // old state; the given one keeps its plain ids.
    const members = group.productIds.map((productId) => ({ productId }));
    const isNew = changeNeedsApproval({ isActive: group.isActive, members }, { ...given, isActive });
    // The order of the spreads matters: the given fields replace the stored ones, then
    // NOT_APPROVED overrides the approval. When isNew is false, spreading it adds nothing and the
    // approval stays.
    const changed = { ...group, ...given, ...(isNew && NOT_APPROVED), isActive, version };
    return groupAnswer(state, state.substitutionGroups.put(changed));
  });

  post(
    '/catalog/substitution-groups/:id/approve',
    'catalog.substitutes.manage',
    groups,
    (group, { user, body }) => {
      if (!group.isActive) refuse('substitution_group.inactive');
      // Approving twice is refused, so the name and time of the first approval aren't overwritten.
      if (group.status === 'Approved') refuse('substitution_group.already_approved');
      const version = nextVersion(group, body);
      const approval = { approvedAt: toIstText(now()), approvedByName: user.displayName };
      return groupAnswer(
        state,
        state.substitutionGroups.put({ ...group, status: 'Approved', ...approval, version }),
      );
    },
  );
}

/** The groups in use that hold a product, approved or not. */
export function groupsWith({ substitutionGroups }: State, product: Product): SubstitutionGroup[] {
  const { organizationId, id } = product;
  return substitutionGroups
    .where({ organizationId, isActive: true })
    .filter(({ productIds }) => productIds.includes(id));
}

/**
 * The owner is the user when a group is added and the stored group when it is changed; only the
 * organization is needed of either.
 */
function checkGroup(state: State, owner: Pick<Product, 'organizationId'>, given: Given) {
  // A list that was left out counts as no members and is refused below for being too short.
  const { productIds = [] } = given;
  const name = checkName(given.name, 'substitution_group', MAX_NAME_LENGTH);
  const notes = optional(given.notes);
  const invalid = (field: keyof Given, sentence: string) =>
    refuse('validation_failed', { errors: { [field]: [sentence] } });
  if (notes && notes.length > MAX_NOTES_LENGTH) {
    invalid('notes', fieldMessage('maximumLength', { propertyName: 'Notes', maxLength: MAX_NOTES_LENGTH }));
  }
  const count = productIds.length;
  // Both limits are allowed themselves. A repeated id shrinks the set: three ids with one repeated
  // give 2 < 3.
  if (count < MIN_MEMBERS || count > MAX_MEMBERS || new Set(productIds).size < count) {
    invalid('productIds', fieldMessage('choose2To50DifferentProducts'));
  }
  // One product that isn't found refuses the whole group. Checked after the count, so at most 50
  // are looked up.
  for (const id of productIds) if (!ownRecord(state.products, owner, id)) refuse('product.not_found');
  return { name, notes, productIds };
}

/**
 * The list gives the number of stored ids, so an id whose product can't be found still counts
 * here, whereas groupAnswer leaves it out.
 */
function summary({ id, name, status, isActive, approvedAt, productIds }: SubstitutionGroup): GroupSummary {
  return { id, name, status, isActive, approvedAt, members: productIds.length };
}

function groupAnswer(state: State, { productIds, ...group }: SubstitutionGroup): GroupAnswer {
  // Members keep the order of the stored ids.
  const products = productIds.flatMap((id) => state.products.get(id) ?? []);
  return {
    ...group,
    warnings: warningsOf(state, products),
    members: products.map((product) => {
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

/** What a pharmacist has to think about before approving. */
function warningsOf({ compositions }: State, products: Product[]): GroupWarning[] {
  // One value or none doesn't differ, so an empty list raises no warning.
  const differ = (values: unknown[]) => new Set(values).size > 1;
  // Products without a confirmed composition are left out, not treated as different;
  // CompositionMissing reports them instead, as with 2 confirmed of 3 members. The dosage form is
  // part of the text, so equal contents in two forms do differ.
  const confirmed = products.flatMap((product) => {
    const composition = compositions.get(product.id);
    return composition ? [`${product.dosageForm}\n${composition.contents}`] : [];
  });
  // The record type demands an entry for each kind of warning, so a newly added kind doesn't
  // compile until it is decided here. Two products of one schedule still count as differing if
  // only one requires a prescription.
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
  // The keys come in the order written above, which is thus the order of the warnings in the
  // answer.
  return (Object.keys(found) as GroupWarning[]).filter((warning) => found[warning]);
}
