import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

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
