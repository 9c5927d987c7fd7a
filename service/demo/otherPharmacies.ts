/*
 * Gives the operator something to look at: a second pharmacy that is blocked, and a number of AI
 * calls counted for the demo pharmacy. The block is stored under the id that `createPharmacy`
 * returns, so the pharmacy has to be created first.
 */
import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import { countAiCall } from '../platform/pharmacy';
import { createPharmacy } from '../setup/createPharmacy';

const DAY_MS = 24 * 60 * 60_000;

/**
 * Each entry is one call, that many days ago.
 */
const PHOTOS_READ = [38, 31, 12, 9, 4, 2, 1];

/** What the operator sees beside the demo pharmacy: one that is blocked, and what the models were asked. */
export function demoOtherPharmacies({ state, password, past, now }: Demo): void {
  const { organizationId } = createPharmacy(state, now - 210 * DAY_MS, {
    organization: {
      id: 'sanjeevani',
      legalName: 'Sanjeevani Drug House LLP',
      tradeName: 'Sanjeevani Medicals',
      pan: 'ADQFS2764K',
      phone: '9000000090',
      email: 'accounts@sanjeevani.example',
    },
    branch: { id: 'satara', code: 'STR', name: 'Satara', stateCode: '27' },
    owner: {
      id: 'madhavi',
      username: 'madhavi',
      displayName: 'Madhavi Thorat',
      password,
      lastLoginAt: new Date(now - 19 * DAY_MS).toISOString(),
    },
  });
  // The block falls 18 days back, one day after the owner's last login, so the two dates agree.
  state.blocks.put({
    id: organizationId,
    message: 'Contact Tarvelo to activate it again.',
    blockedAt: new Date(now - 18 * DAY_MS).toISOString(),
  });

  for (const daysAgo of PHOTOS_READ) countAiCall(past(daysAgo), PHARMACY, 'prescription.image');
  for (const daysAgo of [40, 6, 1]) countAiCall(past(daysAgo), PHARMACY, 'purchasing.invoice_photo');
}
