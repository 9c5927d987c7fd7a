/*
 * Counts a flash by the animation it starts: one tree is rerendered with a row of keys, and after
 * each step the spy on `Animated.timing` tells whether a call was made. The five booleans of a
 * case stand for the keys 0, 1, 1, null and 2, in that order.
 */
import { render } from '@testing-library/react-native';
import { Animated, View } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { MotionProvider } from '@/components/motion/MotionProvider';
import { lightTheme } from '@/theme/theme';

import { FlashOverlay } from './FlashOverlay';

it.each([
  { name: 'at each new key, but not when the key goes away', flashes: [false, true, false, false, true] },
  { name: 'when first shown, if asked to', onMount: true, flashes: [true, true, false, false, true] },
  {
    name: 'never under reduced motion',
    reduced: true,
    onMount: true,
    flashes: [false, false, false, false, false],
  },
])('flashes $name', ({ onMount, reduced, flashes }) => {
  const animate = jest.spyOn(Animated, 'timing');
  const overlay = (flashKey: unknown) => (
    <MotionProvider override={reduced}>
      <PaperProvider theme={lightTheme}>
        <FlashOverlay flashKey={flashKey} onMount={onMount} />
      </PaperProvider>
    </MotionProvider>
  );
  const { rerender } = render(<View />);
  const seen = [0, 1, 1, null, 2].map((flashKey) => {
    // Calls left over from the step before would otherwise count as a flash of this key.
    animate.mockClear();
    rerender(overlay(flashKey));
    return animate.mock.calls.length > 0;
  });
  expect(seen).toEqual(flashes);
});
