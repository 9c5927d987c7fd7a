/*
 * Uses a bare consumer of the recent picks to check their order, their limit, and that they belong
 * to one user at one branch.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { useRecentPicks } from './useRecentPicks';

const USER = {
  ...CASHIER,
  branches: [...CASHIER.branches, { ...CASHIER.branches[0]!, branchId: 'branch-2' }],
};

/**
 * Prints a pick known by productId in brackets, to tell it from one known by id.
 */
function Counter() {
  const { selectBranch, signOut } = useAuth();
  const { picks, remember } = useRecentPicks<{ id?: string; productId?: string }>();
  return (
    <>
      <Text testID="picks">{picks.map(({ id, productId }) => id ?? `(${productId})`).join(' ')}</Text>
      {['a', 'b', 'c', 'd', 'e', 'f'].map((id) => (
        <Text key={id} onPress={() => remember({ id })}>
          {id}
        </Text>
      ))}
      <Text onPress={() => remember({ productId: 'd' })}>d again</Text>
      <Text onPress={() => void selectBranch('branch-2')}>Other branch</Text>
      <Text onPress={() => void signOut()}>Sign out</Text>
    </>
  );
}

test('the last five products picked stay at hand for one user at one branch', async () => {
  await renderInApp(<Counter />, { server: fakeServer({}, USER) });
  const picksAfter = async (...presses: string[]) => {
    // Each press gets an act of its own, so its update is rendered before the next one.
    for (const text of presses) await act(async () => fireEvent.press(screen.getByText(text)));
    return screen.getByTestId('picks').children.join('');
  };

  // The sixth pick pushes out a, the oldest.
  expect(await picksAfter('a', 'b', 'c', 'd', 'e', 'f')).toBe('f e d c b');
  // A productId of d matches the earlier id d, so the new pick replaces it and moves to the front.
  expect(await picksAfter('d again')).toBe('(d) f e c b');
  expect(await picksAfter('Other branch')).toBe('');
  expect(await picksAfter('a')).toBe('a');
  // A pick made after signing out isn't kept either.
  expect(await picksAfter('Sign out', 'b')).toBe('');
});
