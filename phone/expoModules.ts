import { randomBytes, randomUUID } from 'node:crypto';

import type { Device } from './device';

/** The events of these objects are never needed, so one class stands for all from which the app derives its own. */
class SharedObject {
  addListener = () => ({ remove() {} });
  removeListener() {}
  removeAllListeners() {}
  release() {}
}

const create = (members: object) => Object.assign(new SharedObject(), members);

/** The native modules that come with Expo: objects of the engine, not of React Native. */
export function expoModules({ insets }: Device) {
  const modules = {
    ExpoCrypto: create({ randomUUID, getRandomBytes: randomBytes }),
    ExpoCryptoAES: create({ EncryptionKey: SharedObject, SealedData: SharedObject }),
    ExpoSystemUI: create({ setBackgroundColorAsync: async () => {} }),
    ExponentConstants: create({ executionEnvironment: 'bare', statusBarHeight: insets.top }),
    ExpoAsset: create({ downloadAsync: async (url: string) => url }),
    ExpoFontLoader: create({ getLoadedFonts: () => [], loadAsync: async () => {} }),
  };
  return {
    EventEmitter: SharedObject,
    NativeModule: SharedObject,
    SharedObject,
    SharedRef: SharedObject,
    modules,
    uuidv4: randomUUID,
    getViewConfig: () => null,
  };
}
