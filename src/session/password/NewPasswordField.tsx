import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { useRevealWhileTyping } from '@/components/fields/useRevealWhileTyping';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { PasswordChecklist } from './PasswordChecklist';

interface NewPasswordFieldProps extends AppTextInputProps {
  value: string;
  repeat: string;
}

/** The new password with what it still lacks; both stay above the keyboard. */
export function NewPasswordField({ value, repeat, ...input }: NewPasswordFieldProps) {
  const t = useT();
  const block = useRef<View>(null);
  const [isFocused, setIsFocused] = useState(false);
  useRevealWhileTyping(block, isFocused, null);

  return (
    <View ref={block} collapsable={false} style={styles.block}>
      <AppTextInput
        {...input}
        label={t('auth.password.new')}
        value={value}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
      />
      <PasswordChecklist password={value} repeat={repeat} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: spacing.sm },
});
