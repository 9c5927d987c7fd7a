import { USER_SCREENS } from '@/features/account/routes';
import type { ScreenRoute } from '@/navigation/routes';

export const SETUP_SCREENS: readonly ScreenRoute[] = [...USER_SCREENS];
