import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** A pharmacy in which nobody can sign in until the operator lifts the block; its records stay as they are. */
export interface Block {
  /** The pharmacy's id. */
  id: string;
  /** The operator's own words, for those who try to sign in. */
  message: string;
  blockedAt: string;
}

export function checkNotBlocked({ blocks }: State, organizationId: string): void {
  const block = blocks.get(organizationId);
  if (block) refuse('auth.pharmacy_blocked', { values: { message: block.message }, status: 403 });
}
