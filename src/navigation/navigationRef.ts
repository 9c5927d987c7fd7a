import { createNavigationContainerRef } from '@react-navigation/native';

/** Opens screens from outside a screen: toasts, the bell, links. Ask `isReady()` first. */
export const navigationRef = createNavigationContainerRef();
