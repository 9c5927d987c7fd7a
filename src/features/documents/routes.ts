import type { ScreenRoute } from '@/navigation/routes';

export const DOCUMENT_SCREENS: readonly ScreenRoute[] = [];
