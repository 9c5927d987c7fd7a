/*
 * Shows a short remark about a reviewed line, in the theme's muted text colour or, with `isError`,
 * in its error colour.
 */
import { Text } from '@/components/display/Text';
import { useAppTheme } from '@/theme/useAppTheme';

interface ReviewTextProps {
  children: string;
  isError?: boolean;
  testID?: string;
}

/** A remark on a line that is checked. */
export function ReviewText({ children, isError = false, testID }: ReviewTextProps) {
  const { colors } = useAppTheme();
  return (
    <Text
      variant="bodyMedium"
      style={{ color: isError ? colors.error : colors.onSurfaceVariant }}
      testID={testID}
    >
      {children}
    </Text>
  );
}
