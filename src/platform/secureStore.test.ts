/*
 * Checks what becomes of a secret when the keychain refuses to read or write, by making calls of
 * the mocked `react-native-keychain` fail. The tests share the entry `token`, which is removed
 * after each of them.
 */
import { listSecrets, readSecret, removeSecret, writeSecret } from './secureStore';

const keychain = jest.requireMock('react-native-keychain');
const refusal = new Error('Wrapped error: null');

beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  // Refusals and fake timers end first, so that the removal meets a working keychain and a real
  // clock.
  jest.restoreAllMocks();
  jest.useRealTimers();
  await removeSecret('token');
});

/** What is read, however long it takes. */
async function readInTime(): Promise<string | null> {
  const reading = readSecret('token');
  // The clock has to move while the read is pending; awaiting the read first could wait forever.
  await jest.runAllTimersAsync();
  return reading;
}

test('an entry whose key the device has lost is missing, and makes room for a new one', async () => {
  await writeSecret('token', 'old');
  const read = jest.spyOn(keychain, 'getGenericPassword').mockRejectedValue(refusal);
  expect(await readInTime()).toBeNull();
  expect(await listSecrets()).toEqual([]);
  read.mockRestore();

  await writeSecret('token', 'new');
  expect(await readSecret('token')).toBe('new');
});

test('a keystore that is busy for a second loses nothing', async () => {
  await writeSecret('token', 'kept');
  const read = jest.spyOn(keychain, 'getGenericPassword');
  // Only two calls are refused; the third reaches the mock's own function and finds `kept`.
  read.mockRejectedValueOnce(refusal).mockRejectedValueOnce(refusal);
  expect(await readInTime()).toBe('kept');
});

test('an entry that can no longer be changed is made anew', async () => {
  await writeSecret('token', 'old');
  const write = jest.spyOn(keychain, 'setGenericPassword').mockRejectedValue(refusal);
  // Writing works again only after this reset, so `new` can't get into the keychain without it.
  jest.spyOn(keychain, 'resetGenericPassword').mockImplementationOnce(async () => {
    write.mockRestore();
    return true;
  });
  await writeSecret('token', 'new');
  expect((await keychain.getGenericPassword({ service: 'token' })).password).toBe('new');
});

test('what the device takes at no price is known until the app ends, or somebody signs out', async () => {
  const write = jest.spyOn(keychain, 'setGenericPassword').mockRejectedValue(refusal);
  await writeSecret('token', 'new');
  expect([await readSecret('token'), await listSecrets()]).toEqual(['new', ['token']]);
  await removeSecret('token');
  expect([await readSecret('token'), await listSecrets()]).toEqual([null, []]);

  await writeSecret('token', 'newer');
  write.mockRestore();
  await writeSecret('token', 'newest');
  // Asks the keychain itself, because `readSecret` can also give a value that the keychain never
  // took, as above.
  expect((await keychain.getGenericPassword({ service: 'token' })).password).toBe('newest');
  expect(await readSecret('token')).toBe('newest');
});
