/*
 * Pins down where a match ends and a difference begins, and that the pill stays away while the
 * difference is not a number.
 */
import { render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { ReconciliationPill } from './ReconciliationPill';

// The limit of 0.005 itself already counts as a difference and reads ₹0.01, while 0.004 on either
// side still matches and shows the invoice total.
test.each([
  [0.004, 'Matches invoice', '₹1,200.00'],
  [-0.004, 'Matches invoice', '₹1,200.00'],
  [0.005, 'Differs from invoice by', '₹0.01'],
  ['-0.4', 'Differs from invoice by', '-₹0.40'],
])('a difference of %s rupees reads "%s %s"', (difference, verdict, amount) => {
  render(
    <PaperProvider theme={lightTheme}>
      <ReconciliationPill difference={difference} invoiceTotal={1200} />
    </PaperProvider>,
  );
  expect(screen.getByText(verdict)).toBeOnTheScreen();
  expect(screen.getByText(amount)).toBeOnTheScreen();
});

// Null, an empty text and a dash each end up as NaN.
test.each([[null], [''], ['–']])('nothing is claimed while the difference is unknown (%j)', (difference) => {
  render(
    <PaperProvider theme={lightTheme}>
      <ReconciliationPill difference={difference} invoiceTotal={1200} />
    </PaperProvider>,
  );
  expect(screen.queryByText(/invoice/)).toBeNull();
});
