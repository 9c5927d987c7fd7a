/*
 * Checks that the sign-out question warns of unfinished bills while drafts are stored, and no
 * longer does once they are cleared.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { clearAllBillDrafts, saveBillDraft } from '@/features/billing/bill/billDrafts';
import { startBills } from '@/features/billing/bill/openBills';
import { renderInApp } from '@/testing/renderInApp';

import { MoreScreen } from './MoreScreen';

it('says that unfinished bills go with the sign-out, when there are any', async () => {
  await renderInApp(<MoreScreen navigation={{ navigate: jest.fn() }} />);
  // Saving after the render works because the dialog looks for drafts when it opens.
  await saveBillDraft('asha', 'main', startBills());
  fireEvent.press(screen.getByTestId('sign-out-item'));
  expect(await screen.findByText(/^The unfinished bills/)).toBeVisible();

  fireEvent.press(screen.getByText('Cancel'));
  await clearAllBillDrafts();
  // The earlier answer stays until the new one arrives, hence `waitFor`.
  fireEvent.press(screen.getByTestId('sign-out-item'));
  await waitFor(() => expect(screen.queryByText(/^The unfinished bills/)).not.toBeOnTheScreen());
});
