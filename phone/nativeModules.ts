/*
 * Builds the table of native modules that the app calls, all of them around one device. What the
 * app shows or reports is collected in the device's lists, and its secrets are kept in the
 * device's map, so they outlast this table. Answers that take time go through the device's
 * "after", and socket events reach the app through its "emit". Animations and sockets keep their
 * own state by the ID that the app gives them.
 */
import { WebSocket } from 'ws';

import type { Device, NativeModule } from './device';
import { PIXELS_PER_DP } from './layout';
import { networkModules } from './network';

type Callback = (answer: unknown) => void;

/**
 * Modules that only have to exist: each gets empty constants and no other method. The names are
 * split at spaces, so the space at the end of the first part must stay.
 */
const SILENT =
  'Clipboard DeviceEventManager ImageLoader KeyboardObserver NativeReactNativeFeatureFlagsCxx RNSModule ' +
  'RNSVGRenderableModule RNSVGSvgViewModule SoundManager StatusBarManager ToastAndroid Vibration';
/**
 * Each name becomes a question such as "isReduceMotionEnabled", which is always answered with
 * false.
 */
const HELPS = 'ReduceMotion TouchExploration AccessibilityService InvertColors Grayscale HighTextContrast';
const FRAME_MS = 16;
/**
 * The upper limit for an animation: 5 frames take 80 ms, while 18 would take 288 and are cut to
 * 100.
 */
const LONGEST_ANIMATION_MS = 100;

const constants = (values: object) => ({ getConstants: () => values });

/**
 * Android gives sizes in pixels, the device in dp: a width of 320 becomes 840, and the density 160
 * × 2.625 = 420 dpi. Window and screen are the same size here.
 */
export function dimensions({ window }: Device) {
  const { width, height, fontScale } = window;
  const pixels = {
    width: width * PIXELS_PER_DP,
    height: height * PIXELS_PER_DP,
    scale: PIXELS_PER_DP,
    fontScale,
    densityDpi: 160 * PIXELS_PER_DP,
  };
  return { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
}

/**
 * The native modules that the app asks for. Network, socket, identifiers and secrets work; the rest only answers.
 * A module that isn't here is missing for the app too, as in a phone whose build lacks it.
 */
export function nativeModules(device: Device): Record<string, NativeModule> {
  const { insets, secrets, window } = device;
  const frame = { x: 0, y: 0, width: window.width, height: window.height };
  // Notes what would have appeared outside the app and answers with a promise, so that code which
  // waits for it goes on.
  const show = async (what: unknown) => void device.shown.push(what);

  return {
    ...Object.fromEntries(SILENT.split(' ').map((name) => [name, constants({})])),
    PlatformConstants: constants({ reactNativeVersion: { major: 0, minor: 86, patch: 3 }, Version: 35 }),
    DeviceInfo: constants({ Dimensions: dimensions(device) }),
    SourceCode: constants({ scriptURL: 'assets://index.android.bundle' }),
    I18nManager: constants({ isRTL: false, localeIdentifier: 'en_IN' }),
    RNCSafeAreaContext: constants({ initialWindowMetrics: { insets, frame } }),
    AppState: {
      ...constants({ initialAppState: 'active' }),
      // Answers through the callback at once, before the call returns.
      getCurrentAppState: (answer: Callback) => answer({ app_state: 'active' }),
    },
    Appearance: { getColorScheme: () => (device.isDark ? 'dark' : 'light') },
    AccessibilityInfo: Object.fromEntries(
      HELPS.split(' ').map((help) => [`is${help}Enabled`, (answer: Callback) => answer(false)]),
    ),
    ExceptionsManager: {
      // The stack of components is optional; without the default, "undefined" would be added to
      // the message.
      reportException: ({ message, componentStack = '' }: { message: string; componentStack?: string }) =>
        device.errors.push(message + componentStack),
    },
    DialogManagerAndroid: {
      ...constants({ buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 }),
      showAlert: show,
    },
    IntentAndroid: { getInitialURL: async () => null, canOpenURL: async () => true, openURL: show },
    PermissionsAndroid: { checkPermission: async () => false, requestPermission: async () => 'denied' },
    ShareModule: { share: show },
    NativeAnimatedModule: animations(device),
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      // Runs a little later instead of waiting for real idleness, and reports 10 ms left at each
      // question, however long the work takes.
      requestIdleCallback: (run: Callback) =>
        device.after(5, () => run({ didTimeout: false, timeRemaining: () => 10 })),
    },
    RNCNetInfo: {
      getCurrentState: async () => ({ type: 'wifi', isConnected: true, isInternetReachable: true }),
    },
    RNKeychainManager: {
      async getGenericPasswordForOptions({ service }: { service: string }) {
        const password = secrets.get(service);
        // A service without a secret gives false, not undefined. Comparing with undefined lets an
        // empty password count as stored.
        return password !== undefined && { service, username: 'tarvelo', password, storage: 'memory' };
      },
      async setGenericPasswordForOptions({ service }: { service: string }, _user: string, password: string) {
        secrets.set(service, password);
        return { service, storage: 'memory' };
      },
      // Answers whether there was something to delete.
      resetGenericPasswordForOptions: async ({ service }: { service: string }) => secrets.delete(service),
      getAllGenericPasswordServices: async () => [...secrets.keys()],
    },
    WebSocketModule: webSockets(device),
    ...networkModules(device),
  };
}

/** Nothing moves: an animation is at its end after a moment. */
function animations({ after }: Device): NativeModule {
  // The callbacks of animations that have not ended. Whoever takes an ID out is the one to call
  // back, so that an end is told once.
  const running = new Map<number, Callback>();
  return {
    startAnimatingNode(id: number, _node: number, { frames = [], iterations, toValue = 0 }, end: Callback) {
      running.set(id, end);
      const ms = Math.min((frames as number[]).length * FRAME_MS, LONGEST_ANIMATION_MS);
      // An endless animation (-1) gets no timer and runs until it is stopped. For the others,
      // delete gives false if the animation was stopped in the meantime, and then nothing more is
      // reported.
      if (iterations !== -1) after(ms, () => running.delete(id) && end({ finished: true, value: toValue }));
    },
    // Tells the app that the animation did not finish; for an ID that has already ended, nothing
    // happens.
    stopAnimation(id: number) {
      running.get(id)?.({ finished: false });
      running.delete(id);
    },
  };
}

/**
 * Connects the app's sockets to real ones and passes their events on under the app's own ID, by
 * which it tells them apart.
 */
function webSockets({ atHand, emit }: Device): NativeModule {
  const sockets = new Map<number, WebSocket>();
  return {
    connect(url: string, protocols: string[] | null, options: object, id: number) {
      const socket = new WebSocket(atHand(url), protocols ?? [], options);
      sockets.set(id, socket);
      socket.on('open', () => emit('websocketOpen', { id, protocol: socket.protocol }));
      // Whatever arrives is passed on as text, binary data included.
      socket.on('message', (data) => emit('websocketMessage', { id, type: 'text', data: String(data) }));
      socket.on('close', (code, reason) => emit('websocketClosed', { id, code, reason: String(reason) }));
      // Without a listener for errors, Node would throw on a failed connection. The socket closes
      // after an error, so websocketClosed follows this event.
      socket.on('error', ({ message }) => emit('websocketFailed', { id, message }));
    },
    // A message for an ID that was never connected is dropped without an error.
    send: (message: string, id: number) => sockets.get(id)?.send(message),
    close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
  };
}
