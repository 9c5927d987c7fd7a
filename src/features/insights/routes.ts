import type { ScreenRoute } from '@/navigation/routes';

export const INSIGHT_SCREENS: readonly ScreenRoute[] = [];
