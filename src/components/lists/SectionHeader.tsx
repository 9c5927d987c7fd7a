import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { HeaderAction, type HeaderActionProps } from '../buttons/HeaderAction';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';

interface SectionHeaderProps {
  title: string;
  subtitle?: string;
  icon?: string;
  action?: HeaderActionProps;
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Names what follows on the screen. */
export function SectionHeader({ title, subtitle, icon, action, right, style, testID }: SectionHeaderProps) {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.header, style]} testID={testID}>
      {icon && <SilentIcon icon={icon} size={20} />}
      <View style={styles.texts}>
        <Text variant="titleMedium" role="heading">
          {title}
        </Text>
        {subtitle && (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {subtitle}
          </Text>
        )}
      </View>
      {right}
      {action && <HeaderAction {...action} />}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 40,
    marginTop: spacing.sm,
  },
  texts: { flex: 1 },
});
