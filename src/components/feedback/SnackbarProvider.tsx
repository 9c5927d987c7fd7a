import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { isScreenReaderEnabled, recommendedTimeout } from '@/platform/accessibility';
import { motion } from '@/theme/motion';

import { ToastLayer, type Toast } from './ToastLayer';
import { ToasterContext, type ToastOptions } from './useSnackbar';

const NO_TOAST: Toast = { message: '', isVisible: false, appearance: 0 };
/**
 * An outcome within this time of a press is taken for its answer, and keeps clear of the place that was pressed.
 * Later the hand is elsewhere.
 */
const OUTCOME_MS = 5000;
/** How long a toast stays at least when the user goes on: by then it has been read. */
const READ_MS = 1500;

/** Draws the app's toasts over everything that it wraps. */
export function SnackbarProvider({ children }: { children: ReactNode }) {
  const [toast, setToast] = useState(NO_TOAST);
  const [toaster] = useState(() => createToaster(setToast));

  useEffect(() => toaster.stop, [toaster]);

  return (
    <ToasterContext value={toaster}>
      <View
        onStartShouldSetResponderCapture={({ nativeEvent }) => toaster.notePress(nativeEvent.pageY)}
        style={styles.app}
      >
        {children}
      </View>
      {toast !== NO_TOAST && <ToastLayer toast={toast} onDismiss={toaster.dismiss} />}
    </ToasterContext>
  );
}

/** Holds the one toast and takes it away when its time is up. */
function createToaster(draw: (toast: Toast) => void) {
  let current = NO_TOAST;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let shownAt = 0;
  let press = { y: 0, time: -Infinity };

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
    if (!(await isScreenReaderEnabled())) return;
    const needed = await recommendedTimeout(duration);
    const isLonger = Number.isFinite(needed) && needed > duration;
    if (isLonger && toast === current) dismissIn(needed - (Date.now() - shownAt), toast);
  }

  return {
    show(message: string, options: ToastOptions = {}): () => void {
      shownAt = Date.now();
      const appearance = current.isVisible ? current.appearance : current.appearance + 1;
      const pressedAt = shownAt - press.time < OUTCOME_MS ? press.y : undefined;
      const toast = { ...options, message, isVisible: true, appearance, pressedAt };
      const duration = toastDuration(options);
      replace(toast);
      dismissIn(duration, toast);
      allowTimeToListen(duration, toast).catch(() => undefined);
      return () => dismiss(toast);
    },
    dismiss,
    /**
     * Notes that the user has gone on: a toast that only tells something makes way. The press still goes to what it
     * was meant for.
     */
    notePress(y: number): false {
      press = { y, time: Date.now() };
      if (current.isVisible && onlyTells(current)) dismissIn(shownAt + READ_MS - press.time, current);
      return false;
    },
    stop: () => clearTimeout(timer),
  };
}

/** What went wrong is to be read, and a button to be pressed. */
function onlyTells({ tone, actionLabel, secondaryLabel }: ToastOptions): boolean {
  return tone !== 'error' && tone !== 'warning' && !actionLabel && !secondaryLabel;
}

/** What went wrong, and what can be acted on, stays longer. */
function toastDuration({ duration, tone, actionLabel }: ToastOptions = {}): number {
  if (duration !== undefined && Number.isFinite(duration) && duration > 0) return duration;
  return tone === 'error' || actionLabel ? motion.duration.toastLong : motion.duration.toast;
}

const styles = StyleSheet.create({ app: { flex: 1 } });
