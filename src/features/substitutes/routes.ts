import type { ScreenRoute } from '@/navigation/routes';

export const SUBSTITUTE_SCREENS: readonly ScreenRoute[] = [];
