import {
  getAllGenericPasswordServices,
  getGenericPassword,
  resetGenericPassword,
  setGenericPassword,
} from 'react-native-keychain';

const ACCOUNT = 'tarvelo';

/** A busy keystore refuses a read and allows the next one. */
const READ_AGAIN_MS = [500, 1000];

/** What the device's keystore doesn't take: better signed in until the app ends than not at all. */
const unstored = new Map<string, string>();

/** Whether secrets can be stored safely. Always on Android; a browser can't everywhere. */
export const keepsSecrets = () => true;

/** Reads a secret that is stored on this device under a service name; null when there is none. */
export async function readSecret(service: string): Promise<string | null> {
  const known = unstored.get(service);
  if (known !== undefined) return known;
  for (const wait of [...READ_AGAIN_MS, null]) {
    try {
      const entry = await getGenericPassword({ service });
      return entry ? entry.password : null;
    } catch {
      if (wait) await new Promise((resolve) => setTimeout(resolve, wait));
    }
  }
  // Android can lose the key of an entry, as when the phone was restored from a backup. What nobody can read any more
  // is gone.
  await reset(service);
  return null;
}

/** Stores a secret on this device under a service name. Never fails. */
export async function writeSecret(service: string, value: string): Promise<void> {
  const isStored = (await store(service, value)) || ((await reset(service)) && (await store(service, value)));
  if (isStored) unstored.delete(service);
  else unstored.set(service, value);
}

/** Removes a stored secret. Succeeds also when there is none. */
export async function removeSecret(service: string): Promise<void> {
  unstored.delete(service);
  await resetGenericPassword({ service });
}

export async function listSecrets(): Promise<string[]> {
  const stored = await getAllGenericPasswordServices().catch(() => []);
  return [...new Set([...stored, ...unstored.keys()])];
}

function store(service: string, value: string): Promise<boolean> {
  return setGenericPassword(ACCOUNT, value, { service }).then(Boolean, () => false);
}

/** Makes room for a new entry with a new key; an old one whose key is lost stands in its way. */
function reset(service: string): Promise<boolean> {
  return resetGenericPassword({ service }).catch(() => false);
}
