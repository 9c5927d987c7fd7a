import { nativeModule, type PhotoCapture } from './nativeModules';

/** Takes photos of papers; undefined where the device has neither a scanner nor a picker. */
export function photoCapture(): PhotoCapture | undefined {
  return nativeModule('ZorvOcr');
}
