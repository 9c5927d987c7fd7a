import { useSyncExternalStore } from 'react';
import { Keyboard, useWindowDimensions } from 'react-native';

import { useSafeInsets } from './useResponsive';

interface KeyboardState {
  visible: boolean;
  height: number;
}

/** With less height than this above the keyboard, a form can hardly be read. */
const CRAMPED_HEIGHT = 480;
/** With less than this, at the normal text size, the field that is typed in has no room beside title and buttons. */
const TIGHT_HEIGHT = 200;

/** Whether the software keyboard is up, and how high it is; also for what opens while it is up already. */
export function useKeyboardVisible(): KeyboardState {
  const visible = useSyncExternalStore(onKeyboard, () => Keyboard.isVisible());
  const height = useSyncExternalStore(onKeyboard, keyboardHeight);
  return { visible, height };
}

function onKeyboard(tell: () => void): () => void {
  const listeners = [
    Keyboard.addListener('keyboardDidShow', tell),
    Keyboard.addListener('keyboardDidHide', tell),
  ];
  return () => listeners.forEach((listener) => listener.remove());
}

function keyboardHeight(): number {
  // A browser has no measures of its keyboard, and never calls it visible.
  return Keyboard.isVisible() ? Math.max(0, Keyboard.metrics()?.height ?? 0) : 0;
}

/** Whether the keyboard leaves too little room for the rest of the screen. */
export function useKeyboardCramped(): boolean {
  const { height: windowHeight } = useWindowDimensions();
  const { visible, height } = useKeyboardVisible();
  return visible && windowHeight - height < CRAMPED_HEIGHT;
}

/** Whether the keyboard leaves room for the field that is typed in and for little else, as on a phone on its side. */
export function useKeyboardTight(): boolean {
  const { height: windowHeight, fontScale = 1 } = useWindowDimensions();
  const { top, bottom } = useSafeInsets();
  const { visible, height } = useKeyboardVisible();
  return visible && windowHeight - top - bottom - height < TIGHT_HEIGHT * fontScale;
}
