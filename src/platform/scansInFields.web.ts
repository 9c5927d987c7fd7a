import type { TextInputProps } from 'react-native';

import { LETTER_MS, RETURN_MS, scanTaker } from './scanTaker';

type Field = Pick<TextInputProps, 'onChangeText' | 'onSubmitEditing' | 'onBlur'>;

const SHORTEST_CODE = 8;

/** Marks a field as meant for scanned codes or not; `takeScannedKeys` does the rest for the whole window. */
export function useScansKeptOut(field: Field, takesScans: boolean): Field {
  return { ...field, ...{ dataSet: { takesScans } } };
}

/**
 * Sends what a scanner types to the search in sight. Otherwise its code would land in whatever field has the
 * focus, and the return or tab key at its end would press a button. The field gets back what it held.
 */
export function takeScannedKeys(): void {
  let code = '';
  let typedAt = -Infinity;
  let held = '';

  const onKey = (event: KeyboardEvent) => {
    const field = document.activeElement?.matches('input, textarea, select') ? document.activeElement : null;
    const pause = event.timeStamp - typedAt;
    if (['Enter', 'Tab'].includes(event.key) && pause < RETURN_MS) {
      const scanned = code;
      // The next field's text is no part of it, however fast somebody types.
      code = '';
      typedAt = -Infinity;
      if (field?.matches('[type=password], select')) return;
      const isCode = scanned.length >= SHORTEST_CODE;
      const takesScans = field?.matches('[data-takes-scans=true]');
      if (field && (!isCode || (takesScans && event.key === 'Enter'))) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (takesScans) return sendOff(field as HTMLInputElement);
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

/** As the return key does it. */
function sendOff(field: HTMLInputElement): void {
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
}

/** As if it was typed: the screen, too, has to hear of it. */
function giveBack(field: HTMLInputElement, text: string): void {
  const { prototype } = field.tagName === 'TEXTAREA' ? HTMLTextAreaElement : HTMLInputElement;
  Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
