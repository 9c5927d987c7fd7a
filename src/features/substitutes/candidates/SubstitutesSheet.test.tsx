/*
 * Renders the sheet and its body inside the app's test setup and checks them by what a user can
 * see and press. The tests share one quiet lookup with two candidates and spread their own changes
 * over it. Promises that are settled by hand hold an addition open, so that the state in between
 * can be checked.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';

import { ApiError } from '@/api/ApiError';
import { CASHIER, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { SubstituteCandidate, SubstituteLookup } from './substitute';
import { SubstitutesBody } from './SubstitutesBody';
import { SubstitutesSheet } from './SubstitutesSheet';

/**
 * Has no flags and one price for all its stock; tests that need more spread over it.
 */
const calpol: SubstituteCandidate = {
  productId: 'calpol',
  name: 'Calpol 650',
  manufacturerName: 'Meridian',
  composition: 'Paracetamol 650 mg',
  sellableUnits: 40,
  baseUnit: 'Tablet',
  mrpPerPackLow: 30,
  mrpPerPackHigh: 30,
  packName: 'Strip of 15',
  nearestExpiry: '2027-08-31',
  flags: [],
  reviewRequired: false,
  sources: ['ExactComposition'],
  groups: [],
};
/**
 * Matched, with no notice, warning or count, so whatever a test sees beyond the list comes from
 * its own change. The second candidate differs only in id and name, and is there to show that
 * adding one locks the other.
 */
const lookup: SubstituteLookup = {
  productName: 'Dolo 650',
  schedule: 'NotScheduled',
  notice: null,
  reviewRequired: false,
  compositionStatus: 'Matched',
  compositionMessage: null,
  candidates: [calpol, { ...calpol, productId: 'pacimol', name: 'Pacimol 650' }],
  excluded: null,
  approvedGroups: 0,
  groupsAwaitingApproval: 0,
};
const line = { product: { name: 'Dolo 650' } };
/**
 * The same cashier with one permission more, so a difference on the screen can come only from that
 * permission.
 */
const MANAGER = { ...CASHIER, orgWidePermissions: ['catalog.substitutes.manage'] };

/**
 * The async act lets the promises started by a press settle their state before the next check.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) => act(async () => fireEvent.press(target));

test('one candidate at a time goes on the bill, and a failure is told in the sheet', async () => {
  // Does nothing until onAdd is called; from then on it rejects the promise of that call.
  let refuse: (error: Error) => void = () => {};
  const onAdd = jest.fn(() => new Promise<void>((_resolve, reject) => (refuse = reject)));
  const onDismiss = jest.fn();
  await renderInApp(<SubstitutesSheet line={line} data={lookup} onAdd={onAdd} onDismiss={onDismiss} />);
  expect(await screen.findByText('Instead of Dolo 650')).toBeOnTheScreen();

  const add = screen.getByRole('button', { name: 'Add Calpol 650 to the bill' });
  await press(add);
  await press(add);
  await press(screen.getByRole('button', { name: 'Add Pacimol 650 to the bill' }));
  // Three presses make one call: the second hits the same button and the third the other
  // candidate's, both while the first addition is still pending.
  expect(onAdd.mock.calls).toEqual([[calpol]]);

  await act(async () => refuse(new Error('The product is gone.')));
  expect(screen.getByText('The product is gone.')).toBeOnTheScreen();
  // The failure ends the busy state, so the same candidate can be tried again.
  expect(add).toBeEnabled();

  await press(screen.getByRole('button', { name: 'Close' }));
  // The line is still passed and the sheet stays open, since onDismiss is a mock; the message is
  // gone because closing cleared it.
  expect(screen.queryByText('The product is gone.')).toBeNull();
  expect(onDismiss).toHaveBeenCalled();
});

// With an error and no data the sheet shows the message and the retry in place of the list.
test('substitutes that could not be looked up are looked up again', async () => {
  const onRetry = jest.fn();
  const sheet = { line, onRetry, onAdd: jest.fn(), onDismiss: jest.fn() };
  const error = new ApiError({ status: 500, message: 'Something went wrong.' });
  await renderInApp(<SubstitutesSheet {...sheet} error={error} />);
  expect(await screen.findByText('Something went wrong.')).toBeOnTheScreen();
  await press(screen.getByRole('button', { name: 'Try again' }));
  expect(onRetry).toHaveBeenCalled();
});

// The second row has the same unmatched status as the third; its one approved group alone brings
// the text for a finished comparison.
test.each([
  ['the same composition', {}, 'Nothing with the same composition'],
  ['an approved group', { compositionStatus: 'NotStructured', approvedGroups: 1 }, 'Nothing with the same'],
  ['nothing to go by', { compositionStatus: 'NotStructured' }, 'Only products with the same confirmed'],
])('an empty list tells what was looked for: %s', async (_case, change, told) => {
  await renderInApp(<SubstitutesBody data={{ ...lookup, ...change, candidates: null }} />);
  expect(within(screen.getByTestId('substitutes-empty')).getByText(told, { exact: false })).toBeVisible();
});

test('only who manages substitutes is led to the composition and the groups', async () => {
  const data = {
    ...lookup,
    compositionStatus: 'NotStructured',
    compositionMessage: 'No composition yet.',
    approvedGroups: 2,
  };
  const body = <SubstitutesBody data={data} onAddComposition={jest.fn()} onOpenGroups={jest.fn()} />;
  // Counts both buttons at once, and gives 0 instead of throwing when there are none.
  const ways = () => screen.queryAllByRole('button', { name: /Add composition|Substitution groups/ }).length;

  await renderInApp(body);
  expect(screen.getByText('No composition yet.')).toBeVisible();
  expect(ways()).toBe(0);
  // The first tree has to go, so that the next count is taken from the manager's screen alone.
  screen.unmount();

  await renderInApp(body, { server: fakeServer({}, MANAGER) });
  expect(ways()).toBe(2);
});
