import type { ComponentType } from 'react';
import { AppRegistry } from 'react-native';

type BackgroundTask = () => Promise<void>;

/** Registers the root component, which Android asks for by name, and the tasks that it wakes the app for. */
export function startApp(
  name: string,
  getRoot: () => ComponentType,
  backgroundTasks: Record<string, () => BackgroundTask>,
): void {
  AppRegistry.registerComponent(name, getRoot);
  for (const [task, getTask] of Object.entries(backgroundTasks))
    AppRegistry.registerHeadlessTask(task, getTask);
}
