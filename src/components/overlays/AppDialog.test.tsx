/*
 * Opens a delete question from a button on a small screen and checks the dialog as its user meets
 * it: the content reaches the session, the screen reader is led to the title and back, and no way
 * out works while the action runs. Each test renders the screen, then opens the dialog and waits
 * for its title before it looks further.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useRef, useState } from 'react';
import { AccessibilityInfo, type View } from 'react-native';

import { useAuth } from '@/session/useAuth';
import { renderInApp } from '@/testing/renderInApp';

import { AppDialog } from './AppDialog';
import { AppButton } from '../buttons/AppButton';
import { Text } from '../display/Text';

function Cashier() {
  return <Text>{useAuth().user?.displayName ?? 'Nobody'}</Text>;
}

/** A screen where a bill can be deleted after a question. */
function BillScreen({ isDeleting = false }) {
  const [isAsking, setIsAsking] = useState(false);
  const opener = useRef<View>(null);
  return (
    <>
      <AppButton ref={opener} title="Delete bill" onPress={() => setIsAsking(true)} />
      <AppDialog
        visible={isAsking}
        title="Delete this bill?"
        confirmLabel="Delete"
        onConfirm={() => setIsAsking(false)}
        loading={isDeleting}
        onDismiss={() => setIsAsking(false)}
        returnFocusRef={opener}
        testID="ask"
      >
        <Cashier />
      </AppDialog>
    </>
  );
}

async function askToDelete() {
  fireEvent.press(screen.getByText('Delete bill'));
  return screen.findByText('Delete this bill?');
}

test('the content of a dialog knows who is signed in', async () => {
  await renderInApp(<BillScreen />);
  await askToDelete();
  expect(screen.getByText('Asha Nair')).toBeOnTheScreen();
});

test('the screen reader goes to the title of a dialog and then back to what opened it', async () => {
  const isListenedTo = (props: object) =>
    waitFor(() => {
      // Only the latest event counts. Before the first one there is no last call, and the empty
      // array leaves the element undefined, so the match fails and waitFor tries again.
      const [element] = jest.mocked(AccessibilityInfo.sendAccessibilityEvent).mock.lastCall ?? [];
      expect(element).toMatchObject({ props });
    });
  await renderInApp(<BillScreen />);
  await askToDelete();
  await isListenedTo({ role: 'heading' });
  fireEvent.press(screen.getByText('Cancel'));
  await isListenedTo({ accessibilityLabel: 'Delete bill' });
  // The dialog may leave the tree later than the focus returns, so its absence is waited for.
  await waitFor(() => expect(screen.queryByText('Delete this bill?')).not.toBeOnTheScreen());
});

test('a dialog stays open while its action is under way', async () => {
  await renderInApp(<BillScreen isDeleting />);
  await askToDelete();
  expect(screen.getByRole('button', { name: 'Delete, in progress' })).toBeBusy();
  // Both ways out are tried, the button and the backdrop. Either would set isAsking to false if it
  // reached onDismiss, and the title would go.
  fireEvent.press(screen.getByText('Cancel'));
  fireEvent.press(screen.getByTestId('ask-modal-backdrop'));
  expect(screen.getByText('Delete this bill?')).toBeOnTheScreen();
  expect(screen.getByTestId('ask-modal')).toHaveStyle({ pointerEvents: 'auto' });
});
