import { useEffect, useState, type ReactNode } from 'react';

import { createToaster, NO_TOAST } from './createToaster';
import { ToastLayer } from './ToastLayer';
import { ToasterContext } from './useSnackbar';

/** Draws the app's toasts over everything that it wraps. */
export function SnackbarProvider({ children }: { children: ReactNode }) {
  const [toast, setToast] = useState(NO_TOAST);
  const [toaster] = useState(() => createToaster(setToast));

  useEffect(() => toaster.stop, [toaster]);

  return (
    <ToasterContext value={toaster}>
      {children}
      {toast !== NO_TOAST && <ToastLayer toast={toast} onDismiss={toaster.dismiss} />}
    </ToasterContext>
  );
}
