/** Stand-ins for the native modules that a test process doesn't have. */
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);

jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual('@react-native-community/netinfo/jest/netinfo-mock.js'),
);

jest.mock('expo-crypto', () => ({ randomUUID: () => jest.requireActual('node:crypto').randomUUID() }));

jest.mock('react-native-keychain', () => {
  const entries = new Map<string, string>();
  return {
    getAllGenericPasswordServices: async () => [...entries.keys()],
    getGenericPassword: async ({ service }: { service: string }) =>
      entries.has(service) && { service, password: entries.get(service) },
    resetGenericPassword: async ({ service }: { service: string }) => entries.delete(service),
    setGenericPassword: async (_account: string, password: string, { service }: { service: string }) => {
      entries.set(service, password);
      return { service };
    },
  };
});

/** Nothing is laid out, so a view holds nothing that could move; and whatever is asked for is still there. */
Object.assign(jest.requireActual('@react-native/jest-preset/jest/MockNativeMethods').default, {
  children: [],
  contains: () => true,
});

/** A frame may still be due when the tests of a file have ended; the preset's own would then ask a clock that is gone. */
global.requestAnimationFrame = (draw) => Number(setTimeout(() => draw(Date.now()), 16));

/** Answers and animations that come after a test has seen what it waited for are no fault of it. */
const reportError = console.error;
console.error = (...report: unknown[]) => {
  if (!String(report[0]).includes('act(...)')) reportError(...report);
};
