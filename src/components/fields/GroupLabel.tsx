import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from '../display/Text';

interface GroupLabelProps {
  children?: string;
  disabled?: boolean;
}

/** The label above a group of options. */
export function GroupLabel({ children, disabled = false }: GroupLabelProps) {
  const { colors } = useAppTheme();
  if (!children) return null;
  return (
    <Text
      variant="bodyMedium"
      style={{ color: disabled ? colors.onSurfaceDisabled : colors.onSurfaceVariant }}
    >
      {children}
    </Text>
  );
}
