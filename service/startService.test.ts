/*
 * Starts the real service on a local port and talks to it over the network, to test what needs
 * real connections: data kept across restarts, the web app's files, faults made on request and
 * uploads that are too large. Each test puts its running service into the shared `service`, which
 * `send` reads at every call and which is closed afterwards.
 */
import { once } from 'node:events';
import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { DEMO_PASSWORD } from './demo/people';
import { startService } from './startService';

// Real connections take their time on a busy machine.
jest.setTimeout(30_000);

let folder: string;
let service: Awaited<ReturnType<typeof startService>>;

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pharmacy-'));
});
afterEach(async () => {
  // Closes before removing, since the service may still have its data file in the folder open. A
  // test that restarts must leave the newest service in `service`.
  await service.close();
  await rm(folder, { recursive: true });
});

function send(method: string, path: string, body?: object) {
  const headers = body && { 'content-type': 'application/json' };
  // Without a body, `headers` and JSON.stringify(undefined) are both undefined, so fetch sends
  // neither.
  return fetch(service.url + path, { method, headers, body: JSON.stringify(body) });
}

const signIn = () =>
  send('POST', '/api/v1/auth/login', { username: 'owner', password: DEMO_PASSWORD, deviceName: 'Laptop' });

describe('with a data file', () => {
  // Port 0 lets the system pick a free port, so a restart may get another address; requests read
  // `service.url` afresh for that reason.
  const start = (options = {}) => startService({ port: 0, file: join(folder, 'pharmacy.db'), ...options });

  it('knows after a restart what it answered before, unless it starts afresh', async () => {
    service = await start();
    const { refreshToken } = await (await signIn()).json();
    const refresh = () => send('POST', '/api/v1/auth/refresh', { refreshToken });
    // The first service has to let go of the file before the second opens the same one.
    await service.close();

    service = await start();
    expect((await refresh()).status).toBe(200);
    await service.close();

    service = await start({ fresh: true });
    expect((await refresh()).status).toBe(401);
  });
});

describe('with the browser app', () => {
  beforeEach(async () => {
    const webFolder = join(folder, 'web');
    await mkdir(webFolder);
    // Bait: it lies beside the web folder, one step up, where the paths with `..` below would
    // lead.
    await writeFile(join(folder, 'secret.txt'), 'not for anybody');
    await writeFile(join(webFolder, 'index.html'), '<title>Tarvelo</title>');
    await writeFile(join(webFolder, `entry-${'0a'.repeat(16)}.js`), 'start()');
    service = await startService({ port: 0, webFolder });
  });

  it('opens the app on every path but that of the privacy policy, and lets browsers keep what never changes', async () => {
    const page = await send('GET', '/notifications');
    expect(await page.text()).toBe('<title>Tarvelo</title>');
    expect(page.headers.get('cache-control')).toBe('no-cache');

    const script = await send('GET', `/entry-${'0a'.repeat(16)}.js`);
    expect(await script.text()).toBe('start()');
    expect(script.headers.get('content-type')).toContain('text/javascript');
    expect(script.headers.get('cache-control')).toContain('immutable');

    expect((await send('GET', '/api/v1/nothing')).status).toBe(404);
    expect(await (await send('GET', '/privacy')).text()).toContain('<h1>Privacy policy</h1>');
  });

  it('gives out nothing that lies outside its folder', async () => {
    // The slashes are escaped because fetch would resolve a plain `/../` itself and the service
    // would never see it. `%5c` is a backslash, which separates folders on Windows. Each path must
    // get the app's page, like any unknown path.
    for (const path of [
      '/..%2fsecret.txt',
      '/%2e%2e%2fsecret.txt',
      '/a/..%2f..%2fsecret.txt',
      '/..%5csecret.txt',
    ]) {
      expect(await (await send('GET', path)).text()).toBe('<title>Tarvelo</title>');
    }
  });
});

describe('on a bad day', () => {
  const fault = (wanted: object) =>
    send('POST', '/dev/faults', { match: 'POST /api/v1/auth/login', ...wanted });

  it('refuses, is slow or goes silent as often as it was told', async () => {
    service = await startService({ port: 0, dev: true });
    // With `times: 1` just the next login is refused and the one after succeeds. The fault below
    // has no count, so it lasts until the DELETE.
    await fault({ status: 409, code: 'auth.refresh_in_progress', times: 1 });
    const refused = await signIn();
    expect(refused.status).toBe(409);
    expect(await refused.json()).toMatchObject({ code: 'auth.refresh_in_progress' });
    expect((await signIn()).status).toBe(200);

    await fault({ drop: 'request' });
    await expect(signIn()).rejects.toThrow();
    await expect(signIn()).rejects.toThrow();
    await send('DELETE', '/dev/faults');
    expect((await signIn()).status).toBe(200);
  });

  it('can do the work and lose only the answer', async () => {
    const mails: string[] = [];
    service = await startService({ port: 0, dev: true, sendMail: (to) => mails.push(to) });
    await send('POST', '/dev/faults', { match: '/signup/start', drop: 'answer' });
    const owner = { email: 'a@b.in', username: 'meera', fullName: 'Meera', password: 'three quiet rivers' };
    await expect(send('POST', '/api/v1/signup/start', owner)).rejects.toThrow();
    // The mail shows that the sign-up was carried out, although the caller saw the connection
    // fail.
    expect(mails).toEqual(['a@b.in']);
  });

  // `enter` supplies the token: the first case signs in for a real one, the second makes up an
  // answer with a token that no session has.
  it.each([
    ['its photo is too large', 'request_too_large', () => signIn()],
    ['its session has ended', 'auth.unauthenticated', () => Response.json({ accessToken: 'old' })],
  ])('tells a phone that %s, though it listens only when it has sent it all', async (_what, code, enter) => {
    service = await startService({ port: 0 });
    const { accessToken } = await (await enter()).json();
    // A bare socket, because fetch could notice an early answer. This phone sends all 20 pieces of
    // 1 MiB, 20,971,520 bytes, before it reads, so the service must keep the connection usable
    // until then. If the socket fails, `once` rejects and the test fails.
    const phone = connect(Number(new URL(service.url).port), '127.0.0.1');
    const piece = Buffer.alloc(1024 * 1024, 'x');
    const head = [
      'POST /api/v1/customers HTTP/1.1',
      'Host: pharmacy',
      `Authorization: Bearer ${accessToken}`,
      'Content-Type: application/json',
      `Content-Length: ${20 * piece.length}`,
    ];
    phone.write(`${head.join('\r\n')}\r\n\r\n`);
    for (let sent = 0; sent < 20; sent++) await new Promise((done) => phone.write(piece, done));
    const [answer] = await once(phone.setEncoding('utf8'), 'data');
    expect(answer).toContain(`"code":"${code}"`);
    phone.destroy();
  });

  it('can only be asked for in development', async () => {
    service = await startService({ port: 0 });
    // Without `dev` the path for faults doesn't exist, hence 404.
    expect((await fault({ status: 500 })).status).toBe(404);
  });
});
