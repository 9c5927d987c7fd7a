import type { ScreenRoute } from '@/navigation/routes';

export const PURCHASING_SCREENS: readonly ScreenRoute[] = [];
