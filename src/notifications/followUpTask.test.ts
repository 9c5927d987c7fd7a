/*
 * Runs the background check as if the device had woken the app without a screen: no live client is
 * set, so the task has to build one from the stored session. The tests prepare the token store,
 * replace fetch with a fake server, run the task, and then look at what was shown, sent and
 * stored. The last two tests call followUpMessage directly.
 */
import { NativeModules } from 'react-native';

import type { Receivable } from '@/features/customers/receivables/receivable';
import type { RefillDue } from '@/features/customers/refills/refill';
import type { Payable } from '@/features/purchasing/payables/payable';
import type { HomeDelivery } from '@/features/sales/deliveries/homeDelivery';
import { languagePreferences } from '@/i18n/languageStore';
import { setCurrentLanguage } from '@/i18n/translate';
import { tokenStore } from '@/session/tokens';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';

import { followUpMessage, followUpTask } from './followUpTask';

/**
 * Takes the place of the native call that puts up the notification, so its arguments are channel,
 * title, body and link.
 */
const show = jest.fn();

/** The lists, for whoever comes with the token that the last refresh gave. */
function pharmacy(answers: Answers = {}) {
  const server = fakeServer({
    'POST /api/v1/auth/refresh': () => ({ accessToken: 'fresh', refreshToken: 'next' }),
    'GET /api/v1/customers/refills-due': ({ headers }) => {
      // The task's client starts without an access token, so the first request gets a 401 and has
      // to refresh the session before it succeeds.
      if (headers.Authorization !== 'Bearer fresh') throw refusal(401);
      return [{ customerName: 'आशा' }];
    },
    'GET /api/v1/customers/receivables': ({ headers }) => {
      // Even with the fresh token this list is forbidden. The reminder must still come, which
      // shows that a refused list doesn't hold back the others.
      throw refusal(headers.Authorization === 'Bearer fresh' ? 403 : 401);
    },
    ...answers,
  });
  // The task builds its own client, so the fake server can't be handed in and has to stand behind
  // the global fetch.
  jest.spyOn(globalThis, 'fetch').mockImplementation(server.fetchImpl);
  return server;
}

beforeEach(() => {
  // Language is shared module state. The first test leaves it on Hindi, and the English texts
  // further down rely on this reset.
  setCurrentLanguage('en');
  show.mockClear();
  NativeModules.ZorvNotify = { show };
});

test('a device that wakes the app alone reminds in its language, and keeps the session usable', async () => {
  await tokenStore.setRefreshToken('stored');
  await tokenStore.setBranchId('branch-2');
  // Only the stored preference changes here while the current language is still English, so the
  // Hindi notification proves that the task applies the preference itself.
  await languagePreferences.setLanguage('hi');
  const server = pharmacy();
  await followUpTask();

  expect(show.mock.calls).toEqual([
    ['ग्राहक फ़ॉलो-अप', 'आज आपकी फ़ार्मेसी में', '1 रीफ़िल का समय है: आशा', 'tarvelo://refills'],
  ]);
  // Several lists are asked for at the same time and meet a 401, yet the stored token may be
  // exchanged just once.
  expect(server.sent('POST /api/v1/auth/refresh').map(({ body }) => body)).toEqual([
    { refreshToken: 'stored' },
  ]);
  // The branch comes from the store too, as no screen is there to choose one.
  expect(server.requests.at(-1)?.headers).toMatchObject({ 'X-Branch-Id': 'branch-2' });
  // The exchange gave a new refresh token, and it must be stored for the app to go on with this
  // session when it is next opened.
  expect(await tokenStore.getRefreshToken()).toBe('next');
});

test('somebody who signs out while the device checks stays signed out', async () => {
  await tokenStore.setRefreshToken('stored');
  pharmacy({
    'POST /api/v1/auth/refresh': async () => {
      // Signs out while the exchange is under way. The task then finds null where it had read
      // 'stored', discards the new tokens and so doesn't bring the session back.
      await tokenStore.clearSession();
      return { accessToken: 'fresh', refreshToken: 'next' };
    },
  });
  await followUpTask();
  expect(await tokenStore.getRefreshToken()).toBeNull();
  expect(show).not.toHaveBeenCalled();
});

test('nobody signed in, nothing asked', async () => {
  // Cleared here so that the test doesn't depend on what earlier ones left in the store.
  await tokenStore.clearSession();
  const server = pharmacy();
  await followUpTask();
  // Without a refresh token no client is built, and the task ends before its first request.
  expect(server.requests).toEqual([]);
});

const refills = (...names: string[]) => names.map((customerName) => ({ customerName }) as RefillDue);
const delivery = (customerName: string | null) => ({ customerName, invoiceNumber: 'INV-7' }) as HomeDelivery;
const receivable = (customerName: string, overdue: number | null) =>
  ({ customerName, overdue }) as Receivable;
const payable = (supplierName: string, overdue: number, dueWithin7Days: number) =>
  ({ supplierName, overdue, dueWithin7Days }) as Payable;

test('everything to follow up has its line, in order of urgency', () => {
  // Khata keeps one of three customers, because 0 and null are not overdue, and 1200.4 is shown
  // without decimals. The suppliers line counts two of three, as the last has nothing to pay in
  // either column.
  const message = followUpMessage(refills('Asha', 'Bina', 'Chetan', 'Dev'), refills('Esha'), {
    deliveries: [delivery('Farhan'), delivery(null)],
    receivables: [receivable('Gita', 1200.4), receivable('Hari', 0), receivable('Indu', null)],
    payables: [
      payable('Jaya Pharma', 100000, 50000),
      payable('Kiran Medico', 0, 2500),
      payable('Lata', 0, 0),
    ],
  });
  expect(message).toEqual({
    title: 'Today at your pharmacy',
    body: [
      '4 refills due: Asha, Bina, Chetan…',
      '1 customer stopped buying their regular medicine: Esha',
      '2 home deliveries not delivered yet: Farhan, INV-7',
      '1 customer overdue on khata, ₹1,200: Gita',
      '₹1,52,500 to pay 2 suppliers, overdue or due this week: Jaya Pharma, Kiran Medico',
    ].join('\n'),
    link: 'tarvelo://refills',
  });
});

test('without refills the notification leads home, and without any work there is none', () => {
  // Only refills and customers who stopped buying lead to the refills; a delivery alone leads
  // home.
  expect(followUpMessage([], [], { deliveries: [delivery('Asha')] })?.link).toBe('tarvelo://home');
  expect(followUpMessage([], refills('Asha'))?.link).toBe('tarvelo://refills');
  expect(followUpMessage([], [], { receivables: [receivable('Hari', 0)] })).toBeUndefined();
});
