import { act, fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { useBadges, useLoadedBadge, useSectionBadge } from './useBadges';

const APPROVES = { ...CASHIER.branches[0]!, permissions: ['inventory.adjust.approve'] };
/**
 * The second branch differs from the first only in its id, which separates the effect of switching
 * from that of the permission that the third lacks.
 */
const USER = {
  ...CASHIER,
  branches: [
    APPROVES,
    { ...APPROVES, branchId: 'branch-2' },
    { ...CASHIER.branches[0]!, branchId: 'branch-3' },
  ],
};

function StockTab() {
  const { selectBranch } = useAuth();
  const { setBadge } = useBadges();
  const { count, hint = 'nothing to approve' } = useSectionBadge('Stock');
  return (
    <>
      <Text>{`${count}: ${hint}`}</Text>
      {[2.7, 1, -1, NaN].map((value) => (
        <Text key={value} onPress={() => setBadge('Stock', value)}>{`Set ${value}`}</Text>
      ))}
      {USER.branches.map(({ branchId }) => (
        <Text key={branchId} onPress={() => void selectBranch(branchId)}>
          {branchId}
        </Text>
      ))}
    </>
  );
}

test('a tab counts what this user can act on at this branch', async () => {
  await renderInApp(<StockTab />, { server: fakeServer({}, USER) });
  const shownAfter = async (text: string) => {
    await act(async () => fireEvent.press(screen.getByText(text)));
    // The pattern fits both the hint for waiting adjustments and the one for none, so the same
    // query finds the tab at any count.
    return screen.getByText(/approv/).children.join('');
  };

  expect(await shownAfter('Set 2.7')).toBe('2: 2 stock adjustments waiting for approval');
  expect(await shownAfter('Set NaN')).toBe('0: nothing to approve');
  expect(await shownAfter('Set 1')).toBe('1: 1 stock adjustment waiting for approval');
  expect(await shownAfter('branch-2')).toBe('0: nothing to approve');
  // The count of 1 set here earlier doesn't come back with the branch; a screen has to hand it
  // over again.
  expect(await shownAfter('branch-1')).toBe('0: nothing to approve');
  expect(await shownAfter('branch-3')).toBe('0: nothing to approve');
  // The number is valid, but without the permission badgeOf answers 0 and gives no hint.
  expect(await shownAfter('Set 2.7')).toBe('0: nothing to approve');
});

/** A screen that finds three adjustments waiting whenever it loads. */
function Screen() {
  const [loadedAt, setLoadedAt] = useState<Date | null>(null);
  // The count is 3 from the first drawing on, so a press on Load changes nothing but the time.
  // That alone must be enough to replace the 1 set by the tab.
  useLoadedBadge('Stock', 3, loadedAt);
  return <Text onPress={() => setLoadedAt(new Date())}>Load</Text>;
}

test('the latest screen that has loaded tells the count, also when its own is unchanged', async () => {
  const tabAndScreen = (
    <>
      <StockTab />
      <Screen />
    </>
  );
  await renderInApp(tabAndScreen, { server: fakeServer({}, USER) });
  for (const [pressed, count] of [
    ['Set 1', '1'],
    ['Load', '3'],
  ] as const) {
    await act(async () => fireEvent.press(screen.getByText(pressed)));
    expect(screen.getByText(/waiting for approval/)).toHaveTextContent(new RegExp(`^${count}`));
  }
});
