import { nativeModule, type FilesModule } from './nativeModules';

/** Lets the user choose a file of the device; undefined where the device can't. */
export function filesModule(): FilesModule | undefined {
  return nativeModule('ZorvFiles');
}
