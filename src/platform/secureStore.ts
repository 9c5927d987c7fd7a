import {
  getAllGenericPasswordServices,
  getGenericPassword,
  resetGenericPassword,
  setGenericPassword,
} from 'react-native-keychain';

const ACCOUNT = 'tarvelo';

/** A browser can't everywhere. */
export const keepsSecrets = () => true;

/** What outlives the app's process on this device is kept under a service name; null when nothing is. */
export async function readSecret(service: string): Promise<string | null> {
  const read = () => getGenericPassword({ service });
  // Android can lose the key of an entry, as when the phone was restored from a backup; a busy keystore answers soon.
  const entry = await read()
    .catch(read)
    .catch(() => forget(service));
  return entry ? entry.password : null;
}

/** What can't be read any more is gone, and would only stand in the way of what is written next. */
async function forget(service: string): Promise<null> {
  await resetGenericPassword({ service }).catch(() => undefined);
  return null;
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
