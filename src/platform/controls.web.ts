import type * as android from './controls';

/**
 * The properties that make a screen reader say these words of a control. A browser reads out only the name of
 * a button or switch, so the name holds everything.
 */
export const spoken: typeof android.spoken = ({ label, value, hint }) => ({
  'aria-label': label ? [label, value, hint].filter(Boolean).join(', ') : undefined,
});

/**
 * The properties that tell a screen reader whether an option is chosen. A browser has another word for each
 * role.
 */
export const chosenState: typeof android.chosenState = (role, isChosen) =>
  ({ [role === 'radio' ? 'aria-checked' : 'aria-pressed']: isChosen }) as ReturnType<
    typeof android.chosenState
  >;

export function describedError(error: string | null, messageId: string) {
  return { 'aria-invalid': error !== null, 'aria-describedby': messageId };
}

/**
 * Properties for a field in which the first letter replaces what stood there. The library's own `selectTextOnFocus`
 * may come after that letter, and then the second one replaces it.
 */
export const REPLACED_BY_TYPING = {
  onFocus({ target }: { target: unknown }) {
    const field = target as HTMLInputElement;
    field.select();
    // A tap sets the cursor only after it has given the focus.
    field.addEventListener('click', () => field.select(), { once: true });
  },
};

/**
 * Properties for lists under a search field, which keep the focus in the field when a row is tapped.
 * Otherwise the return key of the next scanned barcode would press that row.
 */
export const KEEP_FOCUS = {
  onMouseDown: (event: Event) => event.preventDefault(),
};

export function pressOnSpace(onPress: (() => void) | undefined): object {
  return {
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key !== ' ') return;
      // Else the page would scroll.
      event.preventDefault();
      if (!event.repeat) onPress?.();
    },
  };
}
