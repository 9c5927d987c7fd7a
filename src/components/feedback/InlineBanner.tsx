import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ExpandableBanner } from './ExpandableBanner';
import { noteLook } from './noteTones';
import { Notice, type NoticeProps } from './Notice';
import { NoticeButton, type NoticeAction } from './NoticeButton';
import { Text } from '../display/Text';
import { useResponsive } from '../layout/useResponsive';
import { useReducedMotion } from '../motion/useMotion';

interface BannerRow {
  key: string;
  text: string;
  action?: NoticeAction;
}

interface InlineBannerProps extends NoticeProps {
  message?: string;
  /** Lines under the text, each with its own remedy. */
  rows?: readonly BannerRow[];
  /** Makes the banner a button that unfolds this text; it then takes neither rows, action nor dismissal. */
  details?: string;
  /** What pressing it does, for whoever listens. */
  detailsHint?: string;
  defaultExpanded?: boolean;
  /** Lets the content around it make room smoothly. */
  animateIn?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** With less, a row's button stands below its text. */
const BESIDE_WIDTH = 480;

/** A notice that comes up among a screen's content, with what can be done about it. */
export function InlineBanner({
  tone = 'info',
  icon,
  title,
  message,
  rows = [],
  details,
  detailsHint,
  defaultExpanded,
  animateIn = true,
  style,
  testID,
  ...notice
}: InlineBannerProps) {
  const { text: color } = noteLook(useAppTheme(), tone);
  const isNarrow = useResponsive().contentWidth < BESIDE_WIDTH;
  const reduced = useReducedMotion();
  // The platform must know of the animation before the new layout reaches it.
  useState(() => animateIn && animateLayout('normal', { reduced }));

  const shared = { tone, icon, style, testID };
  if (details) {
    return (
      <ExpandableBanner
        {...shared}
        title={title}
        message={message}
        details={details}
        hint={detailsHint}
        startsExpanded={defaultExpanded}
      />
    );
  }

  const isMessageHeading = rows.length > 0 && !title;
  return (
    <Notice
      {...shared}
      {...notice}
      isEntering
      title={isMessageHeading ? message : title}
      message={isMessageHeading ? undefined : message}
    >
      {rows.map(({ key, text, action }) => (
        <View key={key} style={isNarrow ? styles.block : styles.row}>
          <Text variant="bodyMedium" style={[!isNarrow && styles.rowText, { color }]}>
            {text}
          </Text>
          {action && <NoticeButton action={action} color={color} style={isNarrow && styles.below} />}
        </View>
      ))}
    </Notice>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
  block: { alignItems: 'flex-start' },
  rowText: { flex: 1 },
  /** Its words, not the room around them, line up with the text. */
  below: { marginLeft: -spacing.md },
});
