import { nativeModule, type PhotoCapture } from './nativeModules';

/** The device's own; undefined where it has neither a scanner nor a picker. */
export function photoCapture(): PhotoCapture | undefined {
  return nativeModule('ZorvOcr');
}
