/*
 * Checks notifications from both ends: the inbox routes through a test pharmacy, and the live
 * events through a started service with real SignalR connections. The second test signs three
 * people in, announces events and compares what each of them heard. Because events arrive in their
 * own time, it polls with until before it compares.
 */
import { HttpTransportType, HubConnectionBuilder, LogLevel } from '@microsoft/signalr';
import { setTimeout as wait } from 'node:timers/promises';

import type { TokenPair } from '@/session/tokens';

import { DEMO_PASSWORD } from '../demo/people';
import { startService } from '../startService';
import { openTestPharmacy } from '../testPharmacy';

// Real connections take their time on a busy machine.
jest.setTimeout(30_000);

it('keeps an inbox for each person, the latest first', async () => {
  const { ask, close } = await openTestPharmacy();
  const inbox = async (query = '') => (await ask('GET', `/notifications${query}`, { as: 'manager' })).body;
  const unread = async () => (await ask('GET', '/notifications/unread-count', { as: 'manager' })).body.count;

  const first = await inbox();
  expect(first).toMatchObject({ page: 1, totalCount: 26, items: expect.any(Array) });
  expect(first.items[0].occurredAt > first.items[1].occurredAt).toBe(true);
  // The first page takes 20 of the 26 items, which leaves 6 for the second.
  expect((await inbox('?page=2')).items).toHaveLength(6);

  expect(await unread()).toBe(3);
  // The latest item is among the three unread ones, so reading it leaves two.
  await ask('POST', `/notifications/${first.items[0].id}/read`, { as: 'manager' });
  expect(await unread()).toBe(2);
  await ask('POST', '/notifications/read-all', { as: 'manager' });
  expect(await unread()).toBe(0);

  // The item is the manager's, so the owner gets a 404. The owner's three unread items also show
  // that the manager's read-all stayed within one inbox.
  const owners = await ask('POST', `/notifications/${first.items[0].id}/read`, { as: 'owner' });
  expect(owners).toMatchObject({ status: 404, body: { code: 'notification.not_found' } });
  expect((await ask('GET', '/notifications/unread-count', { as: 'owner' })).body.count).toBe(3);
  await close();
});

it('pushes live events to the devices of those who work in the branch, until they sign out', async () => {
  // Port 0 lets the system pick a free port; the requests then go to the url that the service
  // reports.
  const { url, close } = await startService({ port: 0, dev: true });
  const post = (path: string, body: object) =>
    fetch(url + path, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });

  async function listen(username: string) {
    const signIn = { username, password: DEMO_PASSWORD, deviceName: 'Counter phone' };
    const tokens: TokenPair = await (await post('/api/v1/auth/login', signIn)).json();
    const heard: string[] = [];
    const connection = new HubConnectionBuilder()
      .withUrl(`${url}/hubs/notifications`, {
        // Negotiation can be skipped only when WebSockets is the sole transport.
        accessTokenFactory: () => tokens.accessToken,
        transport: HttpTransportType.WebSockets,
        skipNegotiation: true,
      })
      .configureLogging(LogLevel.None)
      .build();
    // An event without a branch is noted with the word "undefined", which the operator's
    // expectation below relies on.
    connection.on('notify', ({ type, branchId }) => heard.push(`${type} ${branchId}`));
    await connection.start();
    return { heard, connection, signOut: () => post('/api/v1/auth/logout', tokens) };
  }

  const cashier = await listen('cashier');
  const manager = await listen('manager');
  const operator = await listen('operator');
  const announce = (type: string, branchId?: string) => post('/dev/notify', { type, branchId, payload: {} });

  await announce('invoice.posted', 'baner');
  await announce('platform.retention_alert');
  await announce('adjustment.submitted', 'kothrud');
  // Waits for the last event that each person should hear: the second for the cashier, the first
  // for the other two.
  await until(() => manager.heard.length > 0 && operator.heard.length > 0 && cashier.heard.length > 1);
  expect(cashier.heard).toEqual(['invoice.posted baner', 'adjustment.submitted kothrud']);
  expect(manager.heard).toEqual(['adjustment.submitted kothrud']);
  expect(operator.heard).toEqual(['platform.retention_alert undefined']);

  await cashier.signOut();
  await announce('invoice.posted', 'kothrud');
  // Once the manager has heard the second invoice it has been sent out, so the cashier's count of
  // two means something.
  await until(() => manager.heard.length > 1);
  expect(cashier.heard).toHaveLength(2);

  await cashier.connection.stop();
  // The connection would present the same access token again, which no longer opens the hub after
  // signing out.
  await expect(cashier.connection.start()).rejects.toThrow();
  await Promise.all([manager.connection.stop(), operator.connection.stop()]);
  await close();
});

/**
 * Gives up after 200 waits of 10 ms, about two seconds, without an error; the expectations that
 * follow then fail instead.
 */
async function until(isTrue: () => boolean): Promise<void> {
  for (let tries = 0; tries < 200 && !isTrue(); tries += 1) await wait(10);
}
