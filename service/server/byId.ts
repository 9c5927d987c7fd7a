import { branchToActIn, type Access, type Caller } from './access';
import { refuse, type ErrorCode } from './refuse';
import type { Service } from './service';
import type { Records } from '../records/records';
import type { Branch } from '../setup/branch';
import { permissionsAt } from '../staff/rights';

interface Kept {
  id: string;
  organizationId?: string;
  branchId?: string | null;
}

/** How a route finds the record that its path names with ":id". */
export interface ById<Row extends Kept> {
  records: Records<Row>;
  notFound: ErrorCode;
  branchIdsOf: (record: Row) => (string | null | undefined)[];
  /** The field of the body that names the record, where the path doesn't. */
  field?: string;
  /** Whoever has no rights in the record's branch doesn't even learn that the record is there. */
  isConfidential?: boolean;
}

/**
 * For routes with ":id": gives them the record, unless it belongs to another pharmacy. The caller's rights are
 * judged in the record's own branch, whatever is selected in the app. `branchIdsOf` names the branch where it
 * isn't `branchId`; of several, any will do.
 */
export function byId<Row extends Kept>(
  records: Records<Row>,
  notFound: ErrorCode,
  branchIdsOf: ById<Row>['branchIdsOf'] = ({ branchId }) => [branchId],
): ById<Row> {
  return { records, notFound, branchIdsOf };
}

/** Lets a route find its record by a field of the request's body, in place of ":id". */
export function inBody<Row extends Kept>(field: string, found: ById<Row>): ById<Row> {
  return { ...found, field };
}

/** The record that a request is about, with the branch in which the caller may change it. */
export function findById<Row extends Kept>(
  service: Service,
  { user, named, selected }: Caller,
  who: Access,
  { records, notFound, branchIdsOf, isConfidential }: ById<Row>,
  id: string,
): { record: Row; branch: Branch | undefined } {
  const record = records.get(id) ?? refuse(notFound);
  const own = branchIdsOf(record).flatMap((branchId) => service.state.branches.get(branchId ?? '') ?? []);
  const { organizationId = own[0]?.organizationId } = record;
  if (organizationId !== user.organizationId) refuse(notFound);
  const worksAt = (branch: Branch) => permissionsAt(service.state, user, branch.id).length > 0;
  if (isConfidential && !own.some(worksAt)) refuse(notFound);

  return { record, branch: branchToActIn(service, { user, named }, who, own.length > 0 ? own : [selected]) };
}
