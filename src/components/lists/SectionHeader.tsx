/*
 * Sets an optional icon, the heading, free content and an action button in one row that wraps when
 * the width runs out.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { spacing } from '@/theme/tokens';

import { HeaderAction, type HeaderActionProps } from '../buttons/HeaderAction';
import { Heading } from '../display/Heading';
import { SilentIcon } from '../display/SilentIcon';

interface SectionHeaderProps {
  title: string;
  subtitle?: string;
  icon?: string;
  action?: HeaderActionProps;
  /**
   * Stands before the action; both can be given.
   */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Names what follows on the screen. */
export function SectionHeader({ title, subtitle, icon, action, right, style, testID }: SectionHeaderProps) {
  // The caller's style comes last so that it can replace the top margin, as `sectionedList` does
  // with 0 for its first heading.
  return (
    <View style={[styles.header, style]} testID={testID}>
      {icon && <SilentIcon icon={icon} size={20} />}
      <Heading title={title} subtitle={subtitle} />
      {right}
      {action && <HeaderAction {...action} />}
    </View>
  );
}

/**
 * Only columns have a gap: wrapped lines follow each other without one.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: spacing.md,
    marginTop: spacing.sm,
  },
});
