import type * as android from './controls';

/** A browser reads out only the name of a button or switch, so the name says it all. */
export const spoken: typeof android.spoken = ({ label, value, hint }) => ({
  'aria-label': label ? [label, value, hint].filter(Boolean).join(', ') : undefined,
});

/** A browser has one word for each role. */
export const chosenState: typeof android.chosenState = (role, isChosen) =>
  ({ [role === 'radio' ? 'aria-checked' : 'aria-pressed']: isChosen }) as ReturnType<
    typeof android.chosenState
  >;

export function describedError(error: string | null, messageId: string) {
  return { 'aria-invalid': error !== null, 'aria-describedby': messageId };
}

/** A browser would move the focus to the row. The return key of the next scanned barcode would then press that row. */
export const KEEP_FOCUS = {
  onMouseDown: (event: Event) => event.preventDefault(),
};

export function pressOnSpace(onPress: (() => void) | undefined): object {
  return {
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key !== ' ') return;
      // The page would scroll.
      event.preventDefault();
      if (!event.repeat) onPress?.();
    },
  };
}
