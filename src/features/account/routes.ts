/*
 * Exports an empty route list, so it contributes no screens.
 */
import type { ScreenRoute } from '@/navigation/routes';

export const USER_SCREENS: readonly ScreenRoute[] = [];
