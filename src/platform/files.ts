import { nativeModule, type FilesModule } from './nativeModules';

/** Opens files of the device; undefined where it can't. */
export function filesModule(): FilesModule | undefined {
  return nativeModule('ZorvFiles');
}
