import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { HeaderAction, type HeaderActionProps } from '../buttons/HeaderAction';
import { IconBadge } from '../display/IconBadge';
import { Text } from '../display/Text';

export interface CardHeaderProps {
  icon?: string;
  iconTone?: ToneName;
  title?: string;
  subtitle?: string;
  right?: ReactNode;
  headerAction?: HeaderActionProps;
}

/** Names a card; what stands in `children` closes the line. */
export function CardHeader({
  icon,
  iconTone,
  title,
  subtitle,
  right,
  headerAction,
  children,
}: CardHeaderProps & { children: ReactNode }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.header}>
      {icon && <IconBadge icon={icon} tone={iconTone} />}
      <View style={styles.texts}>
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
      {right}
      {headerAction && <HeaderAction {...headerAction} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
});
