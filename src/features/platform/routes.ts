import type { ScreenRoute } from '@/navigation/routes';

export const PLATFORM_SCREENS: readonly ScreenRoute[] = [];
