import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';
import { Words } from './Words';

interface HeadingProps {
  title?: string;
  subtitle?: string;
}

/** The name of a card or section, and a line about it. */
export function Heading({ title, subtitle }: HeadingProps) {
  const { colors } = useAppTheme();
  return (
    <Words>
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
    </Words>
  );
}
