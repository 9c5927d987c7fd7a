import { listSecrets, readSecret, writeSecret } from './secureStore';

const keychain = jest.requireMock('react-native-keychain');
const unreadable = new Error('Wrapped error: null');

test('an entry whose key the device has lost is missing, and makes room for a new one', async () => {
  await writeSecret('token', 'old');
  const read = jest.spyOn(keychain, 'getGenericPassword').mockRejectedValue(unreadable);
  expect(await readSecret('token')).toBeNull();
  expect(await listSecrets()).toEqual([]);
  read.mockRestore();

  await writeSecret('token', 'new');
  expect(await readSecret('token')).toBe('new');
});

test('a keystore that is busy for a moment loses nothing', async () => {
  await writeSecret('token', 'kept');
  jest.spyOn(keychain, 'getGenericPassword').mockRejectedValueOnce(unreadable);
  expect(await readSecret('token')).toBe('kept');
});
