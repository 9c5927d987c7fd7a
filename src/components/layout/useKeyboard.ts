import { useEffect, useState } from 'react';
import { Keyboard, useWindowDimensions, type KeyboardEvent } from 'react-native';

interface KeyboardState {
  visible: boolean;
  height: number;
}

const HIDDEN_KEYBOARD: KeyboardState = { visible: false, height: 0 };

/** With less height than this above the keyboard, a form can hardly be read. */
const CRAMPED_HEIGHT = 480;

/** Whether the software keyboard is up, and how high it is. */
export function useKeyboardVisible(): KeyboardState {
  const [keyboard, setKeyboard] = useState(HIDDEN_KEYBOARD);

  useEffect(() => {
    const show = (event?: KeyboardEvent) =>
      setKeyboard({ visible: true, height: Math.max(0, event?.endCoordinates?.height ?? 0) });
    const listeners = [
      Keyboard.addListener('keyboardDidShow', show),
      Keyboard.addListener('keyboardDidHide', () => setKeyboard(HIDDEN_KEYBOARD)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);

  return keyboard;
}

/** Whether the keyboard leaves too little room for the rest of the screen. */
export function useKeyboardCramped(): boolean {
  const { height: windowHeight } = useWindowDimensions();
  const { visible, height } = useKeyboardVisible();
  return visible && windowHeight - height < CRAMPED_HEIGHT;
}
