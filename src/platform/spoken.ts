import type { AccessibilityProps } from 'react-native';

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
