import { createContext, use } from 'react';

import type { NoteTone } from './Notice';

export interface ToastOptions {
  tone?: NoteTone;
  /** A button that ends the toast. */
  actionLabel?: string;
  onAction?: () => void;
  /** A second button; the toast stays when it is pressed. */
  secondaryLabel?: string;
  onSecondary?: () => void;
  /** How long it stays, in milliseconds; by default as long as its kind takes to read. */
  duration?: number;
}

export interface Toaster {
  /** Shows a short outcome at the bottom of the window, in place of the one before. The answer takes it away. */
  show: (message: string, options?: ToastOptions) => () => void;
}

export const ToasterContext = createContext<Toaster>({ show: () => () => {} });

/** The one way to show a toast. */
export function useSnackbar(): Toaster {
  return use(ToasterContext);
}
