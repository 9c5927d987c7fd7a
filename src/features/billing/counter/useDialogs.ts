import { createContext, createRef, use, useState, type RefObject } from 'react';
import type { View } from 'react-native';

/** The ways to fill in a bill that open over it. */
type DialogName = 'search' | 'scan' | 'customer' | 'voice' | 'prescription';

/** The payment has a dialog of its own, which opens only at a valid price. */
type OpenerName = DialogName | 'payment';

interface Dialogs {
  /** At most one at a time. */
  opened: DialogName | null;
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

/** What makes a button open one of the dialogs. */
export function useOpener(name: DialogName) {
  const { open, openers } = useDialogs();
  return { ref: openers[name], onPress: () => open(name) };
}

/** For the counter itself, which provides them to everything on it. */
export function useNewDialogs(): Dialogs {
  const [opened, open] = useState<DialogName | null>(null);
  const [openers] = useState(() => ({
    search: createRef<View>(),
    scan: createRef<View>(),
    customer: createRef<View>(),
    voice: createRef<View>(),
    prescription: createRef<View>(),
    payment: createRef<View>(),
  }));
  return { opened, open, close: () => open(null), openers };
}
