import type { TextInputProps } from 'react-native';

import { LETTER_MS, RETURN_MS, scanTaker } from './scanTaker';

type Field = Pick<TextInputProps, 'onChangeText' | 'onSubmitEditing'>;

const SHORTEST_CODE = 8;

/** The window hears the keys; the field only says whether it is meant for a code. */
export function useScansKeptOut({ onChangeText, onSubmitEditing }: Field, takesScans: boolean): object {
  return { onChangeText, onSubmitEditing, dataSet: { takesScans } };
}

/**
 * A scanner types wherever the focus is, and presses the return key at the end: a button would be pressed, a field
 * would hold the code. It goes to the search in sight instead, and the field gets back what it held.
 */
export function takeScannedKeys(): void {
  let code = '';
  let typedAt = -Infinity;
  let held = '';

  const onKey = (event: KeyboardEvent) => {
    const field = document.activeElement?.matches('input, textarea, select') ? document.activeElement : null;
    const pause = event.timeStamp - typedAt;
    if (event.key === 'Enter' && pause < RETURN_MS) {
      const scanned = code;
      // The next field's text is no part of it, however fast somebody types.
      code = '';
      typedAt = -Infinity;
      if (field?.matches('[data-takes-scans=true], [type=password], select')) return;
      const isCode = scanned.length >= SHORTEST_CODE;
      if (field && !isCode) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (field) giveBack(field as HTMLInputElement, held);
      if (isCode) scanTaker().take(scanned);
    } else if (/^[\w-]$/.test(event.key) && !event.ctrlKey && !event.metaKey && !event.altKey) {
      const goesOn = pause < LETTER_MS;
      if (!goesOn) held = (field as HTMLInputElement | null)?.value ?? '';
      code = goesOn ? code + event.key : event.key;
      typedAt = event.timeStamp;
      if (!field) scanTaker().focus();
    }
  };
  window.addEventListener('keydown', onKey, { capture: true });
}

/** As if it was typed: the screen, too, has to hear of it. */
function giveBack(field: HTMLInputElement, text: string): void {
  const { prototype } = field.tagName === 'TEXTAREA' ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
