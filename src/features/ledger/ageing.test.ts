/*
 * Checks how `ageingOf` adds up accounts, with a row for each rule that its name states.
 */
import { ageingOf } from './ageing';

/**
 * The row type isn't exported, so it is inferred from the parameter, which may be undefined
 * because it has a default.
 */
type Account = Parameters<typeof ageingOf>[0] extends readonly (infer Row)[] | undefined ? Row : never;

const account = (balance: number, overdue: number | null = 0, dueWithin7Days = 0): Account => ({
  balance,
  overdue,
  dueWithin7Days,
});

// In the second row 1200.7 - 500.3 leaves 700.4 for later.
it.each([
  [
    'no part of a paisa is left over',
    [account(300.3, 100.1, 200.2)],
    { owed: 300.3, overdue: 100.1, week: 200.2, later: 0 },
  ],
  [
    'an advance pays no other debt',
    [account(1200.7, 500.3), account(-250), account(-500, 50)],
    { owed: 1200.7, overdue: 500.3, week: 0, later: 700.4 },
  ],
  [
    'without due dates all is due later',
    [account(493, null)],
    { owed: 493, overdue: 0, week: 0, later: 493 },
  ],
  [
    'what is due later is never less than nothing',
    [account(1000, 1200)],
    { owed: 1000, overdue: 1200, week: 0, later: 0 },
  ],
])('%s', (_rule, accounts, ageing) => {
  expect(ageingOf(accounts)).toEqual(ageing);
});
