import { StyleSheet, View } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';

interface HeadingProps {
  title?: string;
  subtitle?: string;
}

/** The name of a card or section, and a line about it. */
export function Heading({ title, subtitle }: HeadingProps) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.heading}>
      {title && (
        <Text variant="titleMedium" role="heading">
          {title}
        </Text>
      )}
      {subtitle && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {subtitle}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flex: 1 },
});
