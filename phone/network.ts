/*
 * Plays the native modules through which the app sends HTTP requests. A call to sendRequest starts
 * a fetch and returns at once; the outcome comes back as emitted events that carry the request's
 * id. The body waits in a map under a random blobId until readAsText asks for it, and release
 * drops it.
 */
import { randomUUID } from 'node:crypto';

import type { Device, NativeModule, Request } from './device';

/** The app's requests, and its answers, which React Native leaves on the native side until they are read. */
export function networkModules({ atHand, emit, requests }: Device): Record<string, NativeModule> {
  const answers = new Map<string, string>();
  const running = new Map<number, AbortController>();

  async function sendRequest(
    method: string,
    url: string,
    id: number,
    headers: [string, string][],
    data: { string?: string },
  ): Promise<void> {
    const { pathname, search } = new URL(url);
    // The phone counts as busy while a listed request isn't done, so the entry is added before the
    // first await.
    const request: Request = { method, path: pathname + search, isDone: false };
    requests.push(request);
    const canceller = new AbortController();
    running.set(id, canceller);
    try {
      const { signal } = canceller;
      const answer = await fetch(atHand(url), { method, headers, body: data.string, signal });
      const blobId = randomUUID();
      const text = await answer.text();
      // Stored before the events go out, since a listener may read the blob as soon as it hears of
      // it.
      answers.set(blobId, text);
      emit('didReceiveNetworkResponse', [id, answer.status, Object.fromEntries(answer.headers), url]);
      emit('didReceiveNetworkData', [id, { blobId, offset: 0, size: Buffer.byteLength(text) }]);
      emit('didCompleteNetworkResponse', [id, '', false]);
    } catch (error) {
      // After abortRequest the app gets no completion event; other failures reach it as a message.
      if (!canceller.signal.aborted)
        emit('didCompleteNetworkResponse', [id, (error as Error).message, false]);
    } finally {
      // Set on failure and abort too, or settling would wait until its patience runs out.
      request.isDone = true;
    }
  }

  return {
    Networking: {
      // The answer comes as events.
      sendRequest: (...request: Parameters<typeof sendRequest>) => void sendRequest(...request),
      abortRequest: (id: number) => running.get(id)?.abort(),
    },
    BlobModule: {
      getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: null }),
      release: (id: string) => void answers.delete(id),
    },
    FileReaderModule: {
      readAsText: async ({ blobId }: { blobId: string }) => answers.get(blobId),
    },
  };
}
