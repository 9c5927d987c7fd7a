/*
 * Presses chips of a `FilterChips` with several choices and checks the list that `onChange`
 * receives.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { FilterChips } from './FilterChips';

const SCHEDULES = ['H', 'H1', 'X'].map((value) => ({ value, label: `Schedule ${value}` }));

it('adds to and takes from several choices, in the order of the chips', () => {
  const narrow = jest.fn();
  const chips = (value: string[]) => (
    <PaperProvider theme={lightTheme}>
      <FilterChips multi options={SCHEDULES} value={value} onChange={narrow} />
    </PaperProvider>
  );
  // 'withdrawn' has no chip, so the next change drops it; H comes before X although it was pressed
  // later.
  const { rerender } = render(chips(['X', 'withdrawn']));
  fireEvent.press(screen.getByText('Schedule H'));
  expect(narrow).toHaveBeenLastCalledWith(['H', 'X']);
  // The chips keep no choice of their own, so the new one is handed back before the next press.
  rerender(chips(['H', 'X']));
  fireEvent.press(screen.getByText('Schedule X'));
  expect(narrow).toHaveBeenLastCalledWith(['H']);
});
