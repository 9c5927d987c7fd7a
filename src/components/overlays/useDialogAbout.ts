import { useState } from 'react';

/** A menu or dialog about one record of a list. The record stays known while the dialog leaves. */
export function useDialogAbout<Item>() {
  const [{ visible, item }, setState] = useState<{ visible: boolean; item?: Item }>({ visible: false });
  return {
    item,
    open: (about: Item) => setState({ visible: true, item: about }),
    /** For the dialog. */
    dialog: { visible, onDismiss: () => setState((now) => ({ ...now, visible: false })) },
  };
}
