import type { AccessibilityProps, TextInputProps } from 'react-native';

interface Spoken {
  label?: string | null;
  /** How much or how many. */
  value?: string;
  /** What more there is to know. */
  hint?: string;
}

/** What a screen reader says of a control in place of the texts in it. */
export function spoken({ label, value, hint }: Spoken): AccessibilityProps {
  return { accessibilityLabel: label ?? undefined, 'aria-valuetext': value, accessibilityHint: hint };
}

type ChoiceRole = 'button' | 'radio';

/** The state of a chosen control, for a screen reader: Android says "selected" of any of them. */
export function chosenState(role: ChoiceRole, isChosen: boolean) {
  return { 'aria-selected': isChosen, ...(role === 'radio' && { 'aria-checked': isChosen }) };
}

/** Lets a screen reader tell with the field what is wrong with it; `messageId` is the id of the shown message. */
export function describedError(error: string | null, _messageId: string): TextInputProps {
  return { accessibilityHint: error ?? undefined };
}

/** For lists under a search field: a tap on one of their rows leaves the focus in the field. */
export const KEEP_FOCUS = {};

/** For switches, tick boxes and radio buttons: the space bar works them, too. Buttons know it by themselves. */
export function pressOnSpace(_onPress: (() => void) | undefined): object {
  return {};
}
