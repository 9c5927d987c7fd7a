import type { GestureResponderEvent, HostInstance, ViewProps } from 'react-native';

import { createPressMemory, type Sight, type Thing } from './createPressMemory';

/** Every control is at least as large as a finger; what is smaller is a part of it. */
const FINGER = 40;

const presses = createPressMemory(({ control }) => sightOf(control as HostInstance));

/**
 * Properties of the view around the app, which take the presses that were meant for what lay under the finger
 * before.
 */
export const TAKES_STRAY_PRESSES: ViewProps = {
  onStartShouldSetResponderCapture: ({ target, nativeEvent }: GestureResponderEvent) => {
    const { pageX: x, pageY: y, timestamp: time } = nativeEvent;
    return !presses.take({ ...sightOf(controlAround(target as HostInstance)), x, y, time });
  },
  // The finger scrolls.
  onTouchCancel: presses.forget,
};

/**
 * Call after a press on a button such as plus, which is pressed as fast as the finger can: the next tap there
 * counts, too.
 */
export const awaitNextPress = presses.forget;

/** Call before things move or go: a press that was aimed at one of them then presses nothing else. */
export const leavePlaces = (things: Iterable<Thing>) => presses.leave(things, performance.now());

function controlAround(touched: HostInstance): HostInstance {
  const { width, height } = touched.getBoundingClientRect();
  const around = touched.parentElement as HostInstance | null;
  return around && Math.min(width, height) < FINGER ? controlAround(around) : touched;
}

function sightOf(control: HostInstance): Sight {
  return { control: control.isConnected ? control : null, words: control.textContent };
}
