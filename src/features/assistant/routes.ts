import type { ScreenRoute } from '@/navigation/routes';

export const ASSISTANT_SCREENS: readonly ScreenRoute[] = [];
