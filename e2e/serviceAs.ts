import { DEMO_PASSWORD } from '../service/demo/people';

/** The service at the first branch, as one of its staff asks it: what isn't about the app is done directly. */
export async function serviceAs(url: string, username: string) {
  const headers: Record<string, string> = { 'Content-Type': 'application/json' };
  const ask = (path: string, body?: object) =>
    fetch(`${url}/api/v1${path}`, {
      method: body ? 'POST' : 'GET',
      headers,
      body: body && JSON.stringify(body),
    });
  const read = async <T>(answer: Promise<Response>) => (await (await answer).json()) as T;

  const who = { username, password: DEMO_PASSWORD, deviceName: 'Test' };
  const { accessToken } = await read<{ accessToken: string }>(ask('/auth/login', who));
  Object.assign(headers, { Authorization: `Bearer ${accessToken}`, 'X-Branch-Id': 'kothrud' });
  return { ask, read };
}
