import { randomBytes, randomUUID } from 'node:crypto';

import type { Device, Request } from './device';

/** Their events are never needed, so one class stands for all that the app derives its own from. */
class SharedObject {
  addListener = () => ({ remove() {} });
  removeListener() {}
  removeAllListeners() {}
  release() {}
}

class NativeResponse extends SharedObject {
  received = '';

  async text() {
    return this.received;
  }
}

const create = (members: object) => Object.assign(new SharedObject(), members);

/** The native modules that come with Expo: objects of the engine, not of React Native. */
export function expoModules(device: Device) {
  class NativeRequest extends SharedObject {
    private canceller = new AbortController();

    constructor(private response: NativeResponse) {
      super();
    }

    async start(url: string, { method, headers }: RequestInit, body?: Uint8Array) {
      const { pathname, search } = new URL(url);
      const request: Request = { method: method ?? 'GET', path: pathname + search, isDone: false };
      device.requests.push(request);
      try {
        const answer = await fetch(device.atHand(url), {
          ...{ method, headers, body: body && Buffer.from(body), signal: this.canceller.signal },
        });
        request.answer = await answer.text();
        const { status, statusText } = answer;
        const read = { _rawHeaders: [...answer.headers], received: request.answer, status, statusText, url };
        // The app's own class has getters of the same names.
        for (const [name, value] of Object.entries(read))
          Object.defineProperty(this.response, name, { value });
        return this.response;
      } finally {
        request.isDone = true;
      }
    }

    cancel() {
      this.canceller.abort();
    }
  }

  const modules = {
    ExpoFetchModule: create({ NativeRequest, NativeResponse }),
    ExpoCrypto: create({ randomUUID, getRandomBytes: randomBytes }),
    ExpoCryptoAES: create({ EncryptionKey: SharedObject, SealedData: SharedObject }),
    ExpoSystemUI: create({ setBackgroundColorAsync: async () => {} }),
    ExponentConstants: create({ executionEnvironment: 'bare', statusBarHeight: device.insets.top }),
    ExpoAsset: create({ downloadAsync: async (url: string) => url }),
    ExpoFontLoader: create({ getLoadedFonts: () => [], loadAsync: async () => {} }),
  };
  const classes = {
    ...{ EventEmitter: SharedObject, SharedObject, SharedRef: SharedObject, NativeModule: SharedObject },
  };
  return { ...classes, modules, uuidv4: randomUUID, getViewConfig: () => null };
}
