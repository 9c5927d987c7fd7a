import {
  getAllGenericPasswordServices,
  getGenericPassword,
  resetGenericPassword,
  setGenericPassword,
} from 'react-native-keychain';

const ACCOUNT = 'tarvelo';

/** What outlives the app's process on this device is kept under a service name; null when nothing is. */
export async function readSecret(service: string): Promise<string | null> {
  const entry = await getGenericPassword({ service });
  return entry ? entry.password : null;
}

export async function writeSecret(service: string, value: string): Promise<void> {
  const stored = await setGenericPassword(ACCOUNT, value, { service });
  if (!stored) throw new Error('The device could not store the entry.');
}

/** Succeeds also when there is nothing to remove. */
export async function removeSecret(service: string): Promise<void> {
  await resetGenericPassword({ service });
}

export function listSecrets(): Promise<string[]> {
  return getAllGenericPasswordServices();
}
