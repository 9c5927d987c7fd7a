import type { AccessibilityProps, TextInputProps } from 'react-native';

interface Spoken {
  label?: string | null;
  /** How much or how many. */
  value?: string;
  /** What more there is to know. */
  hint?: string;
}

/** The properties that make a screen reader say these words of a control in place of the texts in it. */
export function spoken({ label, value, hint }: Spoken): AccessibilityProps {
  return { accessibilityLabel: label ?? undefined, 'aria-valuetext': value, accessibilityHint: hint };
}

type ChoiceRole = 'button' | 'radio';

/**
 * The properties that tell a screen reader whether an option is chosen. Android says "selected" of any of
 * them.
 */
export function chosenState(role: ChoiceRole, isChosen: boolean) {
  return { 'aria-selected': isChosen, ...(role === 'radio' && { 'aria-checked': isChosen }) };
}

/** Lets a screen reader tell with the field what is wrong with it; `messageId` is the id of the shown message. */
export function describedError(error: string | null, _messageId: string): TextInputProps {
  return { accessibilityHint: error ?? undefined };
}

/** Properties for a field in which the first letter replaces what stood there: who taps the 1 and types 10 means 10. */
export const REPLACED_BY_TYPING: TextInputProps = { selectTextOnFocus: true };

/** Properties for lists under a search field, which keep the focus in the field when a row is tapped. */
export const KEEP_FOCUS = {};

/**
 * Lets the space bar work switches, tick boxes and radio buttons in a browser. Buttons know it by themselves.
 */
export function pressOnSpace(_onPress: (() => void) | undefined): object {
  return {};
}
