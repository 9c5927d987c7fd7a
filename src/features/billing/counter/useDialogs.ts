import { createContext, createRef, use, type RefObject } from 'react';
import type { View } from 'react-native';

import { createStore, type Store } from '@/data/useStore';

/** The ways to fill in a bill that open over it. */
type DialogName = 'search' | 'scan' | 'customer' | 'voice' | 'prescription';

/** The payment has a dialog of its own, which opens only at a valid price. */
type OpenerName = DialogName | 'payment';

interface Dialogs {
  /** The dialog that is open; at most one at a time. */
  opened: Store<DialogName | null>;
  open: (name: DialogName) => void;
  close: () => void;
  /** The buttons that open them, and get the focus back afterwards. */
  openers: Record<OpenerName, RefObject<View | null>>;
}

export const DialogsContext = createContext<Dialogs | null>(null);

export function useDialogs(): Dialogs {
  const dialogs = use(DialogsContext);
  if (!dialogs) throw new Error('There is no counter around this component.');
  return dialogs;
}

/** The properties that make a button open one of the counter's dialogs. */
export function useOpener(name: DialogName) {
  const { open, openers } = useDialogs();
  return { ref: openers[name], onPress: () => open(name) };
}

/** Keeps which dialog of the counter is open. Made once, by the counter itself. */
export function createDialogs(): Dialogs {
  const opened = createStore<DialogName | null>(null);
  const search = createRef<View>();

  /** A sold bill takes its buttons along, and a chosen customer comes in place of one: then the search is next. */
  function opener(): RefObject<View | null> {
    let button: View | null = null;
    return {
      get current() {
        return button ?? search.current;
      },
      set current(shown) {
        button = shown;
      },
    };
  }

  return {
    opened,
    open: opened.set,
    close: () => opened.set(null),
    openers: {
      search,
      scan: opener(),
      customer: opener(),
      voice: opener(),
      prescription: opener(),
      payment: opener(),
    },
  };
}
