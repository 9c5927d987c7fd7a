import { AppTextInput, type AppTextInputProps } from './AppTextInput';

const MMYY = /^(\d{2})(\d{2})$/;
const MMYYYY = /^(\d{2})(\d{4})$/;

/** Digits alone as month and year: "0826" and "082026" are "08/2026". Anything else stays as typed. */
export function normalizeExpiry(typed = ''): string {
  const digits = typed.trim();
  if (MMYY.test(digits)) return digits.replace(MMYY, '$1/20$2');
  return MMYYYY.test(digits) ? digits.replace(MMYYYY, '$1/$2') : typed;
}

/** A batch's expiry month, typed on the number pad, which has no slash. */
export function ExpiryField({ value, onChangeText, onBlur, ...input }: AppTextInputProps) {
  return (
    <AppTextInput
      keyboardType="number-pad"
      maxLength={'MM/YYYY'.length}
      {...input}
      value={value}
      // Four digits may be the beginning of six.
      onChangeText={(typed) => onChangeText?.(MMYYYY.test(typed.trim()) ? normalizeExpiry(typed) : typed)}
      onBlur={(event) => {
        const expiry = normalizeExpiry(value);
        if (value !== undefined && expiry !== value) onChangeText?.(expiry);
        onBlur?.(event);
      }}
    />
  );
}
