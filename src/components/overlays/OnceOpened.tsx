import { useState, type ReactNode } from 'react';

interface OnceOpenedProps {
  visible: boolean;
  children: (visible: boolean) => ReactNode;
}

/** Loads and draws a seldom needed dialog when it first opens. From then on it stays, to leave as it came. */
export function OnceOpened({ visible, children }: OnceOpenedProps) {
  const [wasOpened, setWasOpened] = useState(visible);
  if (visible && !wasOpened) setWasOpened(true);
  return wasOpened && children(visible);
}
