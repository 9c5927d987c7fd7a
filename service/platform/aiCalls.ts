import { todayIst } from '@/format/dates';

import type { Service } from '../server/service';

/** How often a pharmacy asked a model for one thing in one month. */
export interface AiCalls {
  id: string;
  organizationId: string;
  feature: AiFeature;
  /** "2027-01", in India. */
  month: string;
  calls: number;
}

/** What a model answers. Plain text recognition needs none, and isn't counted. */
export type AiFeature = 'assistant' | 'prescription.image' | 'purchasing.invoice_photo';

/** Counts a request for the operator, who pays for the models. */
export function countAiCall({ state, now }: Service, organizationId: string, feature: AiFeature): void {
  const month = todayIst(now()).slice(0, 7);
  const id = `${organizationId} ${month} ${feature}`;
  const { calls } = state.aiCalls.get(id) ?? { calls: 0 };
  state.aiCalls.put({ id, organizationId, feature, month, calls: calls + 1 });
}
