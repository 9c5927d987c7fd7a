import { useState } from 'react';

/**
 * A menu or dialog about one record of a list. The record stays known while the dialog leaves. One that edits takes
 * `reload`: a colleague may have changed the record, and the next opening must know it.
 */
export function useDialogAbout<Item>(reload?: () => Promise<unknown>) {
  const [{ visible, item }, setState] = useState<{ visible: boolean; item?: Item }>({ visible: false });
  const close = () => setState((now) => ({ ...now, visible: false }));
  return {
    item,
    open: (about: Item) => setState({ visible: true, item: about }),
    /** Closes the dialog after a save, whose answer is already on screen. */
    close,
    /** The properties that open and close the dialog. */
    dialog: {
      visible,
      onDismiss() {
        close();
        void reload?.();
      },
    },
  };
}

/** Counts how often something was opened. As a `key` the number gives every opening a state of its own. */
export function useOpening(visible: boolean): number {
  const [latest, setLatest] = useState({ visible, count: 0 });
  if (latest.visible !== visible) setLatest({ visible, count: latest.count + (visible ? 1 : 0) });
  return latest.count;
}
