import type { ApiClient } from '@/api/createApiClient';

const HINTS_TIMEOUT_MS = 3000;
const HINTS_MAX_AGE_MS = 10 * 60_000;

const knownHints = new WeakMap<ApiClient, { at: number; names: readonly string[] }>();

/** Names that a recognizer should expect at this pharmacy; none when the server doesn't tell them in time. */
export async function voiceHints(api: ApiClient): Promise<readonly string[]> {
  const known = knownHints.get(api);
  if (known && Date.now() - known.at < HINTS_MAX_AGE_MS) return known.names;
  const answer = await api
    .get<{ names?: unknown } | null>('/api/v1/voice/hints', { timeoutMs: HINTS_TIMEOUT_MS })
    .catch(() => null);
  const names = Array.isArray(answer?.names) ? answer.names : [];
  knownHints.set(api, { at: Date.now(), names });
  return names;
}
