import { isDialogOpen } from './dialog.web';

/** A scanner types its code faster than anybody, with the return key at its end. */
const SCANNER_MS = 100;

let focusField = () => {};

export function takeLooseKeys(focus: () => void): () => void {
  focusField = focus;
  return () => {
    if (focusField === focus) focusField = () => {};
  };
}

/** Where no field takes a scanned code, its return key would press the button that was touched last. */
export function keepScansFromButtons(): void {
  let typedAt = -Infinity;
  const onKey = (event: KeyboardEvent) => {
    if (document.activeElement?.matches('input, textarea, select')) return;
    const isShortcut = event.ctrlKey || event.metaKey || event.altKey;
    if (event.key === 'Enter' && event.timeStamp - typedAt < SCANNER_MS) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (/^[\w-]$/.test(event.key) && !isShortcut) {
      typedAt = event.timeStamp;
      if (!isDialogOpen()) focusField();
    }
  };
  window.addEventListener('keydown', onKey, { capture: true });
}
