import { setTimeout as wait } from 'node:timers/promises';

import { appBundle } from './appBundle';
import { barsOf, type Device } from './device';
import { createEngine } from './engine';
import { expoModules } from './expoModules';
import { createFinger } from './finger';
import { createKeyboard } from './keyboard';
import { createLayout } from './layout';
import { dimensions, nativeModules } from './nativeModules';
import { createNavigation } from './navigation';
import { createReader } from './reader';
import { createSurface } from './surface';
import { createTimers } from './timers';
import { isButton, isField, isText, nameOf, textOf, type View } from './view';
import { expo } from '../app.json';
import { DEMO_PASSWORD } from '../service/demo/people';

export interface PhoneOptions {
  /** Where the pharmacy service answers the app. */
  service: string;
  width?: number;
  height?: number;
  /** How much larger the user has made all texts. */
  fontScale?: number;
  language?: string;
  isDark?: boolean;
  /** What an earlier start of the app has kept on this phone. */
  secrets?: Device['secrets'];
  now?: () => number;
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;

const LANGUAGE = 'com.tarvelo.mobile.app-language';
const QUIET_MS = 50;
const PATIENCE_MS = 10_000;

/**
 * Starts the app's Android bundle without a phone, and works it as a person would. React Native's own renderer draws
 * it and Android's layout engine lays it out; all that is native is played.
 */
export async function startPhone(options: PhoneOptions) {
  const { service, width = 360, height = 800, fontScale = 1, language = 'en', isDark = false } = options;
  const errors: string[] = [];
  const onError = (error: unknown) => void errors.push((error as Error)?.stack ?? String(error));
  const timers = createTimers(onError);
  const engine = createEngine({ timers, now: options.now ?? Date.now, onError });
  const window = { width, height, fontScale };
  const device: Device = {
    isDark,
    errors,
    requests: [],
    shown: [],
    emit: engine.emit,
    after: (ms, run) => timers.forApp.setTimeout(run, ms),
    window,
    insets: barsOf(window),
    secrets: new Map(options.secrets ?? [[LANGUAGE, language]]),
    // The bundle knows the hosted service; what it asks there is asked of the one at hand.
    atHand: (url) => url.replace(/^(http|ws)s?:\/\/[^/]+/, service.replace(/^http/, '$1')),
  };
  const surface = createSurface({
    layOut: await createLayout(device.insets),
    window,
    insets: device.insets,
    toApp: engine.toApp,
    onFocus: (view) => keyboard.focus(view),
    onBlur: (view) => keyboard.blur(view),
    onLed: (view) => reader.lead(view),
    onLaidOut: () => keyboard.leaveWhatIsGone(),
    onShrunk: (scroller) => keyboard.keepInSight(scroller),
  });
  const keyboard = createKeyboard(device, surface);
  const finger = createFinger(device, surface, keyboard, settle);
  const reader = createReader(surface, keyboard, settle);
  const navigation = createNavigation(surface, engine.toApp);

  /** Done when nothing is asked of the service, nothing drawn and nothing about to happen. */
  async function settle(): Promise<void> {
    const end = performance.now() + PATIENCE_MS;
    const isBusy = () => timers.isBusy() || surface.isBusy() || device.requests.some(({ isDone }) => !isDone);
    for (let quietSince = performance.now(); performance.now() < end; await wait(5)) {
      if (isBusy()) quietSince = performance.now();
      else if (performance.now() - quietSince > QUIET_MS) return;
    }
  }

  const texts = () => surface.shown(isText).map(textOf);
  const heard = () => surface.heard(isText).map(textOf);

  /** By testID, by label or by the words in it: the first that a finger gets at, else the one drawn last. */
  function find(name: string | RegExp, test?: (view: View) => boolean): View {
    const isMeant = (called = '') => (typeof name === 'string' ? called === name : name.test(called));
    const found = surface.shown(test).filter((view) => isMeant(view.props.testID) || isMeant(nameOf(view)));
    const view = found.find(finger.reaches) ?? found.at(-1);
    if (!view) throw new Error(`“${name}” isn't on the screen. There is: ${texts().join(' · ')}`);
    return view;
  }

  const press = (name: string | RegExp) =>
    finger.press(find(name, (view) => isButton(view) || isField(view)));

  /** Types where the cursor is, in place of what is there. */
  async function type(text: string): Promise<void> {
    keyboard.type(text);
    await settle();
  }

  async function fill(name: string | RegExp, text: string): Promise<void> {
    await finger.press(find(name, isField));
    await type(text);
  }

  /** The keyboard's own key, which goes on to the next field or sends. */
  async function submit(): Promise<void> {
    keyboard.submit();
    await settle();
  }

  async function signIn(username: string): Promise<void> {
    await fill('login-username', username);
    await submit();
    await type(DEMO_PASSWORD);
    await submit();
  }

  /** Android's own way back, which first lowers the keyboard. */
  async function goBack(): Promise<void> {
    if (keyboard.isUp()) keyboard.lower();
    else device.emit('hardwareBackPress');
    await settle();
  }

  async function turn(): Promise<void> {
    Object.assign(window, { width: window.height, height: window.width });
    Object.assign(device.insets, barsOf(window));
    device.emit('didUpdateDimensions', dimensions(device));
    surface.layOutAnew();
    await settle();
  }

  async function open(route: string, params?: object): Promise<void> {
    navigation.open(route, params);
    await settle();
  }

  engine.start({
    bundle: appBundle(),
    name: expo.name,
    modules: nativeModules(device),
    elements: surface.elements,
    natives: {
      nativeFabricUIManager: surface.renderer,
      nativePerformanceNow: finger.now,
      expo: expoModules(device),
    },
  });
  await settle();
  if (!surface.all().length) throw new Error(`The app shows nothing.\n${errors.join('\n')}`);

  return {
    device,
    errors,
    finger,
    keyboard,
    surface,
    fill,
    find,
    goBack,
    /** The texts that a screen reader gets at. */
    heard,
    open,
    press,
    reader,
    settle,
    signIn,
    submit,
    texts,
    turn,
    type,
    routes: navigation.routes,
    stop: timers.stop,
  };
}
