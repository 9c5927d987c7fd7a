import type { AuthValue } from '@/session/useAuth';

type Rights = Pick<AuthValue, 'branch' | 'can'>;

/** Forecasts and reorder suggestions are made for one branch. */
export function canForecast({ branch, can }: Rights): boolean {
  return branch !== null && can('ai.forecast');
}

export function canSeeCustomerInsights({ branch, can }: Rights): boolean {
  return branch !== null && can('ai.customer_insights');
}
