import type { PrescriptionSettings, PrescriptionSwitches } from '@/features/setup/ai/prescriptionSettings';

import type { Branch } from './branch';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';

/** What a branch allows an AI provider to read. */
export interface PrescriptionRule extends PrescriptionSwitches {
  /** The branch's id. */
  id: string;
  version: number;
  /** Whether the service has an AI provider for the branch at all. */
  providerConfigured: boolean;
}

/** The name of the reader that stands in for an AI provider: it reads what was put into `readings`. */
export const AI_STAND_IN = 'Demo reader';

/** Of a new branch: no prescription goes to an AI provider before somebody has allowed it. */
const NOTHING_ALLOWED: PrescriptionSwitches = { textAiEnabled: false, imageAiEnabled: false };

export function prescriptionRuleOf({ prescriptionRules }: State, { id }: Branch): PrescriptionRule {
  return prescriptionRules.get(id) ?? { id, version: 1, providerConfigured: true, ...NOTHING_ALLOWED };
}

export function changePrescriptionRule(state: State, branch: Branch, body: unknown): PrescriptionRule {
  const rule = prescriptionRuleOf(state, branch);
  const version = nextVersion(rule, body);
  const { textAiEnabled, imageAiEnabled } = body as Record<string, unknown>;
  return state.prescriptionRules.put({
    ...rule,
    version,
    textAiEnabled: textAiEnabled === true,
    imageAiEnabled: imageAiEnabled === true,
  });
}

export function prescriptionSettings({ id: branchId, ...rule }: PrescriptionRule): PrescriptionSettings {
  return {
    branchId,
    provider: rule.providerConfigured ? AI_STAND_IN : null,
    providerReadsImages: rule.providerConfigured,
    ...rule,
  };
}
