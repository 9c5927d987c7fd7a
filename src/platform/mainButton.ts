import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Lets Ctrl+Enter press a button, where there is such a key. */
export function useMainButton(_button: RefObject<View | null>): void {}
