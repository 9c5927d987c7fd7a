import type { ScreenRoute } from '@/navigation/routes';

export const CATALOG_SCREENS: readonly ScreenRoute[] = [];
