import type { TextInputProps } from 'react-native';

/** Lets a screen reader tell with the field what is wrong with it; `messageId` is the id of the shown message. */
export function describedError(error: string | null, _messageId: string): TextInputProps {
  return { accessibilityHint: error ?? undefined };
}
