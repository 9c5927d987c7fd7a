/*
 * Draws a notice whose whole summary row is a button that folds and unfolds a longer text. The
 * tone gives one look, which colours the background, the words and the chevron. The open state is
 * held here and drives three things together: what screen readers are told, the direction of the
 * chevron and the Collapsible. The Collapsible stands outside the button, so a press on the
 * unfolded text does not close it.
 */
import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { noteLook, type NoteTone } from './noteTones';
import { FROM_ABOVE } from './Notice';
import { NOTICE_ICON_SIZE, NoticeText } from './NoticeText';
import { ACTION_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { Collapsible } from '../motion/Collapsible';
import { FadeInView } from '../motion/FadeInView';

interface ExpandableBannerProps {
  tone: NoteTone;
  icon?: string;
  title?: string;
  message?: string;
  details: string;
  hint?: string;
  /**
   * Read at the first render alone: a later change neither opens nor closes a mounted banner.
   */
  startsExpanded?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A short notice that unfolds its explanation. */
export function ExpandableBanner({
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

/**
 * `besideIcon` adds up what stands before the words in `summary`: the side padding, the icon and
 * the gap. A change to one of them there must be made here too. Its left padding outranks the
 * horizontal padding of `details`, which still sets the right side. The banner clips its overflow
 * to keep the ripple and the unfolding text within the rounded corners.
 */
const styles = StyleSheet.create({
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
