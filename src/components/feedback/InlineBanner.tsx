import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { animateLayout } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  FROM_ABOVE,
  noteLook,
  Notice,
  NOTICE_ICON_SIZE,
  NoticeButton,
  NoticeText,
  type NoteTone,
  type NoticeAction,
  type NoticeProps,
} from './Notice';
import { ACTION_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { useResponsive } from '../layout/useResponsive';
import { Collapsible } from '../motion/Collapsible';
import { FadeInView } from '../motion/FadeInView';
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

interface ExpandableBannerProps {
  tone: NoteTone;
  icon?: string;
  title?: string;
  message?: string;
  details: string;
  hint?: string;
  startsExpanded?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A short notice that unfolds its explanation. */
function ExpandableBanner({
  tone,
  icon,
  title,
  message,
  details,
  hint,
  startsExpanded = false,
  style,
  testID,
}: ExpandableBannerProps) {
  const theme = useAppTheme();
  const look = noteLook(theme, tone);
  const isCrowded = useCrowded();
  const [isExpanded, setIsExpanded] = useState(startsExpanded);

  return (
    <FadeInView
      from={FROM_ABOVE}
      style={[styles.banner, { backgroundColor: look.background }, style]}
      testID={testID}
    >
      <TouchableRipple
        role="button"
        aria-expanded={isExpanded}
        accessibilityHint={hint}
        rippleColor={theme.colors.pressedOverlay}
        onPress={() => setIsExpanded(!isExpanded)}
        style={styles.toggle}
      >
        <View style={styles.summary}>
          <NoticeText look={look} icon={icon} title={title} message={message} />
          <SilentIcon
            icon={isExpanded ? ACTION_ICONS.collapse : ACTION_ICONS.expand}
            size={NOTICE_ICON_SIZE}
            color={look.text}
          />
        </View>
      </TouchableRipple>
      <Collapsible expanded={isExpanded} style={[styles.details, !isCrowded && styles.besideIcon]}>
        <Text variant="bodyMedium" style={{ color: look.text }}>
          {details}
        </Text>
      </Collapsible>
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
  block: { alignItems: 'flex-start' },
  rowText: { flex: 1 },
  /** The button's words, not the room around them, line up with the text. */
  below: { marginLeft: -spacing.md },
  banner: { borderRadius: radius.control, overflow: 'hidden' },
  toggle: { borderRadius: radius.control },
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 48,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  details: { paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
  /** Lines up with the words there. */
  besideIcon: { paddingLeft: spacing.lg + NOTICE_ICON_SIZE + spacing.md },
});
