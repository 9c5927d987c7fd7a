import type { HostInstance, ViewProps } from 'react-native';

export function dialogRole(title: string | undefined): ViewProps {
  return { role: 'dialog', 'aria-modal': true, 'aria-label': title };
}

const REACHED_BY_TAB = 'a[href], button, input, select, textarea, [tabindex="0"]';

/** The one in front last. */
const openDialogs: HTMLElement[] = [];

export function holdKeyboard(dialog: HostInstance, onEscape: () => void): () => void {
  const element = dialog as unknown as HTMLElement;
  const onKey = (event: KeyboardEvent) => {
    if (openDialogs.at(-1) !== element || event.isComposing) return;
    if (event.key === 'Escape') onEscape();
    if (event.key === 'Tab') stayInside(element, event);
  };

  openDialogs.push(element);
  // Text fields keep their keys to themselves, so the dialog asks first.
  document.addEventListener('keydown', onKey, { capture: true });
  return () => {
    openDialogs.splice(openDialogs.indexOf(element), 1);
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
