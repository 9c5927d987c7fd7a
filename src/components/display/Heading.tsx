import { StyleSheet, View } from 'react-native';

import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';
import { useResponsive } from '../layout/useResponsive';

interface HeadingProps {
  title?: string;
  subtitle?: string;
}

/** In large letters what stands beside a heading goes below it before this word breaks. */
const LONG_WORD = 88;

/** The name of a card or section, and a line about it. */
export function Heading({ title, subtitle }: HeadingProps) {
  const { colors } = useAppTheme();
  const { fontScale } = useResponsive();
  return (
    <View style={[styles.heading, fontScale > 1 && { minWidth: LONG_WORD * fontScale }]}>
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
