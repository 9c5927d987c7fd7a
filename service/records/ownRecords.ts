import type { Records } from './records';

interface Owned {
  id: string;
  organizationId: string;
}

interface Owner {
  organizationId: string;
}

/** The records of the user's own pharmacy. */
export function ownRecords<Row extends Owned>(records: Records<Row>, user: Owner): Row[] {
  return records.where({ organizationId: user.organizationId } as Partial<Row>);
}

/** One record, unless it belongs to another pharmacy. */
export function ownRecord<Row extends Owned>(
  records: Records<Row>,
  user: Owner,
  id: string,
): Row | undefined {
  const record = records.get(id);
  return record?.organizationId === user.organizationId ? record : undefined;
}
