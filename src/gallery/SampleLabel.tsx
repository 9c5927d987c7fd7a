/*
 * Sets its children in small type, in the theme's `onSurfaceVariant` colour, so that a label
 * stands back from its sample.
 */
import type { ReactNode } from 'react';

import { Text } from '@/components/display/Text';
import { useAppTheme } from '@/theme/useAppTheme';

/** Says which variant a sample shows. */
export function SampleLabel({ children }: { children: ReactNode }) {
  const { colors } = useAppTheme();
  return (
    <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
      {children}
    </Text>
  );
}
