/*
 * Lays out a card's top line as one row: badge, heading, then whatever closes the line. The
 * heading is there even without a title, while the badge and the action appear only when their
 * props are given.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';

import { HeaderAction, type HeaderActionProps } from '../buttons/HeaderAction';
import { Heading } from '../display/Heading';
import { IconBadge } from '../display/IconBadge';

export interface CardHeaderProps {
  icon?: string;
  /**
   * Has no effect without `icon`, since the badge is then left out.
   */
  iconTone?: ToneName;
  title?: string;
  subtitle?: string;
  /**
   * Stands before `headerAction` and `children`, so a card may use all three at once.
   */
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
  return (
    <View style={styles.header}>
      {icon && <IconBadge icon={icon} tone={iconTone} />}
      <Heading title={title} subtitle={subtitle} />
      {right}
      {headerAction && <HeaderAction {...headerAction} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
});
