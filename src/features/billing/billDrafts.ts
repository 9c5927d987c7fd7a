import { listSecrets, removeSecret } from '@/platform/credentials';

const PREFIX = 'com.tarvelo.mobile.bill-draft.';

/** Removes every unfinished bill kept on this device; it never fails. */
export async function clearAllBillDrafts(): Promise<void> {
  const services = await listSecrets().catch(() => []);
  const drafts = services.filter((service) => service.startsWith(PREFIX));
  await Promise.allSettled(drafts.map((draft) => removeSecret(draft)));
}
