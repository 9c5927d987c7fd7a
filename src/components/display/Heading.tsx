import { useAppTheme } from '@/theme/useAppTheme';

import { Text, Words } from './Text';
import { usePane } from '../layout/useResponsive';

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

/**
 * The name of the record that a page is about: small under a bar that shows it already, large beside a list.
 */
export function RecordName({ children }: { children: string }) {
  return (
    <Text role="heading" variant={usePane() === 'detail' ? 'titleLarge' : 'titleMedium'}>
      {children}
    </Text>
  );
}
