/*
 * Puts a heading, an optional note and the samples under each other with an even gap.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { spacing } from '@/theme/tokens';

import { SampleLabel } from '../SampleLabel';

interface GroupProps {
  title: string;
  note?: string;
  children: ReactNode;
}

/**
 * The heading role lets a screen reader jump from group to group; the text variant alone would
 * change only the look.
 */
export function Group({ title, note, children }: GroupProps) {
  return (
    <View style={styles.group}>
      <Text variant="titleSmall" role="heading">
        {title}
      </Text>
      {note && <SampleLabel>{note}</SampleLabel>}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
});
