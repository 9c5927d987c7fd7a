import { normalizeExpiry } from '@/format/expiry';

import { AppTextInput, type AppTextInputProps } from './AppTextInput';

/** A batch's expiry month, typed on the number pad, which has no slash. */
export function ExpiryField({ value, onChangeText, onBlur, ...input }: AppTextInputProps) {
  return (
    <AppTextInput
      keyboardType="number-pad"
      maxLength={'MM/YYYY'.length}
      {...input}
      value={value}
      // Four digits may be the beginning of six.
      onChangeText={(typed) =>
        onChangeText?.(typed.trim().length === 'MMYYYY'.length ? normalizeExpiry(typed) : typed)
      }
      onBlur={(event) => {
        const expiry = normalizeExpiry(value);
        if (value !== undefined && expiry !== value) onChangeText?.(expiry);
        onBlur?.(event);
      }}
    />
  );
}
