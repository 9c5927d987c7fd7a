import { NativeModules } from 'react-native';

import { languagePreferences } from '@/i18n/languageStore';
import { tokenStore } from '@/session/tokens';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';

import { followUpTask } from './followUpTask';

const show = jest.fn();

/** The lists, for whoever comes with the token that the last refresh gave. */
function pharmacy(answers: Answers = {}) {
  const server = fakeServer({
    'POST /api/v1/auth/refresh': () => ({ accessToken: 'fresh', refreshToken: 'next' }),
    'GET /api/v1/customers/refills-due': ({ headers }) => {
      if (headers.Authorization !== 'Bearer fresh') throw refusal(401);
      return [{ customerName: 'आशा' }];
    },
    'GET /api/v1/customers/receivables': ({ headers }) => {
      throw refusal(headers.Authorization === 'Bearer fresh' ? 403 : 401);
    },
    ...answers,
  });
  jest.spyOn(globalThis, 'fetch').mockImplementation(server.fetchImpl);
  return server;
}

beforeEach(() => {
  show.mockClear();
  NativeModules.ZorvNotify = { show };
});

test('a device that wakes the app alone reminds in its language, and keeps the session usable', async () => {
  await tokenStore.setRefreshToken('stored');
  await tokenStore.setBranchId('branch-2');
  await languagePreferences.setLanguage('hi');
  const server = pharmacy();
  await followUpTask();

  expect(show.mock.calls).toEqual([
    ['ग्राहक फ़ॉलो-अप', 'आज आपकी फ़ार्मेसी में', '1 रीफ़िल का समय है: आशा', 'tarvelo://refills'],
  ]);
  expect(server.sent('POST /api/v1/auth/refresh').map(({ body }) => body)).toEqual([
    { refreshToken: 'stored' },
  ]);
  expect(server.requests.at(-1)?.headers).toMatchObject({ 'X-Branch-Id': 'branch-2' });
  expect(await tokenStore.getRefreshToken()).toBe('next');
});

test('somebody who signs out while the device checks stays signed out', async () => {
  await tokenStore.setRefreshToken('stored');
  pharmacy({
    'POST /api/v1/auth/refresh': async () => {
      await tokenStore.clearSession();
      return { accessToken: 'fresh', refreshToken: 'next' };
    },
  });
  await followUpTask();
  expect(await tokenStore.getRefreshToken()).toBeNull();
  expect(show).not.toHaveBeenCalled();
});

test('nobody signed in, nothing asked', async () => {
  await tokenStore.clearSession();
  const server = pharmacy();
  await followUpTask();
  expect(server.requests).toEqual([]);
});
