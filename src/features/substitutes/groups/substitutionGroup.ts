import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { StatusMeta } from '@/components/display/StatusChip';
import type { StatusTone } from '@/components/display/statusTone';
import type { PagedResult } from '@/components/lists/pagePaths';
import type { DosageForm } from '@/features/catalog/products/dosageForms';
import type { Schedule } from '@/features/catalog/products/schedules';
import { formatBusinessDate } from '@/format/dates';
import type { Translate } from '@/i18n/translate';

import type { ReleaseType } from '../compositions/composition';

/** Products of the pharmacy that may replace one another once a pharmacist approves it. */
export interface SubstitutionGroup {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  notes: string | null;
  status: 'Pending' | 'Approved';
  isActive: boolean;
  approvedAt: string | null;
  approvedByName: string | null;
  /** What the server found about the members. */
  warnings: string[];
  members: GroupMember[];
}

export interface GroupMember {
  productId: string;
  name: string;
  /** As printed on the pack. */
  composition: string | null;
  /** What a pharmacist confirmed. */
  structuredComposition: string | null;
  dosageForm: DosageForm | null;
  releaseType: ReleaseType | null;
  schedule: Schedule;
  requiresPrescription: boolean;
  isActive: boolean;
}

/** A group in the list of groups. */
export interface GroupSummary extends Pick<
  SubstitutionGroup,
  'id' | 'name' | 'status' | 'isActive' | 'approvedAt'
> {
  /** How many products it holds. */
  members: number;
}

export const MIN_MEMBERS = 2;
export const MAX_MEMBERS = 50;
export const MAX_NAME_LENGTH = 120;
export const MAX_NOTES_LENGTH = 500;

/** Whether a pharmacist can approve a group: it waits for that, and is in use. */
export function mayApprove({ status, isActive }: Pick<SubstitutionGroup, 'status' | 'isActive'>): boolean {
  return status === 'Pending' && isActive;
}

/** Whether saving an approved group sends it back for approval: other members, or a group used again. */
export function changeNeedsApproval(
  group: { isActive: boolean; members: readonly Pick<GroupMember, 'productId'>[] } | null | undefined,
  change: { productIds: readonly string[]; isActive: boolean },
): boolean {
  if (!group) return false;
  const members = new Set(group.members.map(({ productId }) => productId));
  const isSameSet =
    change.productIds.length === members.size && change.productIds.every((id) => members.has(id));
  return !isSameSet || (change.isActive && !group.isActive);
}

/** The tones of the warnings that we know. */
const GROUP_WARNINGS = {
  ScheduleH1OrX: 'warning',
  SchedulesDiffer: 'warning',
  DosageFormsDiffer: 'warning',
  CompositionsDiffer: 'warning',
  CompositionMissing: 'warning',
  InactiveMember: 'neutral',
} as const satisfies Record<string, StatusTone>;

type GroupWarning = keyof typeof GROUP_WARNINGS;

interface Compared extends Pick<
  GroupMember,
  'schedule' | 'requiresPrescription' | 'dosageForm' | 'isActive'
> {
  /** What a pharmacist confirmed, the same text for whatever contains the same. */
  contents: string | null;
}

/** The differences between a group's products that a pharmacist has to think about before approving. */
export function warningsOf(products: readonly Compared[]): GroupWarning[] {
  const differ = (values: unknown[]) => new Set(values).size > 1;
  const confirmed = products.flatMap(({ dosageForm, contents }) =>
    contents === null ? [] : [`${dosageForm}\n${contents}`],
  );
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

/** The server's warnings in words; one that we don't know by its own name. */
export function warningLines(t: Translate, codes: readonly string[] | null | undefined) {
  return (codes ?? []).map((key) => ({
    key,
    text: t(`substitutes.data.warnings.${key as GroupWarning}`, { defaultValue: key }),
    tone: GROUP_WARNINGS[key as GroupWarning] ?? ('warning' as StatusTone),
  }));
}

export function groupStatusChip(
  t: Translate,
  { isActive, status, approvedAt }: Pick<SubstitutionGroup, 'isActive' | 'status' | 'approvedAt'>,
): StatusMeta {
  if (!isActive) return { label: t('substitutes.data.inactive'), tone: 'neutral', icon: 'archive-outline' };
  if (status !== 'Approved')
    return {
      label: t('substitutes.data.awaitingApproval'),
      tone: 'warning',
      icon: 'account-clock-outline',
    };
  const date = formatBusinessDate(approvedAt?.slice(0, 'YYYY-MM-DD'.length));
  const label = date ? t('substitutes.data.approvedOn', { date }) : t('substitutes.data.approved');
  return { label, tone: 'success', icon: 'check-decagram-outline' };
}

export type GroupFilter = 'all' | SubstitutionGroup['status'] | 'inactive';

export const USUAL_FILTER: GroupFilter = 'all';

export function isFoundBy({ name }: Pick<SubstitutionGroup, 'name'>, search: string): boolean {
  return name.toLowerCase().includes(search.trim().toLowerCase());
}

type Listed = Pick<SubstitutionGroup, 'name' | 'isActive'>;

/**
 * Compares two groups for the list. Those out of use come first, since they show only when somebody looks for
 * them.
 */
export function inListOrder(one: Listed, other: Listed): number {
  return Number(one.isActive) - Number(other.isActive) || one.name.localeCompare(other.name);
}

interface GroupFormMember extends Pick<GroupMember, 'productId' | 'name' | 'composition'> {
  /** The product's id. */
  key: string;
}

/** The first values of the group form. */
export function groupFields(group: SubstitutionGroup | null) {
  const members = (group?.members ?? []).map(
    ({ productId, name, composition, structuredComposition }): GroupFormMember => ({
      key: productId,
      productId,
      name,
      composition: structuredComposition || composition,
    }),
  );
  return { name: group?.name ?? '', notes: group?.notes ?? '', members };
}

interface GroupInput extends Pick<SubstitutionGroup, 'name' | 'notes'> {
  productIds: string[];
}

export const GROUPS = '/api/v1/catalog/substitution-groups';

export function fetchGroup(api: ApiClient, id: string): Promise<SubstitutionGroup> {
  return api.get(`${GROUPS}/${id}`);
}

/** How many groups wait for a pharmacist's approval. */
export async function countWaitingGroups(api: ApiClient): Promise<number> {
  const { totalCount } = await api.get<PagedResult<GroupSummary>>(`${GROUPS}?status=Pending&pageSize=1`);
  return totalCount;
}

export function createGroup(
  api: ApiClient,
  input: GroupInput,
  idempotencyKey: string,
): Promise<SubstitutionGroup> {
  return api.post(GROUPS, input, { idempotencyKey });
}

/** Saves a group. Refused when somebody else has changed it since. */
export function saveGroup(
  api: ApiClient,
  { id, version }: Pick<SubstitutionGroup, 'id' | 'version'>,
  changed: GroupInput & Pick<SubstitutionGroup, 'isActive'>,
): Promise<SubstitutionGroup> {
  return api.put(`${GROUPS}/${id}`, { ...changed, version });
}

/** Approves a group; null when somebody else has changed it since, so that it has to be looked at again. */
export async function approveGroup(
  api: ApiClient,
  { id, version }: SubstitutionGroup,
): Promise<SubstitutionGroup | null> {
  try {
    return await api.post<SubstitutionGroup>(`${GROUPS}/${id}/approve`, { version });
  } catch (error) {
    if (error instanceof ApiError && error.code === 'concurrency_conflict') return null;
    throw error;
  }
}
