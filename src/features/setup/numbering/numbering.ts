import type { ApiClient } from '@/api/createApiClient';

import { STANDARD_TYPES, type DocumentType } from './documentTypes';
import type { BranchSummary } from '../branches/branch';

/** How one branch numbers one kind of document. */
export interface Numbering {
  id: string;
  branchId: string;
  branchCode: string;
  documentType: DocumentType;
  /** With {BRANCH}, {FY} or {FYSHORT} in it; the running number follows. */
  prefixTemplate: string;
  /** Digits of the running number. */
  padWidth: number;
  /** False once it is retired; then it issues no more numbers. */
  isActive: boolean;
  nextNumberThisYear: string;
  issuedThisYear: number;
}

export function fetchNumbering(api: ApiClient): Promise<Numbering[]> {
  return api.get('/api/v1/document-numbering');
}

export type NumberingInput = Pick<Numbering, 'branchId' | 'documentType' | 'prefixTemplate' | 'padWidth'>;

export function addNumbering(
  api: ApiClient,
  numbering: NumberingInput,
  idempotencyKey: string,
): Promise<Numbering> {
  return api.post('/api/v1/document-numbering', numbering, { idempotencyKey });
}

/** Numbers every usual document that the branch doesn't number yet, and gives what it added. */
export function addStandardNumbering(
  api: ApiClient,
  branchId: string,
  idempotencyKey: string,
): Promise<Numbering[]> {
  return api.post('/api/v1/document-numbering/standard', { branchId }, { idempotencyKey });
}

export function retireNumbering(api: ApiClient, { id }: Numbering): Promise<Numbering> {
  return api.post(`/api/v1/document-numbering/${id}/retire`);
}

/** The numbering of one branch, and what it still lacks. */
export interface BranchNumbering {
  branchId: string;
  code: string;
  /** Null for a branch that isn't in the list. */
  name: string | null;
  series: Numbering[];
  /** Only a branch where somebody works has to number everything. */
  missing: DocumentType[] | null;
}

/** One entry for each branch, and one for each that only its numbering still tells of. */
export function groupByBranch(
  branches: readonly Pick<BranchSummary, 'id' | 'code' | 'name' | 'isActive'>[],
  series: readonly Numbering[],
): BranchNumbering[] {
  const unlisted = series.filter(({ branchId }) => !branches.some(({ id }) => id === branchId));
  const seriesOf = (branchId: string) =>
    series.filter((one) => one.branchId === branchId).sort((one, other) => placeOf(one) - placeOf(other));
  return [
    ...branches.map(({ id, code, name, isActive }) => ({
      branchId: id,
      code,
      name,
      series: seriesOf(id),
      missing: isActive === false ? null : missingTypes(seriesOf(id)),
    })),
    ...[...new Map(unlisted.map(({ branchId, branchCode }) => [branchId, branchCode]))].map(
      ([branchId, code]) => ({ branchId, code, name: null, series: seriesOf(branchId), missing: null }),
    ),
  ];
}

/** What a retired series numbered has no numbers any more. */
function missingTypes(series: readonly Numbering[]): DocumentType[] {
  return STANDARD_TYPES.filter(
    (type) => !series.some(({ documentType, isActive }) => isActive && documentType === type),
  );
}

function placeOf({ documentType }: Numbering): number {
  const place = STANDARD_TYPES.indexOf(documentType);
  return place < 0 ? STANDARD_TYPES.length : place;
}
