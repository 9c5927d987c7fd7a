import { act } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

interface TestWindow {
  width: number;
  height: number;
  fontScale?: number;
}

/** Runs the test in the window of another device; an open screen sees it turn. */
export function setWindow({ width, height, fontScale = 1 }: TestWindow): void {
  const window = { width, height, fontScale, scale: 1 };
  act(() => Dimensions.set({ window, screen: window }));
}
