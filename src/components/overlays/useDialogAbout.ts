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
    /** After a save, whose answer is already in its place. */
    close,
    /** For the dialog. */
    dialog: {
      visible,
      onDismiss() {
        close();
        void reload?.();
      },
    },
  };
}
