/*
 * Walks through the gallery as a user would, in one render whose state carries over from step to
 * step. The bare `getByText` calls are checks as well, since they throw when nothing matches.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { renderInApp } from '@/testing/renderInApp';

import { DesignSystemScreen } from './DesignSystemScreen';

it('shows the whole kit, in the light and in the dark', async () => {
  await renderInApp(<DesignSystemScreen />);
  screen.getByText(/identity tones, light theme$/);
  screen.getByText('₹6,220.00 paid in 6 ways');

  fireEvent.press(screen.getByRole('switch', { name: 'Dark theme' }));
  screen.getByText(/identity tones, dark theme$/);

  fireEvent.press(screen.getByText('New sample data'));
  screen.getByText('₹8,398.00 paid in 6 ways');
  // "empty" comes last, so that its text is the one left to find.
  for (const state of ['error', 'stale', 'switching', 'locked', 'empty']) {
    fireEvent.press(screen.getByTestId(`design-state-${state}`));
  }
  screen.getByText('No suppliers yet');

  // The first press opens the dialog, the second confirms it.
  fireEvent.press(screen.getByText('Delete sample'));
  fireEvent.press(screen.getByText('Delete draft'));
  await screen.findByText('Draft deleted');
});
