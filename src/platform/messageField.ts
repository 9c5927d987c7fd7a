import type { TextInputProps, TextStyle } from 'react-native';

interface MessageField extends TextInputProps {
  textStyle: TextStyle;
}

/**
 * The properties of a text field for messages: it grows with its text up to `maxHeight`, and the return key
 * sends.
 */
export function messageField(onSend: () => void, maxHeight: number): MessageField {
  return {
    textStyle: { maxHeight },
    returnKeyType: 'send',
    submitBehavior: 'submit',
    onSubmitEditing: onSend,
  };
}
