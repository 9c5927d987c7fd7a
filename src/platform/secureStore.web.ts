/**
 * The browser's counterpart of the keychain: every entry is encrypted with a key that the browser keeps
 * and never hands out, so the stored bytes are worth nothing elsewhere.
 */
const DATABASE = 'tarvelo';
const ENTRIES = 'entries';
const KEYS = 'keys';
const KEY_NAME = 'entries';
const IV_LENGTH = 12;

let database: Promise<IDBDatabase> | undefined;

/**
 * Whether secrets can be stored safely: a browser encrypts only on pages that came by https, or from this
 * machine.
 */
export const keepsSecrets = () => Boolean(crypto.subtle);

function openDatabase(): Promise<IDBDatabase> {
  database ??= new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore(ENTRIES);
      request.result.createObjectStore(KEYS);
    };
    request.onsuccess = () => {
      // Whoever clears the site's data closes the store under the running app.
      request.result.onclose = () => {
        database = undefined;
      };
      resolve(request.result);
    };
    request.onerror = () => {
      database = undefined;
      reject(request.error);
    };
  });
  return database;
}

/** Resolves once the change is safely stored, not merely asked for. */
async function inStore<T>(
  name: typeof ENTRIES | typeof KEYS,
  mode: IDBTransactionMode,
  ask: (store: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const transaction = (await openDatabase()).transaction(name, mode);
  return new Promise((resolve, reject) => {
    const request = ask(transaction.objectStore(name));
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

/** Two tabs that start at once must agree on one key, so the first one stored wins. */
async function encryptionKey(): Promise<CryptoKey> {
  const stored = await inStore<CryptoKey | undefined>(KEYS, 'readonly', (store) => store.get(KEY_NAME));
  if (stored) return stored;
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  await inStore(KEYS, 'readwrite', (store) => store.add(fresh, KEY_NAME)).catch(() => undefined);
  return inStore<CryptoKey>(KEYS, 'readonly', (store) => store.get(KEY_NAME));
}

export async function readSecret(service: string): Promise<string | null> {
  const sealed = await inStore<Uint8Array<ArrayBuffer> | undefined>(ENTRIES, 'readonly', (store) =>
    store.get(service),
  );
  if (!sealed) return null;
  const iv = sealed.slice(0, IV_LENGTH);
  const key = await encryptionKey();
  const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, sealed.slice(IV_LENGTH));
  return new TextDecoder().decode(plain);
}

export async function writeSecret(service: string, value: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_LENGTH));
  const key = await encryptionKey();
  const cipher = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(value));
  // Storing a long text takes as long again; the screen can be drawn in between.
  await new Promise((goOn) => setTimeout(goOn));
  const sealed = new Uint8Array(IV_LENGTH + cipher.byteLength);
  sealed.set(iv);
  sealed.set(new Uint8Array(cipher), IV_LENGTH);
  await inStore(ENTRIES, 'readwrite', (store) => store.put(sealed, service));
}

export async function removeSecret(service: string): Promise<void> {
  await inStore(ENTRIES, 'readwrite', (store) => store.delete(service));
}

export async function listSecrets(): Promise<string[]> {
  const names = await inStore(ENTRIES, 'readonly', (store) => store.getAllKeys());
  return names.map(String);
}
