/*
 * Checks the text a change is shown with, the words a screen reader gets, and that a missing value
 * draws nothing.
 */
import { render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { DeltaChip } from './DeltaChip';

// Covers the borders: 0.005 already counts as a change, 9.5% stays below 10 and keeps its decimal,
// 12.5% is rounded to 13%, and a numeric string works too.
it.each([
  { value: 0.004, shown: 'No change vs last week', spoken: 'No change vs last week' },
  { value: 0.005, shown: '▲ 0.5% vs last week', spoken: 'Up 0.5% vs last week' },
  { value: 0.095, shown: '▲ 9.5% vs last week', spoken: 'Up 9.5% vs last week' },
  { value: 0.125, shown: '▲ 13% vs last week', spoken: 'Up 13% vs last week' },
  { value: '-0.054', shown: '▼ 5.4% vs last week', spoken: 'Down 5.4% vs last week' },
])('states a change of $value as "$shown"', ({ value, shown, spoken }) => {
  render(
    <PaperProvider theme={lightTheme}>
      <DeltaChip value={value} label="vs last week" />
    </PaperProvider>,
  );
  expect(screen.getByText(shown)).toBeOnTheScreen();
  expect(screen.getByLabelText(spoken)).toBeOnTheScreen();
});

it('shows nothing where there is nothing to compare with', () => {
  // Needs no theme provider, since null ends the component before a chip is drawn.
  render(<DeltaChip value={null} />);
  expect(screen.toJSON()).toBeNull();
});
