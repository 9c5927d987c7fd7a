import type { ApiClient } from '@/api/createApiClient';
import type { StatusTone } from '@/components/display/statusTone';
import type { BaseUnit } from '@/features/catalog/products/baseUnits';
import type { Schedule } from '@/features/catalog/products/schedules';
import type { Rupees } from '@/format/money';
import type { Translate } from '@/i18n/translate';

/** The substitutes of a product at a branch. A person chooses; nothing is replaced by itself. */
export interface SubstituteLookup {
  productName: string;
  schedule: Schedule;
  /** The server's own words, to be shown as they are. */
  notice: string | null;
  /** Any substitution needs a pharmacist's review. */
  reviewRequired: boolean;
  /** "Matched" when the confirmed composition was compared, "NotStructured" when there is none. */
  compositionStatus: string;
  compositionMessage: string | null;
  candidates?: SubstituteCandidate[] | null;
  /** How many products were left out, and why. */
  excluded?: ExcludedCounts | null;
  approvedGroups?: number;
  groupsAwaitingApproval?: number;
}

export interface ExcludedCounts {
  outOfStock: number;
  lessStrictSchedule: number;
  inactive: number;
}

export interface SubstituteCandidate {
  productId: string;
  name: string;
  manufacturerName: string | null;
  composition: string | null;
  /** In base units. */
  sellableUnits: number;
  baseUnit: BaseUnit;
  /** Rupees for one pack of `packName`, over all its stock. */
  mrpPerPackLow: Rupees | null;
  mrpPerPackHigh: Rupees | null;
  packName: string | null;
  /** YYYY-MM-DD */
  nearestExpiry: string | null;
  /** "ScheduleX", "ScheduleH1", "PrescriptionRequired". */
  flags: string[];
  reviewRequired: boolean;
  /** Why it is offered: "ExactComposition", "ApprovedGroup". */
  sources: string[];
  /** The approved groups that hold both products. */
  groups: { id: string; name: string }[];
}

/** A small fact about a candidate. */
interface CandidateChip {
  key: string;
  label: string;
  tone?: StatusTone;
  icon?: string;
}

export function fetchSubstitutes(
  api: ApiClient,
  productId: string,
  branchId: string,
): Promise<SubstituteLookup> {
  return api.get(`/api/v1/catalog/products/${productId}/substitutes?branchId=${branchId}`);
}

/** The warnings for the sale of a substitute, the strictest first. */
export function flagChips(
  t: Translate,
  { flags, reviewRequired }: Pick<SubstituteCandidate, 'flags' | 'reviewRequired'>,
): CandidateChip[] {
  const chips: CandidateChip[] = [
    { key: 'ScheduleX', label: 'Schedule X', tone: 'error' },
    { key: 'ScheduleH1', label: 'Schedule H1', tone: 'warning' },
    { key: 'PrescriptionRequired', label: t('substitutes.data.prescription'), tone: 'info' },
    {
      key: 'review',
      label: t('substitutes.data.manualReview'),
      tone: 'warning',
      icon: 'account-check-outline',
    },
  ];
  const marks = reviewRequired ? [...flags, 'review'] : flags;
  return chips.filter(({ key }) => marks.includes(key));
}

/** The reasons why a substitute is offered. */
export function sourceChips(
  t: Translate,
  { sources, groups }: Pick<SubstituteCandidate, 'sources' | 'groups'>,
): CandidateChip[] {
  const approved = { icon: 'account-check-outline' };
  const named = groups.map(({ id, name }) => ({
    ...approved,
    key: `group-${id}`,
    label: t('substitutes.data.groupChip', { name }),
  }));
  const chips: Record<string, CandidateChip[] | undefined> = {
    ExactComposition: [
      { key: 'ExactComposition', label: t('substitutes.data.sameComposition'), icon: 'flask-outline' },
    ],
    ApprovedGroup:
      named.length > 0
        ? named
        : [{ ...approved, key: 'ApprovedGroup', label: t('substitutes.data.approvedGroup') }],
  };
  return sources.flatMap((source) => chips[source] ?? []);
}
