import type { AuthValue } from '@/session/useAuth';

type Rights = Pick<AuthValue, 'branch' | 'can'>;

/** Whether the user may see forecasts and reorder suggestions, which are made for one branch. */
export function canForecast({ branch, can }: Rights): boolean {
  return branch !== null && can('ai.forecast');
}

/** Whether to show the week in words. Hidden once the app knows that the branch has no AI provider. */
export function canSeeNarrative(auth: Pick<AuthValue, 'branch' | 'can' | 'aiProvider'>): boolean {
  return canForecast(auth) && auth.can('reports.view') && auth.aiProvider !== false;
}

export function canSeeCustomerInsights({ branch, can }: Rights): boolean {
  return branch !== null && can('ai.customer_insights');
}
