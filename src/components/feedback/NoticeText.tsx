/*
 * Lays out the inside of a notice: an icon in the look's mark colour, then a column with title,
 * message and children in that order. It returns a fragment, so the parent must supply the row
 * that puts icon and column side by side, along with the background.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { spacing } from '@/theme/tokens';

import type { noteLook } from './noteTones';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';

interface NoticeTextProps {
  look: ReturnType<typeof noteLook>;
  /** In place of the tone's own. */
  icon?: string;
  title?: string;
  message?: string;
  messageTestID?: string;
  /** Stands under the words. */
  children?: ReactNode;
}

export const NOTICE_ICON_SIZE = 20;

/** The icon of a notice and, beside it, its words. */
export function NoticeText({ look, icon, title, message, messageTestID, children }: NoticeTextProps) {
  const color = { color: look.text };
  // When this is true the icon is left out, and the column has the row to itself.
  const isCrowded = useCrowded();
  return (
    <>
      {!isCrowded && <SilentIcon icon={icon ?? look.icon} size={NOTICE_ICON_SIZE} color={look.mark} />}
      <View style={styles.column}>
        {title && (
          <Text variant="titleSmall" style={color}>
            {title}
          </Text>
        )}
        {message && (
          <Text variant="bodyMedium" style={color} testID={messageTestID}>
            {message}
          </Text>
        )}
        {children}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, gap: spacing.xs },
});
