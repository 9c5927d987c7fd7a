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

const SENTENCE = "Your pharmacy's access has been blocked by the Tarvelo admin.";

export function checkNotBlocked({ blocks }: State, organizationId: string): void {
  const block = blocks.get(organizationId);
  if (!block) return;
  refuse('auth.forbidden', {
    detail: `${SENTENCE} ${block.message}`,
    status: 403,
    // The app has no text for this code: in every language it shows the operator's own words.
    extra: { code: 'auth.pharmacy_blocked' },
  });
}
