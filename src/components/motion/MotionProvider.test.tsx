/*
 * Checks how the system's setting passes through nested providers to `useMotion`, `useFocusLoop`
 * and `FadeInView`. The first test replaces the system's answer and its listener, the second
 * compares an entrance without and with an override.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Text } from 'react-native';

import { FadeInView } from './FadeInView';
import { useFocusLoop } from './LoopRegistry';
import { MotionProvider } from './MotionProvider';
import { useMotion } from './useMotion';

function Moving() {
  const { reduced, systemReduced } = useMotion();
  // Builds no animation, as only the answer counts; with no `LoopRegistry` above there is no slot
  // to wait for.
  const isLooping = useFocusLoop(() => undefined);
  return <Text>{JSON.stringify({ reduced, systemReduced, isLooping })}</Text>;
}

const STILL = '{"reduced":true,"systemReduced":true,"isLooping":false}';
const MOVING = '{"reduced":false,"systemReduced":false,"isLooping":true}';

it('follows the system, which nothing in the app can overrule', async () => {
  let tell: (isReduced: boolean) => void = () => {};
  jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValue(true);
  jest.spyOn(AccessibilityInfo, 'addEventListener').mockImplementation((_event, listener) => {
    // Keeps the provider's listener so that the test can announce a change itself. Only the outer
    // provider subscribes, as the inner one has a context above it.
    tell = listener as unknown as typeof tell;
    return { remove: () => {} } as ReturnType<typeof AccessibilityInfo.addEventListener>;
  });
  render(
    <MotionProvider>
      <MotionProvider override={false}>
        <Moving />
      </MotionProvider>
    </MotionProvider>,
  );
  // Has to wait: the setting comes from a promise, and until then the provider takes motion as
  // allowed.
  expect(await screen.findByText(STILL)).toBeOnTheScreen();
  act(() => tell(false));
  expect(screen.getByText(MOVING)).toBeOnTheScreen();
});

it('shows at once what would otherwise fade in', async () => {
  const entrance = (
    <FadeInView>
      <Text>Sales</Text>
    </FadeInView>
  );
  const { unmount } = render(entrance);
  expect(screen.getByText('Sales')).not.toBeVisible();
  // `FadeInView` decides at mount whether it moves, so the override needs a fresh one.
  unmount();
  render(<MotionProvider override>{entrance}</MotionProvider>);
  // Lets the provider's question to the system be answered inside `act`.
  await act(async () => {});
  expect(screen.getByText('Sales')).toBeVisible();
});
