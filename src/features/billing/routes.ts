import type { ScreenRoute } from '@/navigation/routes';

export const BILLING_SCREENS: readonly ScreenRoute[] = [];
