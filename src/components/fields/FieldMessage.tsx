import { StyleSheet, View } from 'react-native';

import { messageText, type Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

interface FieldMessageProps {
  id?: string;
  error?: Message;
  /** Shown while there is no error. */
  helper?: string;
  /** Lines the message up with the text inside an outlined box; false for fields without one. */
  inset?: boolean;
  /** The field's test identifier, from which that of the message is made. */
  testID?: string;
}

/** The one line under a field: its error, which is also read out, or else its hint. */
export function FieldMessage({ id, error, helper, inset = true, testID }: FieldMessageProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const errorText = messageText(error, t);
  const text = errorText ?? helper;

  if (!text) return null;
  return (
    <View
      id={id}
      aria-live={errorText ? 'polite' : undefined}
      style={[styles.line, inset && styles.inset]}
      testID={testID && `${testID}-message`}
    >
      <Text variant="bodyMedium" style={{ color: errorText ? colors.error : colors.onSurfaceVariant }}>
        {text}
      </Text>
    </View>
  );
}

/** The label above a group of options. It can be read also by those who may choose none of them. */
export function GroupLabel({ children }: { children?: string }) {
  const { colors } = useAppTheme();
  if (!children) return null;
  return (
    <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  line: { marginTop: spacing.xs },
  inset: { marginHorizontal: spacing.lg },
});
