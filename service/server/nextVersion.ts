import { refuse } from './refuse';

/** The version that an edit gives a record; refused when somebody else has changed it since it was read. */
export function nextVersion(record: { version: number }, body: unknown): number {
  const { version } = body as { version?: unknown };
  return version === record.version ? record.version + 1 : refuse('concurrency_conflict');
}
