import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Does nothing on Android; in a browser Ctrl+Enter presses the button. */
export function useMainButton(_button: RefObject<View | null>): void {}
