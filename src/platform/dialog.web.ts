import type { HostInstance, ViewProps } from 'react-native';

import { NOBODY, takeScans } from './scanTaker';

export function dialogRole(title: string | undefined): ViewProps {
  return { role: 'dialog', 'aria-modal': true, 'aria-label': title };
}

/** Selects what the Tab key comes to. */
export const REACHED_BY_TAB = 'a[href], button, input, select, textarea, [tabindex="0"]';

interface OpenDialog {
  element: HTMLElement;
  /** Answers whether the dialog is still open. */
  onEscape: () => boolean;
}

/** The one in front last. */
const openDialogs: OpenDialog[] = [];

export function isBehindDialog(element: Element): boolean {
  return openDialogs.length > 0 && !openDialogs.at(-1)?.element.contains(element);
}

/** Leaves the dialog in front, as the Escape key does; false when none is open. One that is just closing doesn't count. */
export function escapeFrontDialog(): boolean {
  return [...openDialogs].reverse().some(({ onEscape }) => onEscape());
}

export function holdKeyboard(dialog: HostInstance, onEscape: () => boolean): () => void {
  const open: OpenDialog = { element: dialog as unknown as HTMLElement, onEscape };
  const onKey = (event: KeyboardEvent) => {
    if (openDialogs.at(-1) !== open || event.isComposing) return;
    if (event.key === 'Escape') onEscape();
    if (event.key === 'Tab') stayInside(open.element, event);
  };

  openDialogs.push(open);
  const letScansGo = takeScans(NOBODY);
  // Text fields keep their keys to themselves, so the dialog asks first.
  document.addEventListener('keydown', onKey, { capture: true });
  return () => {
    openDialogs.splice(openDialogs.indexOf(open), 1);
    letScansGo();
    document.removeEventListener('keydown', onKey, { capture: true });
  };
}

/** After the last control comes the first, and the other way round. */
function stayInside(dialog: HTMLElement, event: KeyboardEvent): void {
  const controls = [...dialog.querySelectorAll<HTMLElement>(REACHED_BY_TAB)].filter(isReachable);
  if (event.shiftKey) controls.reverse();
  const current = controls.findIndex((control) => control === document.activeElement);
  const hasNext = current >= 0 && current < controls.length - 1;
  if (hasNext) return;
  event.preventDefault();
  controls[0]?.focus();
}

function isReachable(control: HTMLElement): boolean {
  return control.tabIndex >= 0 && !control.matches(':disabled') && control.offsetParent !== null;
}
