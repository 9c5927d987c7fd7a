/*
 * Presses through the chip and its picker inside the rendered app, with the fake server's user
 * given two branches where a choice is needed. The cases cover a switch that succeeds, one that
 * fails, and a user with nothing to choose.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { AuthContext, useAuth } from '@/session/useAuth';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { BranchChip } from './BranchChip';

const [mainShop] = CASHIER.branches;
/**
 * The second branch copies the first and differs in id, name and code, which the picker's labels
 * show.
 */
const USER = {
  ...CASHIER,
  branches: [mainShop!, { ...mainShop!, branchId: 'branch-2', name: 'Station Road', code: 'STN' }],
};

/**
 * The async act lets the promise of a switch settle before the next check.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) => act(async () => fireEvent.press(target));

test('a user with several branches changes to another one', async () => {
  await renderInApp(<BranchChip />, { server: fakeServer({}, USER) });
  await press(screen.getByRole('button', { name: 'Branch: Main shop' }));
  expect(screen.getByRole('radio', { name: /Main shop/ })).toBeChecked();

  await press(screen.getByRole('radio', { name: /Station Road \(STN\)/ }));
  expect(screen.getByText('Working in Station Road')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Branch: Station Road' })).toBeVisible();
  // The rows can outlast the closing for a moment, hence the wait.
  await waitFor(() => expect(screen.queryAllByRole('radio').length).toBe(0));
});

test('a change that fails is told, and the picker stays open for another try', async () => {
  // Overrides selectBranch alone and takes the rest from the surrounding session. The error has no
  // message, so the general text is shown.
  const FullDevice = () => {
    const selectBranch = () => Promise.reject(new Error());
    return (
      <AuthContext value={{ ...useAuth(), selectBranch }}>
        <BranchChip />
      </AuthContext>
    );
  };
  await renderInApp(<FullDevice />, { server: fakeServer({}, USER) });
  await press(screen.getByRole('button', { name: 'Branch: Main shop' }));
  await press(screen.getByRole('radio', { name: /Station Road/ }));
  expect(screen.getByText("Couldn't switch the branch.")).toBeOnTheScreen();
  expect(screen.getByRole('radio', { name: /Main shop/ })).toBeChecked();
});

test('the only branch is shown without a choice', async () => {
  await renderInApp(<BranchChip />);
  // The name is still announced, but from a plain view instead of a button.
  expect(screen.getByLabelText('Branch: Main shop')).toBeVisible();
  expect(screen.queryByRole('button')).toBeNull();
});
