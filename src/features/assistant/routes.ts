/*
 * Registers the assistant's screen under a route that takes no parameters, and passes its module
 * import to laterScreens as a function.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Assistant: undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const ASSISTANT_SCREENS: readonly ScreenRoute[] = [
  { name: 'Assistant', title: 'Ask Tarvelo', component: screen('AssistantScreen') },
];
