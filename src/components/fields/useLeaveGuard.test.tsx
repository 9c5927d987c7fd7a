/*
 * Drives the leave guard through three small forms, drawn in the app with the notifications as the
 * route to go to. Leaving means replacing the screen, so the guard meets the navigation's own
 * actions and not simulated events. The tests press the buttons, look at which question appears,
 * and take the disappearance of Save as the sign that the form is gone.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useRef, useState } from 'react';
import { TextInput } from 'react-native';

import { ApiError } from '@/api/ApiError';
import { useSavedOnce } from '@/data/useSavedOnce';
import type { ScreenProps } from '@/navigation/routes';
import { renderInApp } from '@/testing/renderInApp';

import { LeaveGuard, useLeaveGuard } from './useLeaveGuard';
import { AppButton } from '../buttons/AppButton';

type Screen = ScreenProps<'ChangePassword'>;

/** A form from which its buttons lead to the notifications. */
function NoteForm({ navigation }: Screen) {
  const [note, setNote] = useState('');
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, note !== '');
  const leave = () => navigation.replace('Notifications');
  const save = () => {
    // The flag has to be up before the navigation starts: `note` is still filled in, so the guard
    // would otherwise hold the action and ask.
    allowLeave();
    leave();
  };
  return (
    <>
      <TextInput aria-label="Note" value={note} onChangeText={setNote} />
      <AppButton title="Leave" onPress={leave} />
      <AppButton title="Save" onPress={save} />
      {leaveDialog}
    </>
  );
}

/** A form with a flag of its own that always has something unsaved. */
function PhotoForm({ navigation }: Screen) {
  const allowLeave = useRef(false);
  const leave = (isSaved: boolean) => {
    // Written at every press, as the guard reads the ref at the moment of leaving: `dirty` stays
    // true here, so the ref alone decides whether it asks.
    allowLeave.current = isSaved;
    navigation.replace('Notifications');
  };
  return (
    <>
      <AppButton title="Leave" onPress={() => leave(false)} />
      <AppButton title="Save" onPress={() => leave(true)} />
      <LeaveGuard
        navigation={navigation}
        dirty
        allowLeaveRef={allowLeave}
        message="The photo is not sent yet."
      />
    </>
  );
}

/** A form whose saves get no answer. */
function LostForm({ navigation }: Screen) {
  const { run } = useSavedOnce('');
  const { leaveDialog } = useLeaveGuard(navigation, true);
  // A timeout leaves open whether the server has saved, and that changes the guard's question.
  const save = () => run(() => Promise.reject(new ApiError({ code: 'timeout' })));
  return (
    <>
      <AppButton title="Leave" onPress={() => navigation.replace('Notifications')} />
      <AppButton title="Save" onPress={() => void save()} />
      {leaveDialog}
    </>
  );
}

const open = (form: typeof NoteForm) => renderInApp(form, { routes: ['Notifications'] });
const press = (title: string) => fireEvent.press(screen.getByText(title));
const write = (note: string) => fireEvent.changeText(screen.getByLabelText('Note'), note);
/**
 * Hidden elements count too, so a form that is merely covered isn't taken for one that was left.
 */
const hasLeft = () =>
  waitFor(() => expect(screen.queryByText('Save', { includeHiddenElements: true })).not.toBeOnTheScreen());

test('an untouched form is left without a question', async () => {
  await open(NoteForm);
  press('Leave');
  await hasLeft();
});

test('a changed form asks first, keeps its input, and goes where it was to go', async () => {
  await open(NoteForm);
  write('Call Mrs. Rao');
  press('Leave');
  expect(await screen.findByText('Discard changes?')).toBeOnTheScreen();
  press('Keep editing');
  await waitFor(() => expect(screen.queryByText('Discard changes?')).not.toBeOnTheScreen());
  expect(screen.getByLabelText('Note')).toHaveDisplayValue('Call Mrs. Rao');

  // Keep editing dropped the held action without allowing the screen to be left, so the same
  // button asks again; Discard then dispatches the newly held action.
  press('Leave');
  fireEvent.press(await screen.findByText('Discard'));
  await hasLeft();
});

test('a saved form is left without a question, though its input is still there', async () => {
  await open(NoteForm);
  write('Call Mrs. Rao');
  press('Save');
  await hasLeft();
});

test('a screen can keep the flag itself and say what would be lost', async () => {
  await open(PhotoForm);
  press('Leave');
  expect(await screen.findByText('The photo is not sent yet.')).toBeOnTheScreen();
  press('Keep editing');
  press('Save');
  await hasLeft();
});

test("a form whose save got no answer isn't called unsaved", async () => {
  await open(LostForm);
  press('Save');
  // The lost save is noted only some time after the press, so each try presses Leave again until
  // the question has the other text.
  await waitFor(() => {
    press('Leave');
    expect(screen.getByText(/^This may already be saved/)).toBeOnTheScreen();
  });
  expect(screen.queryByText('Discard changes?')).not.toBeOnTheScreen();
});
