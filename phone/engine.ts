import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';

import type { NativeModule } from './device';
import type { createTimers } from './timers';

// Node has these, the engine on the phone hasn't: code that needs them must fail here too.
const NOT_ON_ANDROID =
  'WebAssembly SharedArrayBuffer Atomics Iterator FinalizationRegistry Intl.Segmenter Intl.PluralRules ' +
  'Intl.ListFormat Intl.RelativeTimeFormat Intl.DisplayNames Intl.Locale Object.groupBy Map.groupBy ' +
  'Array.fromAsync Promise.withResolvers Promise.try';

type Emitter = { emit: (event: string, payload: unknown) => void };

interface EngineOptions {
  timers: ReturnType<typeof createTimers>;
  now: () => number;
  onError: (error: unknown) => void;
}

interface AppStart {
  bundle: string;
  /** The name of the root component. */
  name: string;
  modules: Record<string, NativeModule>;
  /** The module by which the app asks where its views are. */
  elements: object;
  /** Global names of the engine that belong to no module. */
  natives: object;
}

/** The engine that runs the app: a world of its own, as React Native changes globals that Node needs as they are. */
export function createEngine({ timers, now, onError }: EngineOptions) {
  const context = createContext({});
  const app = runInContext('globalThis', context);
  for (const name of NOT_ON_ANDROID.split(' ')) runInContext(`delete ${name}`, context);
  app.Date = new Proxy(app.Date, {
    get: (date, name) => (name === 'now' ? now : Reflect.get(date, name)),
    construct: (date, given, made) => Reflect.construct(date, given.length ? given : [now()], made),
  });

  /** The app tells its own objects from those of Node. */
  const toApp = <Value>(value: Value): Value =>
    value === undefined ? value : app.JSON.parse(JSON.stringify(value));

  /** A function that a module here lacks does nothing, instead of failing. */
  const answering = (module: NativeModule) =>
    new Proxy(module, {
      get: (methods, name) =>
        name === 'then'
          ? undefined
          : (...args: never[]) => {
              const answer = methods[String(name)]?.(...args);
              return answer instanceof Promise ? answer.then(toApp) : toApp(answer);
            },
    });

  const callable = new Map<string, () => Emitter>();

  return {
    toApp,
    emit: (event: string, payload?: object) =>
      callable.get('RCTDeviceEventEmitter')?.().emit(event, toApp(payload)),

    /** Runs the app's bundle and shows its root component. */
    start({ bundle, name, modules, elements, natives }: AppStart) {
      const found = new Map<string, object>([['NativeDOMCxx', elements]]);
      for (const [key, module] of Object.entries(modules)) found.set(key, answering(module));
      Object.assign(app, timers.forApp, natives, {
        global: app,
        TextEncoder,
        atob,
        btoa,
        nativeLoggingHook: (message: string, level: number) => level >= 3 && onError(message),
        HermesInternal: { hasPromise: () => true, enablePromiseRejectionTracker() {} },
        RN$Bridgeless: true,
        RN$registerCallableModule: (key: string, get: () => Emitter) => callable.set(key, get),
        __nativeComponentRegistry__hasComponent: () => true,
        nativeModuleProxy: new Proxy({}, { get: (_, key) => found.get(String(key)) ?? null }),
      });
      runInContext(readFileSync(bundle, 'utf8'), context, { filename: bundle });
      app.RN$AppRegistry.runApplication(name, toApp({ rootTag: 11, initialProps: {}, fabric: true }), 0);
    },
  };
}
