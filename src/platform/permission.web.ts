import type { GuardedDevice, PermissionStatus, Rationale } from './permission';

/** Some browsers keep to themselves what the user has allowed; the page remembers it for them. */
const allowed = new Set<GuardedDevice>();

export async function mayUse(device: GuardedDevice): Promise<boolean> {
  return allowed.has(device) || (await remembered(device)) === 'granted';
}

/**
 * Asks the user whether the app may use a device, and gives the answer. A browser asks only when the device is opened,
 * so it is opened and let go at once.
 */
export async function askToUse(device: GuardedDevice, _rationale: Rationale): Promise<PermissionStatus> {
  try {
    const wanted = device === 'camera' ? { video: true } : { audio: true };
    const stream = await navigator.mediaDevices.getUserMedia(wanted);
    stream.getTracks().forEach((track) => track.stop());
    allowed.add(device);
    return 'granted';
  } catch (error) {
    if ((await remembered(device)) === 'denied') return 'never_ask_again';
    const isRefused = error instanceof DOMException && error.name === 'NotAllowedError';
    // A device that is missing or busy says so itself when it is used.
    return isRefused ? 'denied' : 'granted';
  }
}

async function remembered(device: GuardedDevice): Promise<PermissionState> {
  try {
    return (await navigator.permissions.query({ name: device as PermissionName })).state;
  } catch {
    return 'prompt';
  }
}
