/*
 * Shows three overlays for changing a record, here a made-up shelf. One state value says which is
 * open: the button opens the menu, and a menu entry either moves on to the rename or retire dialog
 * or finishes at once. Both dialogs wait for a simulated server, and success ends in the same
 * helper, which closes whatever is open and shows a toast. Retiring is refused on the first try,
 * so that the dialog's error can be seen, and goes through on the next.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ActionSheet, type SheetAction } from '@/components/overlays/ActionSheet';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { useAction } from '@/data/useAction';

/**
 * Long enough for the busy state of a dialog to be seen before the answer comes.
 */
const ANSWER_MS = 800;

/** A server that takes its time, and refuses where it is told to. */
function answer(refusal?: string): Promise<void> {
  // The promise settles once, after the delay: it rejects with the refusal as the error's message,
  // or resolves when none was given.
  return new Promise((done, fail) =>
    setTimeout(() => (refusal ? fail(new Error(refusal)) : done()), ANSWER_MS),
  );
}

/** Samples of the dialogs with which records are changed. */
export function RecordDialogsSample() {
  const { show } = useSnackbar();
  const retire = useAction();
  // One value instead of three flags, so at most one overlay is visible; going from 'menu' to
  // 'rename' hides the first and shows the second in the same update.
  const [open, setOpen] = useState<'menu' | 'rename' | 'retire' | null>(null);
  const [reason, setReason] = useState('');
  // Nothing sets this back to false, so after the first refusal each later try succeeds for as
  // long as the component stays mounted.
  const [wasRefused, setWasRefused] = useState(false);
  const close = () => setOpen(null);

  // Call it after the work has succeeded, since it closes the dialog that would have to show a
  // failure.
  const done = (message: string) => {
    close();
    show(message, { tone: 'success' });
  };

  const actions: SheetAction[] = [
    {
      key: 'rename',
      label: 'Rename',
      description: 'The name on labels and lists',
      icon: 'pencil-outline',
      tone: 'slate',
      onPress: () => setOpen('rename'),
    },
    {
      key: 'receiving',
      label: 'Set as receiving',
      description: 'Received goods go here by default',
      icon: 'truck-delivery-outline',
      // Needs no further input, so it skips the dialogs and the simulated server.
      onPress: () => done('Receiving place changed'),
    },
    {
      key: 'retire',
      label: 'Retire',
      description: "Can't be chosen for new stock",
      icon: 'archive-arrow-down-outline',
      tone: 'rose',
      // The reason is emptied on opening rather than on closing, so text left from a dismissed
      // attempt doesn't come back.
      onPress: () => {
        setReason('');
        setOpen('retire');
      },
    },
  ];

  return (
    <AppCard title="Record dialogs" subtitle="ActionSheet, FieldsDialog and ConfirmDialog">
      <AppButton
        variant="tonal"
        icon="dots-vertical"
        title="More for Shelf A2"
        onPress={() => setOpen('menu')}
        testID="design-record-menu"
      />
      <ActionSheet visible={open === 'menu'} title="Shelf A2" actions={actions} onDismiss={close} />
      <FieldsDialog
        visible={open === 'rename'}
        title="Rename shelf"
        fields={[
          { key: 'name', label: 'Name', required: true },
          { key: 'code', label: 'Code', helper: 'As on the label', autoCapitalize: 'characters' },
        ]}
        initial={{ name: 'Shelf A2' }}
        confirmLabel="Save"
        onConfirm={({ name }) => answer().then(() => done(`${name} saved`))}
        onDismiss={close}
        testID="design-rename"
      />
      <ConfirmDialog
        destructive
        visible={open === 'retire'}
        title="Retire Shelf A2?"
        message="It can't be chosen for new stock or counts. The first try fails, to show how."
        confirmLabel="Retire"
        busy={retire.busy}
        error={retire.error}
        reason={{ label: 'Reason', value: reason, onChange: setReason, testID: 'design-retire-reason' }}
        onConfirm={() =>
          void retire.run(async () => {
            // The handler keeps the value of wasRefused from the render it was made in. On the
            // first press it is still false below, though true is set here, so that try is
            // refused; the next press comes from a later render and sees true.
            setWasRefused(true);
            // A refusal throws here and skips the line below, so the dialog stays open and no
            // toast appears.
            await answer(wasRefused ? undefined : 'Move the stock on this shelf first.');
            done('Shelf retired');
          })
        }
        onDismiss={close}
        confirmTestID="design-retire-confirm"
      />
    </AppCard>
  );
}
