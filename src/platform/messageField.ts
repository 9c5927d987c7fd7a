import type { TextInputProps, TextStyle } from 'react-native';

interface MessageField extends TextInputProps {
  textStyle: TextStyle;
}

/** For a text field that holds a message: it grows with the text up to a height, and the return key sends it. */
export function messageField(onSend: () => void, maxHeight: number): MessageField {
  return {
    textStyle: { maxHeight },
    returnKeyType: 'send',
    submitBehavior: 'submit',
    onSubmitEditing: onSend,
  };
}
