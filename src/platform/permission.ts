import { PermissionsAndroid, type PermissionStatus, type Rationale } from 'react-native';

export type { PermissionStatus, Rationale };

const PERMISSIONS = {
  camera: 'android.permission.CAMERA',
  microphone: 'android.permission.RECORD_AUDIO',
} as const;

/** The devices that may be used only after the user has agreed. */
export type GuardedDevice = keyof typeof PERMISSIONS;

export function mayUse(device: GuardedDevice): Promise<boolean> {
  return PermissionsAndroid.check(PERMISSIONS[device]);
}

/** Asks the user whether the app may use a device, and gives the answer. Android explains it with the rationale. */
export function askToUse(device: GuardedDevice, rationale: Rationale): Promise<PermissionStatus> {
  return PermissionsAndroid.request(PERMISSIONS[device], rationale);
}
