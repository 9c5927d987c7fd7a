/*
 * Checks how the boundary and screens that load late behave while their file can't be fetched. A
 * fake loader fails until a test puts the file in reach, and counts how often it was asked. One
 * test covers a screen that is needed, the other an addition that the page can do without.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { laterScreens } from '@/navigation/laterScreens';
import { renderInApp } from '@/testing/renderInApp';

import { ScreenBoundary } from './ScreenBoundary';

const Customers = () => <Text>Customers</Text>;

/** A file that a browser can't fetch until the network is back. */
function farFile() {
  // One object shared by the test and the loader: the test flips `isInReach`, and the next load
  // sees it.
  const file = { isInReach: false, asked: 0 };
  const load = async () => {
    // Counted before the failure, so that refused loads count too.
    file.asked += 1;
    if (!file.isInReach) throw new Error('No network');
    return { Customers };
  };
  return { file, load };
}

it('asks once for a screen that is out of reach, says so, and opens it when it is tried again', async () => {
  const { file, load } = farFile();
  const Later = laterScreens(load)('Customers') as typeof Customers;
  // React reports what the boundary has caught.
  jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
  await renderInApp(
    <ScreenBoundary>
      <Later />
    </ScreenBoundary>,
  );
  expect(await screen.findByText("Couldn't load this")).toBeVisible();
  // A higher count would mean that the failed load was repeated before anybody pressed the button.
  expect(file.asked).toBe(1);

  file.isInReach = true;
  await act(() => new Promise((resolve) => setTimeout(resolve, 1000)));
  await act(async () => void fireEvent.press(screen.getByText('Try again')));
  expect(await screen.findByText('Customers')).toBeVisible();
});

it('does without an addition that is out of reach', async () => {
  const { file, load } = farFile();
  const Later = laterScreens(load, { canWait: true })('Customers') as typeof Customers;
  await renderInApp(
    <ScreenBoundary>
      <Text>Sales</Text>
      <Later />
    </ScreenBoundary>,
  );
  // Had the failed load reached the boundary, its error state would stand in the place of this
  // text.
  expect(await screen.findByText('Sales')).toBeVisible();
  expect(file.asked).toBe(1);
});
