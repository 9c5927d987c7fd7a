import { useEffect, useState, type ReactNode } from 'react';

import { isScreenReaderEnabled, recommendedTimeout } from '@/platform/accessibility';
import { motion } from '@/theme/motion';

import { ToastLayer } from './ToastLayer';
import { ToasterContext, type ToastOptions } from './useSnackbar';

export interface Toast extends ToastOptions {
  message: string;
  isVisible: boolean;
  /** The same for toasts that follow each other without a pause. */
  appearance: number;
}

const NO_TOAST: Toast = { message: '', isVisible: false, appearance: 0 };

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

/** Holds the one toast and takes it away when its time is up. */
function createToaster(draw: (toast: Toast) => void) {
  let current = NO_TOAST;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function replace(toast: Toast): void {
    clearTimeout(timer);
    current = toast;
    draw(toast);
  }

  /** A toast that has already been replaced, perhaps by its own action, takes nothing away. */
  function dismiss(toast: Toast): void {
    if (toast === current) replace({ ...toast, isVisible: false });
  }

  function dismissIn(duration: number, toast: Toast): void {
    clearTimeout(timer);
    timer = setTimeout(() => dismiss(toast), duration);
  }

  async function allowTimeToListen(duration: number, toast: Toast): Promise<void> {
    const shownAt = Date.now();
    if (!(await isScreenReaderEnabled())) return;
    const needed = await recommendedTimeout(duration);
    const isLonger = Number.isFinite(needed) && needed > duration;
    if (isLonger && toast === current) dismissIn(needed - (Date.now() - shownAt), toast);
  }

  return {
    show(message: string, options: ToastOptions = {}): void {
      const appearance = current.isVisible ? current.appearance : current.appearance + 1;
      const toast = { ...options, message, isVisible: true, appearance };
      const duration = toastDuration(options);
      replace(toast);
      dismissIn(duration, toast);
      allowTimeToListen(duration, toast).catch(() => undefined);
    },
    dismiss,
    stop: () => clearTimeout(timer),
  };
}

/** What went wrong, and what can be acted on, stays longer. */
function toastDuration({ duration, tone, actionLabel }: ToastOptions = {}): number {
  if (duration !== undefined && Number.isFinite(duration) && duration > 0) return duration;
  return tone === 'error' || actionLabel ? motion.duration.toastLong : motion.duration.toast;
}
