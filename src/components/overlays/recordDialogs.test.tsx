/*
 * Runs the menu, the dialog of fields and the confirmation as a user would, through small hosts
 * that hold the state a screen would hold. Shelf leads from a menu to a rename dialog whose save
 * the test settles by hand, so that it can act while the save is still pending. Payment keeps the
 * reason typed into a ConfirmDialog and passes in the message for a missing one.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { renderInApp } from '@/testing/renderInApp';

import { ActionSheet } from './ActionSheet';
import { ConfirmDialog } from './ConfirmDialog';
import { FieldsDialog, type DialogValues } from './FieldsDialog';
import { AppButton } from '../buttons/AppButton';

const REFUSED = new ApiError({
  status: 400,
  code: 'validation_failed',
  errors: { Name: ['Shelf 1 is taken.'] },
});

/** A shelf that can be renamed from its menu. */
function Shelf({ save }: { save: (values: DialogValues) => Promise<unknown> }) {
  // One value says which of the two is open, so menu and dialog are never asked to show together,
  // and choosing Rename swaps one for the other in a single update.
  const [open, setOpen] = useState<'menu' | 'name' | null>(null);
  const close = () => setOpen(null);
  return (
    <>
      <AppButton title="More" onPress={() => setOpen('menu')} />
      <ActionSheet
        visible={open === 'menu'}
        title="Shelf 2"
        actions={[{ key: 'rename', label: 'Rename', icon: 'pencil-outline', onPress: () => setOpen('name') }]}
        onDismiss={close}
      />
      <FieldsDialog
        visible={open === 'name'}
        title="Rename shelf"
        fields={[
          { key: 'name', label: 'Name', required: true },
          { key: 'code', label: 'Code' },
        ]}
        initial={{ name: 'Shelf 2', code: null }}
        confirmLabel="Save"
        onConfirm={(values) => save(values).then(close)}
        onDismiss={close}
        testID="shelf"
      />
    </>
  );
}

async function openRename() {
  fireEvent.press(screen.getByText('More'));
  fireEvent.press(await screen.findByText('Rename'));
  return screen.findByTestId('shelf-name');
}

test('a dialog of fields sends once, keeps what was typed when that fails, and begins anew when opened again', async () => {
  // Each call of save puts its promise's reject function here, which leaves the request open until
  // the test calls refuse.
  let refuse = (_reason: Error) => {};
  const save = jest.fn(() => new Promise((_done, fail) => (refuse = fail)));
  await renderInApp(<Shelf save={save} />);

  // Spaces alone don't satisfy a required field.
  fireEvent.changeText(await openRename(), '  ');
  expect(screen.getByTestId('shelf-confirm')).toBeDisabled();
  fireEvent.changeText(screen.getByTestId('shelf-name'), 'Shelf 1');
  // Submitting from the last field sends the form; the presses on confirm and Cancel come while
  // that save is pending and must neither send again nor close the dialog. The empty code, given
  // as null, goes out as ''.
  fireEvent(screen.getByTestId('shelf-code'), 'submitEditing');
  fireEvent.press(screen.getByTestId('shelf-confirm'));
  fireEvent.press(screen.getByText('Cancel'));
  await waitFor(() => expect(save.mock.calls).toEqual([[{ name: 'Shelf 1', code: '' }]]));

  // The async act lets the rejection reach the dialog before the checks. The error is keyed Name,
  // yet shows at the field whose key is name, and not a second time as an error of the whole form.
  await act(async () => refuse(REFUSED));
  expect(screen.getByTestId('shelf-name-message')).toHaveTextContent('Shelf 1 is taken.');
  expect(screen.queryByTestId('form-error')).toBeNull();
  expect(screen.getByTestId('shelf-name')).toHaveProp('value', 'Shelf 1');

  // With the save settled, Cancel closes again, and the next opening starts from initial instead
  // of the refused text.
  fireEvent.press(screen.getByText('Cancel'));
  expect(await openRename()).toHaveProp('value', 'Shelf 2');
  expect(screen.queryByText('Shelf 1 is taken.')).toBeNull();
});

/** A payment that can be cancelled with a reason. */
function Payment({ missing, cancel }: { missing?: string; cancel: () => void }) {
  const [reason, setReason] = useState('');
  return (
    <ConfirmDialog
      visible
      destructive
      title="Cancel this payment?"
      confirmLabel="Cancel payment"
      busy={false}
      error={null}
      reason={{ label: 'Reason', value: reason, onChange: setReason, missing, testID: 'reason' }}
      onConfirm={cancel}
      onDismiss={() => {}}
    />
  );
}

test.each([
  { missing: undefined, does: 'waits for it' },
  { missing: 'Say why.', does: 'says that it is missing' },
])('an action that needs a reason $does', async ({ missing }) => {
  const cancel = jest.fn();
  await renderInApp(<Payment missing={missing} cancel={cancel} />);
  const confirm = await screen.findByRole('button', { name: 'Cancel payment' });

  // A single space counts as no reason.
  fireEvent.changeText(screen.getByTestId('reason'), ' ');
  fireEvent.press(confirm);
  expect(cancel).not.toHaveBeenCalled();
  // With a message for the missing reason the button can be pressed and the press brings up the
  // message; without one the button is disabled.
  if (missing) screen.getByText(missing);
  else expect(confirm).toBeDisabled();

  fireEvent.changeText(screen.getByTestId('reason'), 'Cheque bounced');
  expect(screen.queryByText('Say why.')).toBeNull();
  fireEvent.press(confirm);
  expect(cancel).toHaveBeenCalledTimes(1);
});
