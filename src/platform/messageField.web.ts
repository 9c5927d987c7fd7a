import type { messageField as shape } from './messageField';

/** What a browser needs to let a field grow, and the types don't know yet. */
const GROWING: object = { fieldSizing: 'content' };

export const messageField: typeof shape = (onSend, maxHeight) => ({
  textStyle: { maxHeight, ...GROWING },
  numberOfLines: 1,
  onKeyPress(event) {
    const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    if (key !== 'Enter' || shiftKey || isComposing) return;
    // Else Enter would begin a new line.
    event.preventDefault();
    onSend();
  },
});
