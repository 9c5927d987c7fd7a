/*
 * Renders the stepper with four order steps and checks the label that a screen reader gets, for a
 * known status and an unknown one.
 */
import { render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { StatusStepper } from './StatusStepper';

const ORDER_STEPS = [
  { key: 'Draft', label: 'Draft' },
  { key: 'Sent', label: 'Sent' },
  { key: 'Received', label: 'Received' },
  { key: 'Closed', label: 'Closed' },
];

// A status that is not among the steps is treated as the first one, so the record reads as
// 'Draft'.
it.each([
  { current: 'Sent', spoken: 'Sent, step 2 of 4' },
  { current: 'OnTheMoon', spoken: 'Draft, step 1 of 4' },
])('says where a record with the status $current stands', ({ current, spoken }) => {
  render(
    <PaperProvider theme={lightTheme}>
      <StatusStepper steps={ORDER_STEPS} current={current} />
    </PaperProvider>,
  );
  expect(screen.getByLabelText(spoken)).toBeOnTheScreen();
});
