// Icons load their font through this module, but only if it is there before the first of them.
import 'expo-font';
import type { ComponentType } from 'react';
import { AppRegistry } from 'react-native';

/** Draws the root component into the page; nobody wakes a closed page for background tasks. */
export function startApp(name: string, getRoot: () => ComponentType): void {
  AppRegistry.registerComponent(name, getRoot);
  AppRegistry.runApplication(name, { rootTag: document.getElementById('root') });
}
