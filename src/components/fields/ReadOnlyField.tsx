/*
 * Shows a label above its value as one accessible element, so a screen reader speaks both in a
 * single phrase.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

interface ReadOnlyFieldProps {
  label: string;
  /**
   * Null, undefined and an empty string all count as not filled in: the screen shows a dash, and
   * the spoken label says it in words.
   */
  value?: string | null;
  testID?: string;
}

/** What a form's field holds, for those who may only look. */
export function ReadOnlyField({ label, value, testID }: ReadOnlyFieldProps) {
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${value || t('common.form.notSet')}`}
      style={styles.field}
      testID={testID}
    >
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {label}
      </Text>
      <Text variant="bodyLarge">{value || '—'}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 2 },
});
