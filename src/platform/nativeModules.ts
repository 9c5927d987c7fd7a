import { NativeEventEmitter, NativeModules } from 'react-native';

/** One of the app's own native modules; undefined where the device lacks it. */
export function nativeModule<Module>(name: string): Module | undefined {
  return NativeModules[name] ?? undefined;
}

/** Calls back at each event of a module's stream, until the answered function is called. */
export function onModuleEvent<Event>(
  name: string,
  stream: string,
  onEvent: (event: Event) => void,
): () => void {
  const subscription = new NativeEventEmitter(NativeModules[name]).addListener(stream, (event) =>
    onEvent(event as Event),
  );
  return () => subscription.remove();
}
