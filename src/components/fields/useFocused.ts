import { useState } from 'react';
import type { TextInputProps } from 'react-native';

type FocusHandlers = Pick<TextInputProps, 'onFocus' | 'onBlur'>;

/** Whether a field has the focus, and the handlers that find it out; they also call the caller's own. */
export function useFocused({ onFocus, onBlur }: FocusHandlers): [boolean, FocusHandlers] {
  const [isFocused, setIsFocused] = useState(false);
  const handlers: FocusHandlers = {
    onFocus: (event) => {
      setIsFocused(true);
      onFocus?.(event);
    },
    onBlur: (event) => {
      setIsFocused(false);
      onBlur?.(event);
    },
  };
  return [isFocused, handlers];
}
